/*
 * Declares the stored shape of the units that work and parts are billed in, and a table class that
 * adds no methods of its own. The billing queries join its rows to the rates by
 * `billingUnitOfMeasureID`.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

/**
 * `isRateInUse` asks for `active = 1`, so a unit with 0 or null there takes its rates out of the
 * lists.
 */
export const billingUnitOfMeasureColumns = [
  new ColumnDefinition('billingUnitOfMeasureID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('abbreviation', ColumnType.TEXT, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('active', ColumnType.INTEGER, true, 0),
] as const;

export type BillingUnitOfMeasureRow = RowOf<typeof billingUnitOfMeasureColumns>;

export class BillingUnitsOfMeasureTable extends Table<BillingUnitOfMeasureRow> {
  constructor() {
    super(
      'BillingUnitsOfMeasure',
      types.BillingUnitsOfMeasure,
      billingUnitOfMeasureColumns,
      'billingUnitsOfMeasure',
      null,
      null,
    );
  }
}
