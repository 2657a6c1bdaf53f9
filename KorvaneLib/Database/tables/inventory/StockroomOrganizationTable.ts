/*
 * Declares the table that stands between a stockroom and its areas: a row names its stockroom by
 * stockroomID, and areas refer to the row by stockroomOrganizationID.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

export const stockroomOrganizationColumns = [
  new ColumnDefinition('stockroomOrganizationID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('stockroomID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('level', ColumnType.INTEGER, false, 0),
  new ColumnDefinition('createdOn', ColumnType.TEXT, false),
  new ColumnDefinition('updatedOn', ColumnType.TEXT, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type StockroomOrganizationRow = RowOf<typeof stockroomOrganizationColumns>;

export class StockroomOrganizationTable extends Table<StockroomOrganizationRow> {
  constructor() {
    // The two nulls stand where a table such as PurchaseOrdersTable passes its 'create-' and
    // 'update-' names; the table of areas passes none either.
    super(
      'StockroomOrganization',
      types.StockroomOrganization,
      stockroomOrganizationColumns,
      'stockroomOrganizations',
      null,
      null,
    );
  }
}
