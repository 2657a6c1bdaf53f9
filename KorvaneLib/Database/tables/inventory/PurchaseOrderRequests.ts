import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

export const purchaseOrderRequestColumns = [
  new ColumnDefinition('purchaseOrderRequestID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('purchaseOrderID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('productID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('entityTypeID', ColumnType.INTEGER, true),
  /** The identifier of the entity that the part is for, in spite of the name. */
  new ColumnDefinition('associatedEntityTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('quantity', ColumnType.REAL, true),
  new ColumnDefinition('purchaseOrderRequestStatus', ColumnType.INTEGER, true),
  new ColumnDefinition('requestSource', ColumnType.TEXT, false, 1),
  new ColumnDefinition('createdByID', ColumnType.TEXT, true),
  new ColumnDefinition('createdOn', ColumnType.TEXT, true),
  new ColumnDefinition('updatedByID', ColumnType.TEXT, true),
  new ColumnDefinition('updatedOn', ColumnType.TEXT, true),
] as const;

export type PurchaseOrderRequestRow = PatchableRowOf<typeof purchaseOrderRequestColumns>;

export class PurchaseOrderRequests extends PatchableTable<PurchaseOrderRequestRow> {
  constructor() {
    super(
      'PurchaseOrderRequests',
      types.PurchaseOrderRequests,
      purchaseOrderRequestColumns,
      'purchaseOrderRequests',
      'create-purchaseorderrequest',
      'update-purchaseorderrequest',
    );
  }
}
