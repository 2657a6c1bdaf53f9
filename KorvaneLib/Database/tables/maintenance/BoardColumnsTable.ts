/*
 * Declares how the columns of a board are stored, derives the row type from that declaration and
 * hands both to the base class. The one query added here lists the live columns of a board,
 * leaving out those with the pending status. `placeInColumn` of the tasks table takes from that
 * list the first column whose status matches, so the order of the rows matters as well as their
 * choice.
 */
import { BoardStatuses } from '@/app/constants/seededIDs';
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';

export const boardColumnColumns = [
  new ColumnDefinition('boardColumnID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('boardID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('boardStatusID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('boardStatus', ColumnType.TEXT, true),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('order', ColumnType.INTEGER, true, 0),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
] as const;

export type BoardColumnRow = RowOf<typeof boardColumnColumns>;

export class BoardColumnsTable extends Table<BoardColumnRow> {
  constructor() {
    super('BoardColumns', types.BoardColumns, boardColumnColumns, 'boardColumns', null, null);
  }

  /** The columns of a board to which work can be moved. In one that the office has deleted it would be off the board. */
  getBoardColumnsNotPending(boardID: string): Promise<BoardColumnRow[]> {
    // The inner join also drops a column whose status is null or has no row in BoardStatuses. The
    // status order decides first and the column's own order only within one status: a column of
    // order 9 under status order 1 comes before one of order 0 under status order 2.
    return this.db.getData2(
      this.tableName,
      sql`SELECT C.* FROM BoardColumns C
        JOIN BoardStatuses S ON S.boardStatusID = C.boardStatusID
        WHERE C.boardID = ${boardID} AND C.deleted = 0 AND C.boardStatusID <> ${BoardStatuses.PENDING}
        ORDER BY S."order", C."order"`,
    );
  }
}
