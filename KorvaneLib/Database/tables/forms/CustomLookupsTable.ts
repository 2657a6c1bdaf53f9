/*
 * Declares the local table of custom lookups, each a named list whose entries are kept in
 * `CustomLookupValues` and point back by `customLookupID`. It names no create or update message
 * and adds nothing to its base class.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

export const customLookupColumns = [
  new ColumnDefinition('customLookupID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type CustomLookupRow = RowOf<typeof customLookupColumns>;

export class CustomLookupsTable extends Table<CustomLookupRow> {
  constructor() {
    super('CustomLookups', types.CustomLookups, customLookupColumns, 'customLookups', null, null);
  }
}
