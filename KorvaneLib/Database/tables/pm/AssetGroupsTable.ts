import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

export const assetGroupColumns = [
  new ColumnDefinition('assetGroupID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('type', ColumnType.TEXT, true),
  /** The group's name. */
  new ColumnDefinition('description', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('parentID', ColumnType.TEXT, true),
  new ColumnDefinition('code', ColumnType.TEXT, true),
  new ColumnDefinition('updatedOn', ColumnType.TEXT, true),
  new ColumnDefinition('assetMapFileID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('xHealthCoordinate', ColumnType.REAL, true),
  new ColumnDefinition('yHealthCoordinate', ColumnType.REAL, true),
  new ColumnDefinition('sequenceNumber', ColumnType.INTEGER, false, 0),
] as const;

export type AssetGroupRow = PatchableRowOf<typeof assetGroupColumns>;

export class AssetGroupsTable extends PatchableTable<AssetGroupRow> {
  constructor() {
    super(
      'AssetGroups',
      types.AssetGroups,
      assetGroupColumns,
      'assetGroups',
      'create-assetgroup',
      'update-assetgroup',
    );
  }
}
