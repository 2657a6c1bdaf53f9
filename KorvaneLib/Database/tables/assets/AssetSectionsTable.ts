import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

export const assetSectionColumns = [
  new ColumnDefinition('assetSectionID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('number', ColumnType.INTEGER, true),
  new ColumnDefinition('fileID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assetID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('updateFromProgram', ColumnType.BOOLEAN, true),
  new ColumnDefinition('programSectionID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('componentCount', ColumnType.INTEGER, false, 0),
] as const;

export type AssetSectionRow = PatchableRowOf<typeof assetSectionColumns>;

export class AssetSectionsTable extends PatchableTable<AssetSectionRow> {
  override readonly indexes = [['assetID']];

  constructor() {
    super(
      'AssetSections',
      types.AssetSections,
      assetSectionColumns,
      'assetSections',
      'create-assetsection',
      'update-assetsection',
    );
  }
}
