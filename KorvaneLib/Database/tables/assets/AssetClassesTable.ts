import { ColumnDefinition, ColumnType, type RowOf } from '../../columns';
import { Table } from '../../Table';
import { types } from '../../types';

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
