/*
 * Declares boards and adds three reads: the live boards by name, the unit of worked time for given
 * tasks, and the column for completed tasks of a work order. The last two start from a task or a
 * work order and reach the board through its boardID, so the caller need not know the board.
 */
import { BoardStatuses } from '@/app/constants/seededIDs';
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { inList } from '@/KorvaneLib/Database/fragments';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';
import type { BoardColumnRow } from './BoardColumnsTable';

export const boardColumns = [
  new ColumnDefinition('boardID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('editable', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('boardColumns', ColumnType.ARRAY, true),
  new ColumnDefinition('newBoardID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('moveCompletedWorkOrders', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('deletedDate', ColumnType.DATETIME, true),
  new ColumnDefinition('deletedByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('deletedBy', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('team', ColumnType.TEXT, true),
  new ColumnDefinition('teamID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('frequency', ColumnType.TEXT, true),
  new ColumnDefinition('frequencyID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('isWorkedDurationMinutes', ColumnType.BOOLEAN, false, 0),
] as const;

export type BoardRow = RowOf<typeof boardColumns>;

export class BoardsTable extends Table<BoardRow> {
  constructor() {
    super('Boards', types.Boards, boardColumns, 'boards', null, null);
  }

  getBoards(): Promise<BoardRow[]> {
    // Deletion is a flag on the row, so without this filter deleted boards would be listed too.
    return this.db.getFilteredData({
      table: this,
      filter: new Filter('deleted', 0),
      orderBy: { terms: [{ property: 'name' }] },
    });
  }

  /** Whether the work on each task is measured in minutes or in hours; tasks without a board are left out. */
  getWorkBoardDurationForTasks(
    taskIDs: readonly string[],
  ): Promise<{ taskID: string; isWorkedDurationMinutes: number }[]> {
    // There is a row for each task found, not for each ID asked: of three IDs, one of them without
    // a board, two rows come back. They have no set order, so match them by taskID. A deleted
    // board still counts, because its old tasks keep their unit.
    return this.db.getData2(
      this.tableName,
      sql`SELECT T.taskID, B.isWorkedDurationMinutes FROM Tasks T
        JOIN Boards B ON B.boardID = T.boardID
        WHERE T.taskID IN (${inList(taskIDs)})`,
    );
  }

  /** Where completed tasks of the work order go. */
  getCompletedBoardColumnByWorkOrder(workOrderID: string): Promise<BoardColumnRow | null> {
    // A board can have several live columns with the complete status; the one with the lowest
    // `order` wins, so of orders 4 and 7 it is 4. No row matches when the work order is unknown,
    // has no board, or its board has no such column, and callers have to allow for null.
    return this.db.getItemByQuery2(
      this.tableName,
      sql`SELECT C.* FROM BoardColumns C
        JOIN WorkOrders W ON W.boardID = C.boardID
        WHERE W.workOrderID = ${workOrderID} AND C.deleted = 0 AND C.boardStatusID = ${BoardStatuses.COMPLETE}
        ORDER BY C."order" LIMIT 1`,
    );
  }
}
