/*
 * Declares the units of measure as a plain table, its row type derived from the column list.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

/**
 * The flag convertableToGallons and the rate are separate columns, and nothing in this class keeps
 * them in step: code that writes one has to see to the other.
 */
export const unitOfMeasureColumns = [
  new ColumnDefinition('unitOfMeasureID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('abbreviation', ColumnType.TEXT, true),
  new ColumnDefinition('convertableToGallons', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('conversionRateToGallons', ColumnType.REAL, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type UnitOfMeasureRow = RowOf<typeof unitOfMeasureColumns>;

export class UnitsOfMeasureTable extends Table<UnitOfMeasureRow> {
  constructor() {
    // As with regions, null takes the place of a name for updating.
    super(
      'UnitsOfMeasure',
      types.UnitsOfMeasure,
      unitOfMeasureColumns,
      'unitsOfMeasure',
      'create-unitofmeasure',
      null,
    );
  }
}
