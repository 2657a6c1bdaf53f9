/*
 * Reads, checks and writes purchase order requests, and shapes them for the cards. Stored rows
 * arrive with their joined data as JSON text, which `parseRequest` unpacks, while a new request is
 * built around a new record and is held by the caller until `createRequests` stores it. Callers
 * have to ask `canCreate` or `canSave` first, because the writing functions don't check quantity
 * or association themselves. Writes go through the shared tables or, within a transaction, through
 * the tables it provides.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import dayjs from 'dayjs';

import { POEntityRequestCommentType, POEntityRequestStatus } from '@/app/constants/purchaseOrderRequests';
import type { FlowPart } from '@/app/inventory/InventoryFlow';
import type { PurchaseOrderRequestFilter } from '@/app/store/purchaseOrderReqReducer';
import { asOfNow } from '@/app/widgets/filters/timeFrames';
import type { WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { inTransaction, tables, type Tables } from '@/KorvaneLib/Database/registry';
import { utcTime } from '@/KorvaneLib/Database/serverTime';
import type { PurchaseOrderRequestView } from '@/KorvaneLib/Database/tables/inventory/getPurchaseOrderRequestsQuery';
import type { PurchaseOrderRequestCommentRow } from '@/KorvaneLib/Database/tables/inventory/PurchaseOrderRequestComments';
import type { PurchaseOrderRequestRow } from '@/KorvaneLib/Database/tables/inventory/PurchaseOrderRequests';

/** What the card of a request shows and changes. */
export interface RequestItem {
  product: FlowPart;
  quantity: number | null;
  /**
   * Tells what kind of entity the ID below belongs to, so the two have to change together.
   */
  entityTypeID: number | null;
  /** The job, the task, the employee or the region, in spite of the name. */
  associatedEntityTypeID: string | null;
  /** How that is shown. A task is shown by its work order. */
  associatedEntityData: { id?: string | null; name?: string | number | null } | null;
  /** The first comment of a new request. */
  comment?: string;
}

export interface RequestComment {
  id: string;
  comment: string;
  /**
   * Can be a number or its text, which is why it goes through `Number` before it is compared.
   */
  commentType: number | string;
  userName: string;
  updatedOn: string;
}

export type StoredRequest = PurchaseOrderRequestRow &
  RequestItem & {
    comments: RequestComment[];
    /** Newest first. Only a rejected request has any. */
    rejectionReasons: RequestComment[];
  };

/**
 * `record` supplies the columns of the future row, its ID among them, and is carried along
 * unchanged while the rest is edited.
 */
export type NewRequest = RequestItem & { record: WholeRow<PurchaseOrderRequestRow> };

/**
 * The columns that hold JSON text are taken out of `row` by name, so the result has only their
 * parsed form.
 */
function parseRequest({
  product,
  UOM,
  associatedEntityData,
  comments: listed,
  ...row
}: PurchaseOrderRequestView): StoredRequest {
  // The comments come as JSON objects joined by commas, without brackets. `{"id":"a"},{"id":"b"}`
  // becomes an array of two, and null becomes `[]`.
  const all: RequestComment[] = JSON.parse(`[${listed ?? ''}]`);
  // Entries without an ID don't count as comments. The difference is positive when `other` is
  // later, which puts the newest first, and the rejection reasons filtered from this list keep
  // that order.
  const comments = all
    .filter(({ id }) => id)
    .sort((one, other) => dayjs(other.updatedOn).diff(one.updatedOn));
  // Reasons are listed only while the request is rejected; under any other status the same
  // comments are just comments.
  const isRejected = row.purchaseOrderRequestStatus === POEntityRequestStatus.REJECTED;
  return {
    ...row,
    product: { ...JSON.parse(product), unitOfMeasureName: JSON.parse(UOM).name },
    associatedEntityData: JSON.parse(associatedEntityData),
    comments,
    rejectionReasons: comments.filter(
      ({ commentType }) => isRejected && Number(commentType) === POEntityRequestCommentType.REJECTED,
    ),
  };
}

export async function readRequests(
  userID: string,
  filter: PurchaseOrderRequestFilter,
): Promise<StoredRequest[]> {
  const { requestedDate } = filter;
  // The bounds are worked out for each read and laid over those of the stored filter. This goes
  // into a copy, so the store is left as it is.
  const { start, end } = asOfNow({ ...requestedDate, value: requestedDate.value ?? '' });
  const current = { ...filter, requestedDate: { ...requestedDate, start, end } };
  return (await tables.PurchaseOrderRequests.getPurchaseOrderRequests(userID, current)).map(parseRequest);
}

