/*
 * Declares the columns of the billing rates, derives the row type from them and hands both to the
 * generic `Table`, which brings all the behaviour.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

/**
 * `as const` keeps the list a tuple, so the row type can tell the columns apart.
 */
export const billAsTypeRateColumns = [
  new ColumnDefinition('billAsTypeRateID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('billAsTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('billAsType', ColumnType.TEXT, true),
  new ColumnDefinition('billingUnitOfMeasureID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('billingUnitOfMeasure', ColumnType.TEXT, true),
  new ColumnDefinition('productID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('product', ColumnType.TEXT, true),
  new ColumnDefinition('rate', ColumnType.REAL, true),
  new ColumnDefinition('cost', ColumnType.REAL, true),
  new ColumnDefinition('clients', ColumnType.ARRAY, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type BillAsTypeRateRow = RowOf<typeof billAsTypeRateColumns>;

export class BillAsTypeRatesTable extends Table<BillAsTypeRateRow> {
  /**
   * One index on a single column. As a class field it is set only after `super()` returns, so the
   * constructor of `Table` can't read it.
   */
  override readonly indexes = [['billAsTypeID']];

  constructor() {
    super('BillAsTypeRates', types.BillAsTypeRates, billAsTypeRateColumns, 'billAsTypeRates', null, null);
  }
}
