/*
 * Declares the table of purchase orders. An order has its key, purchaseOrderID, to which a
 * purchase order request can point, and apart from that an integer displayID. The row type and the
 * constructor read the same column list.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';

/**
 * Creation, update, status change, cancellation and completion each have a TEXT column of their
 * own, so one time can be set without losing another. vendorID is TEXT too, while ProductsTable
 * declares its vendorID as UNIQUEIDENTIFIER.
 */
export const purchaseOrderColumns = [
  new ColumnDefinition('purchaseOrderID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('displayID', ColumnType.INTEGER, true),
  new ColumnDefinition('vendorInvoiceNumber', ColumnType.TEXT, true),
  new ColumnDefinition('memo', ColumnType.TEXT, true),
  new ColumnDefinition('taxRate', ColumnType.REAL, true),
  new ColumnDefinition('vendorID', ColumnType.TEXT, true),
  new ColumnDefinition('accountingTermID', ColumnType.TEXT, true),
  new ColumnDefinition('vendorContactID', ColumnType.TEXT, true),
  new ColumnDefinition('createdByID', ColumnType.TEXT, true),
  new ColumnDefinition('status', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('cancellationReason', ColumnType.TEXT, true),
  new ColumnDefinition('updatedOn', ColumnType.TEXT, true),
  new ColumnDefinition('createdOn', ColumnType.TEXT, true),
  new ColumnDefinition('statusChangedOn', ColumnType.TEXT, true),
  new ColumnDefinition('canceledOn', ColumnType.TEXT, true),
  new ColumnDefinition('completedOn', ColumnType.TEXT, true),
] as const;

export type PurchaseOrderRow = PatchableRowOf<typeof purchaseOrderColumns>;

export class PurchaseOrdersTable extends PatchableTable<PurchaseOrderRow> {
  constructor() {
    super(
      'PurchaseOrders',
      types.PurchaseOrders,
      purchaseOrderColumns,
      'purchaseOrders',
      'create-purchaseorder',
      'update-purchaseorder',
    );
  }
}
