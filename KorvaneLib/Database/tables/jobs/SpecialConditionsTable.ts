import { ColumnDefinition, ColumnType, type RowOf } from '../../columns';
import { Table } from '../../Table';
import { types } from '../../types';

export const specialConditionColumns = [
  new ColumnDefinition('specialConditionID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.INTEGER, false, 0),
] as const;

export type SpecialConditionRow = RowOf<typeof specialConditionColumns>;

export class SpecialConditionsTable extends Table<SpecialConditionRow> {
  constructor() {
    super(
      'SpecialConditions',
      types.SpecialConditions,
      specialConditionColumns,
      'specialConditions',
      null,
      null,
    );
  }
}
