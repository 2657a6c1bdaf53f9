/*
 * Declares the stockroom columns once and builds both the row type and the table from that one
 * list, so a changed column reaches the types and the schema together.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

export const stockroomColumns = [
  new ColumnDefinition('stockroomID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('regionID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('addressID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('notes', ColumnType.TEXT, true),
  new ColumnDefinition('createdOn', ColumnType.TEXT, false),
  new ColumnDefinition('updatedOn', ColumnType.TEXT, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

/**
 * Depends on the list's `as const`: the tuple keeps each element's own type, which a plain array
 * would widen to one common type.
 */
export type StockroomRow = RowOf<typeof stockroomColumns>;

export class StockroomTable extends Table<StockroomRow> {
  constructor() {
    super('Stockroom', types.Stockroom, stockroomColumns, 'stockrooms', null, null);
  }
}
