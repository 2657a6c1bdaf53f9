/*
 * Declares the link rows between asset groups and assets, each with an optional pair of
 * coordinates. AssetGroupsTable counts a group's assets and finds their lowest health score
 * through these rows.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

export const assetGroupAssetColumns = [
  new ColumnDefinition('assetGroupAssetID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('assetGroupID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('assetID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('xHealthCoordinate', ColumnType.REAL, true),
  new ColumnDefinition('yHealthCoordinate', ColumnType.REAL, true),
] as const;

export type AssetGroupAssetRow = RowOf<typeof assetGroupAssetColumns>;

export class AssetGroupAssetTable extends Table<AssetGroupAssetRow> {
  /**
   * One index for each direction: from an asset to its groups, and from a group to its assets.
   */
  override readonly indexes = [['assetID'], ['assetGroupID']];

  constructor() {
    super('AssetGroupAsset', types.AssetGroupAsset, assetGroupAssetColumns, 'assetGroupAssets', null, null);
  }
}
