/*
 * Declares the vendor columns as one constant list, from which the row type is derived and with
 * which the table is constructed, so a column needs to be added in just one place.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

/**
 * Unlike the stockroom list, this one declares no `deleted` and no creation or update time.
 */
export const vendorColumns = [
  new ColumnDefinition('vendorID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('primaryContactName', ColumnType.TEXT, true),
  new ColumnDefinition('primaryContactPhone', ColumnType.TEXT, true),
  new ColumnDefinition('primaryContactEmail', ColumnType.TEXT, true),
  new ColumnDefinition('vendorLocation', ColumnType.TEXT, true),
  new ColumnDefinition('vendorPhone', ColumnType.TEXT, true),
  new ColumnDefinition('vendorTermID', ColumnType.UNIQUEIDENTIFIER, true),
] as const;

export type VendorRow = RowOf<typeof vendorColumns>;

export class VendorTable extends Table<VendorRow> {
  constructor() {
    super('Vendor', types.Vendor, vendorColumns, 'vendors', null, null);
  }
}
