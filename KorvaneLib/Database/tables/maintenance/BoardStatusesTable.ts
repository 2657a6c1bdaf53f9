/*
 * Declares the statuses that board columns refer to through boardStatusID, with no queries beyond
 * the inherited ones. Their `order` is the first thing by which BoardColumnsTable sorts, so
 * changing it rearranges the columns of every board listed there.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

export const boardStatusColumns = [
  new ColumnDefinition('boardStatusID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('order', ColumnType.INTEGER, true, 0),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
] as const;

export type BoardStatusRow = RowOf<typeof boardStatusColumns>;

export class BoardStatusesTable extends Table<BoardStatusRow> {
  constructor() {
    super('BoardStatuses', types.BoardStatuses, boardStatusColumns, 'boardStatuses', null, null);
  }
}
