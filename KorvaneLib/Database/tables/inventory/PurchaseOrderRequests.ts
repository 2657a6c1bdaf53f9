/*
 * Keeps requests for parts to be ordered, reads them for a user and prepares new ones. Reading
 * hands the user and the filter to a query builder and returns the views it selects. Preparing
 * turns parts with a requested quantity into rows with the status NEW, all of them for the same
 * entity and user.
 */
import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';

import { SERVER_TIME_FORMAT } from '@/app/constants/formats';
import { POEntityRequestStatus } from '@/app/constants/purchaseOrderRequests';
import type { PurchaseOrderRequestFilter } from '@/app/store/purchaseOrderReqReducer';
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';
import type { AssociatedProductRow } from './AssociatedProductsTable';
import {
  getPurchaseOrderRequestsQuery,
  type PurchaseOrderRequestView,
} from './getPurchaseOrderRequestsQuery';

// `dayjs.utc` exists only once this plugin is installed, so this has to run at module load, before
// createNewPurchaseOrderRequests stamps a row; without it that call would throw.
dayjs.extend(utc);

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

/** Parts that somebody asks the office to order, for a job, a task, a person or a region's stock. */
export class PurchaseOrderRequests extends PatchableTable<PurchaseOrderRequestRow> {
  /**
   * The two belong together: the ID alone does not tell what kind of entity the request is for.
   */
  override readonly groups = [['entityTypeID', 'associatedEntityTypeID']] as const;
  override readonly indexes = [['createdByID']];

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

  getPurchaseOrderRequests(
    userID: string,
    filter: PurchaseOrderRequestFilter,
  ): Promise<PurchaseOrderRequestView[]> {
    return this.db.getData2(this.tableName, getPurchaseOrderRequestsQuery(userID, filter));
  }

  /** One for each part, of as much as its `requested` says. The caller saves them. */
  createNewPurchaseOrderRequests(
    parts: readonly Entity<Pick<AssociatedProductRow, 'productID' | 'requested'>>[],
    entityTypeID: number,
    entityID: string,
    userID: string,
  ): Promise<Entity<PurchaseOrderRequestRow>[]> {
    // The new record is spread first so that the fields after it win; the other way round, its
    // values could overwrite the part and the quantity. Parts are not merged: two entries for the
    // same product, with 2 and 3 requested, give two requests of 2 and 3. The result keeps the
    // order of the parts, an empty list gives an empty list, and a single failing getNewRecord
    // rejects the whole call.
    return Promise.all(
      parts.map(async ({ productID, requested }) => ({
        ...(await this.getNewRecord()),
        productID,
        entityTypeID,
        associatedEntityTypeID: entityID,
        quantity: requested,
        purchaseOrderRequestStatus: POEntityRequestStatus.NEW,
        createdByID: userID,
        createdOn: dayjs.utc().format(SERVER_TIME_FORMAT),
      })),
    );
  }
}
