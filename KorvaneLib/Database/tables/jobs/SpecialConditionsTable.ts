/*
 * Declares the SpecialConditions table, with its row type derived from the columns. Jobs have a
 * `specialConditionIDs` column for ids of this kind.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

/**
 * `deleted` is an INTEGER here, whereas the job tables beside it use BOOLEAN, so its type in the
 * row follows the number column.
 */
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
