/*
 * Declares the table of product types, which can carry a cost code both as an ID and as text; one
 * column list feeds the row type and the constructor.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';

/**
 * Unlike the lists for package styles and product families, this one declares `deleted` itself,
 * with 0 as its default.
 */
export const productTypeColumns = [
  new ColumnDefinition('productTypeID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('costCodeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('costCode', ColumnType.TEXT, true),
] as const;

export type ProductTypeRow = PatchableRowOf<typeof productTypeColumns>;

export class ProductTypesTable extends PatchableTable<ProductTypeRow> {
  constructor() {
    super('ProductTypes', types.ProductTypes, productTypeColumns, 'productTypes', 'create-producttype', null);
  }
}
