import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

export const productUsageColumns = [
  new ColumnDefinition('taskProductID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('taskID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('productID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('product', ColumnType.TEXT, true),
  new ColumnDefinition('totalVolumeUsed', ColumnType.REAL, true),
  new ColumnDefinition('unitOfMeasureID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('price', ColumnType.REAL, true),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('number', ColumnType.TEXT, true),
  new ColumnDefinition('vendorID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('vendorName', ColumnType.TEXT, true),
  new ColumnDefinition('updateProductPrice', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type ProductUsageRow = PatchableRowOf<typeof productUsageColumns>;

export class ProductUsageTable extends PatchableTable<ProductUsageRow> {
  override readonly indexes = [['taskID']];

  constructor() {
    super(
      'ProductUsage',
      types.ProductUsage,
      productUsageColumns,
      'productUsage',
      'create-productusage',
      'update-productusage',
    );
    this.postModelObjectName = 'productUsages';
  }
}
