/*
 * Declares the table of comments on purchase order requests, each tied to its request by
 * purchaseOrderRequestID and to a user by userID. It builds on Table and RowOf, not on
 * PatchableTable and PatchableRowOf as the requests themselves do.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

/**
 * Both times are declared as TEXT here, not as DATETIME like `updatedOn` of package styles and
 * product types.
 */
export const purchaseOrderRequestCommentColumns = [
  new ColumnDefinition('purchaseOrderRequestCommentID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('purchaseOrderRequestID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('comment', ColumnType.TEXT, true),
  new ColumnDefinition('userID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('commentType', ColumnType.TEXT, false, 0),
  new ColumnDefinition('createdOn', ColumnType.TEXT, true),
  new ColumnDefinition('updatedOn', ColumnType.TEXT, true),
] as const;

export type PurchaseOrderRequestCommentRow = RowOf<typeof purchaseOrderRequestCommentColumns>;

export class PurchaseOrderRequestComments extends Table<PurchaseOrderRequestCommentRow> {
  /**
   * Lets the comments of one request be found by its ID without a scan of the whole table.
   */
  override readonly indexes = [['purchaseOrderRequestID']];

  constructor() {
    super(
      'PurchaseOrderRequestComments',
      types.PurchaseOrderRequestComments,
      purchaseOrderRequestCommentColumns,
      'purchaseOrderRequestComments',
      'create-purchaseorderrequestcomment',
      'update-purchaseorderrequestcomment',
    );
  }
}
