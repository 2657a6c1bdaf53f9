import { ColumnDefinition, ColumnType, type RowOf } from '../../columns';
import { Table } from '../../Table';
import { types } from '../../types';

export const assetLocationColumns = [
  new ColumnDefinition('assetLocationID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('assetID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('locationID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
] as const;

export type AssetLocationRow = RowOf<typeof assetLocationColumns>;

export class AssetLocationTable extends Table<AssetLocationRow> {
  override readonly indexes = [['assetID']];

  constructor() {
    super(
      'AssetLocation',
      types.AssetLocation,
      assetLocationColumns,
      'assetLocations',
      'create-assetlocation',
      null,
    );
  }
}