/** None for a part that is deleted or unknown. */
export async function newRequest(productID: string): Promise<NewRequest | null> {
  // `&&` stops at a missing part, so no record is asked for then. The unit is repeated as
  // `unitOfMeasureName`, the name the cards read.
  const part = await tables.Products.getProductDetails(productID);
  return (
    part && {
      record: await tables.PurchaseOrderRequests.getNewRecord(),
      product: { ...part, unitOfMeasureName: part.uom },
      quantity: null,
      entityTypeID: null,
      associatedEntityTypeID: null,
      associatedEntityData: null,
    }
  );
}

/** A quantity of 0 will do. */
export const canCreate = ({ quantity, associatedEntityTypeID }: RequestItem): boolean =>
  quantity !== null && Boolean(associatedEntityTypeID);

/**
 * Asks for a complete request and a real change. With an association set, 3 to 5 passes, 3 to 3
 * does not, and 3 to 0 does not either, because 0 is falsy here, unlike in `canCreate`.
 */
export const canSave = (opened: RequestItem, edited: RequestItem): boolean =>
  Boolean(edited.quantity && edited.associatedEntityTypeID) &&
  (edited.quantity !== opened.quantity || edited.associatedEntityTypeID !== opened.associatedEntityTypeID);

/**
 * The last parameter lets a caller pass the tables of its transaction, so that the comment stands
 * or falls with the other writes. The text is stored as given; whether it is blank is for the
 * caller to check.
 */
export async function saveComment(
  purchaseOrderRequestID: string | null,
  comment: string,
  userID: string,
  { PurchaseOrderRequestComments: table }: Tables = tables,
): Promise<PurchaseOrderRequestCommentRow> {
  return table.saveEdited(null, {
    ...(await table.getNewRecord()),
    purchaseOrderRequestID,
    comment,
    userID,
    createdOn: utcTime(),
  });
}

/**
 * Picks the columns out of the item, so the part, the comment and the display data aren't spread
 * into the saved row.
 */
const columnsOf = ({ quantity, entityTypeID, associatedEntityTypeID }: RequestItem) => ({
  quantity,
  entityTypeID,
  associatedEntityTypeID,
});

/** All or none, each request before its comment. */
export const createRequests = (requests: readonly NewRequest[], userID: string): Promise<void> =>
  inTransaction(async (within) => {
    // The requests are saved one after another. A failure rejects the callback, which is how the
    // transaction learns that the earlier ones must not stay.
    for (const request of requests) {
      const { record, product, comment, entityTypeID, associatedEntityTypeID } = request;
      // The job may have been closed since it was picked, so this is asked right before saving.
      // The result isn't looked at: a refusal has to come as a rejection to stop the save.
      if (entityTypeID === EntityTypeID.JOBS) await within.Jobs.refuseIfClosed(associatedEntityTypeID);
      // Later entries win: the edited columns go over the new record, and the fixed values over
      // both.
      await within.PurchaseOrderRequests.saveEntity({
        ...record,
        ...columnsOf(request),
        productID: product.productID,
        purchaseOrderRequestStatus: POEntityRequestStatus.NEW,
        createdByID: userID,
        createdOn: utcTime(),
      });
      // Without `within` the comment would be written through the shared tables, outside this
      // transaction.
      if (comment) await saveComment(record.purchaseOrderRequestID, comment, userID, within);
    }
  });

/** Only what the person changed: the status stays what the office has made of it meanwhile. */
export async function saveRequest(opened: StoredRequest, edited: RequestItem, userID: string): Promise<void> {
  // Spreading `false` adds nothing, so an unchanged field is left out entirely. Going from 3 to 5
  // with the same association sends the quantity, the user and the time. A new association sends
  // its type along with its ID, since the ID can't be understood without it.
  const { quantity, entityTypeID, associatedEntityTypeID } = edited;
  await tables.PurchaseOrderRequests.changeEntity(opened.purchaseOrderRequestID!, {
    ...(quantity !== opened.quantity && { quantity }),
    ...(associatedEntityTypeID !== opened.associatedEntityTypeID && { entityTypeID, associatedEntityTypeID }),
    updatedByID: userID,
    updatedOn: utcTime(),
  });
}
