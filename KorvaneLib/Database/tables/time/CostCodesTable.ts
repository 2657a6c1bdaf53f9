import { EntityTypeID } from '../../../../app/constants/entityTypes';
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

export const costCodeColumns = [
  new ColumnDefinition('costCodeID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('costCategoryID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('number', ColumnType.TEXT, false),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, false),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type CostCodeRow = PatchableRowOf<typeof costCodeColumns>;

export class CostCodesTable extends PatchableTable<CostCodeRow> {
  constructor() {
    super(
      'CostCodes',
      types.CostCodes,
      costCodeColumns,
      'costCodes',
      'create-costcode',
      'update-costcode',
      EntityTypeID.COST_CODES,
    );
  }
}
