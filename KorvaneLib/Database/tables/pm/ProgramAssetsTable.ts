import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

export const programAssetColumns = [
  new ColumnDefinition('programAssetID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('programID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('assetID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updateFromProgram', ColumnType.BOOLEAN, true),
  new ColumnDefinition('desiredStartDate', ColumnType.TEXT, true),
  new ColumnDefinition('startMileage', ColumnType.INTEGER, true),
  new ColumnDefinition('startHours', ColumnType.INTEGER, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('updatedByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('createdByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
] as const;

export type ProgramAssetRow = PatchableRowOf<typeof programAssetColumns>;

export class ProgramAssetsTable extends PatchableTable<ProgramAssetRow> {
  override readonly indexes = [['programID'], ['assetID']];

  constructor() {
    super(
      'ProgramAssets',
      types.ProgramAssets,
      programAssetColumns,
      'programAssets',
      'create-programasset',
      'update-programasset',
    );
  }
}
