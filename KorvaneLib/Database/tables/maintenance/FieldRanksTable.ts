/*
 * Declares the field ranks that a task refers to through its fieldRankID, and adds no queries of
 * its own. Rows carry a `deleted` flag, so a reader that wants only the live ones has to filter on
 * it.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

export const fieldRankColumns = [
  new ColumnDefinition('fieldRankID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type FieldRankRow = RowOf<typeof fieldRankColumns>;

export class FieldRanksTable extends Table<FieldRankRow> {
  constructor() {
    super('FieldRanks', types.FieldRanks, fieldRankColumns, 'fieldRanks', null, null);
  }
}
