/*
 * Describes the local table of asset classes: one column list yields both the row type, through
 * RowOf, and the columns that the constructor hands to the base table. A column added to the list
 * therefore changes both at once. Both dates are declared as TEXT here, not DATETIME.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

export const assetClassColumns = [
  new ColumnDefinition('assetClassID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('assetTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assetType', ColumnType.TEXT, true),
  new ColumnDefinition('createdOn', ColumnType.TEXT, true),
  new ColumnDefinition('updatedOn', ColumnType.TEXT, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type AssetClassRow = RowOf<typeof assetClassColumns>;

export class AssetClassesTable extends Table<AssetClassRow> {
  constructor() {
    super('AssetClasses', types.AssetClasses, assetClassColumns, 'assetClasses', null, null);
  }
}
