import { SEEDED_BOARD_ID_MAINTENANCE } from '@/app/constants/seededIDs';
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { isSet } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { BoardRow } from '@/KorvaneLib/Database/tables/maintenance/BoardsTable';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';

/**
 * The board that the maintenance tab shows: the one that this person has chosen, or, where the company has no such board
 * any more, the one that every company begins with, or the first that there is. Null as long as no boards have come.
 */
export async function readMaintenanceBoard(): Promise<BoardRow | null> {
  const chosenID = await StorageManager.getUserItem(AsyncStorageKeys.SELECTED_BOARD_FOR_RELIBILITY);
  for (const id of [chosenID, SEEDED_BOARD_ID_MAINTENANCE]) {
    const board = id ? await tables.Boards.getEntity(id) : null;
    if (board && !isSet(board.deleted)) return board;
  }
  return (await tables.Boards.getBoards())[0] ?? null;
}

/**
 * The board for something new: the given one, or the one of the maintenance tab. On a board that the office has deleted,
 * or that this company lacks, nobody would find it.
 */
export async function openBoardID(boardID: string | null | undefined): Promise<string | null | undefined> {
  const board = boardID ? await tables.Boards.getEntity(boardID) : null;
  return board && !isSet(board.deleted) ? boardID : ((await readMaintenanceBoard())?.boardID ?? boardID);
}

/** The work order that was viewed last belongs to the board from before, and goes. */
export async function chooseMaintenanceBoard({ boardID }: BoardRow): Promise<void> {
  await StorageManager.setUserItem(AsyncStorageKeys.LAST_VIEWED_WORKORDER_ID, '');
  await StorageManager.setUserItem(AsyncStorageKeys.SELECTED_BOARD_FOR_RELIBILITY, boardID!);
}
