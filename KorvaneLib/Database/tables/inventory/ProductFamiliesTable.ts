/*
 * Declares the table of product families, keyed by productFamilyID, the column by which a product
 * names its family. The row type and the constructor read the same column list, so neither can
 * fall out of step with it.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';

export const productFamilyColumns = [
  new ColumnDefinition('productFamilyID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
] as const;

export type ProductFamilyRow = PatchableRowOf<typeof productFamilyColumns>;

export class ProductFamiliesTable extends PatchableTable<ProductFamilyRow> {
  constructor() {
    super(
      'ProductFamilies',
      types.ProductFamilies,
      productFamilyColumns,
      'productFamilies',
      'create-productfamily',
      null,
    );
  }
}
