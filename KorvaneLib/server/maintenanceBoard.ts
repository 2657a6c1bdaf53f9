import { SEEDED_BOARD_ID_MAINTENANCE } from '@/app/constants/seededIDs';
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { tables } from '@/KorvaneLib/Database/registry';
import type { BoardRow } from '@/KorvaneLib/Database/tables/maintenance/BoardsTable';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';

/**
 * The board that the maintenance tab shows: the one that this person has chosen, or, where the company has no such board, the
 * one that every company begins with. Null as long as no boards have come.
 */
export async function readMaintenanceBoard(): Promise<BoardRow | null> {
  const chosenID = await StorageManager.getUserItem(AsyncStorageKeys.SELECTED_BOARD_FOR_RELIBILITY);
  const chosen = chosenID && (await tables.Boards.getEntity(chosenID));
  return chosen || tables.Boards.getEntity(SEEDED_BOARD_ID_MAINTENANCE);
}

/** The work order that was viewed last belongs to the board from before, and goes. */
export async function chooseMaintenanceBoard({ boardID }: BoardRow): Promise<void> {
  await StorageManager.setUserItem(AsyncStorageKeys.LAST_VIEWED_WORKORDER_ID, '');
  await StorageManager.setUserItem(AsyncStorageKeys.SELECTED_BOARD_FOR_RELIBILITY, boardID!);
}
