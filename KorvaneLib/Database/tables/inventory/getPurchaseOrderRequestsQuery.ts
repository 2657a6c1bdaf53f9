import { GlobalSettings } from '@/app/constants/seededIDs';
import type { PurchaseOrderRequestFilter } from '@/app/store/purchaseOrderReqReducer';
import { JSONQUERY, type JSONField, nameOf } from '@/KorvaneLib/Database/fragments';
import { empty, raw, sql, type Sql } from '@/platform/database/sql';
import type { PurchaseOrderRequestRow } from './PurchaseOrderRequests';

/** A request as its list shows it. */
export type PurchaseOrderRequestView = PurchaseOrderRequestRow & {
  /** JSON text of {id, name}: whom or what the part is for. A task stands for its work order. */
  associatedEntityData: string;
  /** JSON text of {productID, name, number, imageID}. */
  product: string;
  /** JSON text of {unitOfMeasureID, name, abbreviation}. */
  UOM: string;
  /**
   * JSON texts of {id, comment, commentType, userName, updatedOn} with commas between them and no brackets around.
   * Without comments there is one in which all is empty.
   */
  comments: string;
};

const entity = (id: string, name: string | Sql): Sql =>
  JSONQUERY([
    { key: 'id', column: id },
    { key: 'name', column: name },
  ]);

const jobNumber = (job: string): Sql => sql`
  CASE WHEN EXISTS (
    SELECT 1 FROM GlobalSettings
    WHERE settingID = ${GlobalSettings.JOB_STATUS_REFERENCE_NUMBER} AND value IN ('True', 'true', '1')
  ) THEN ${raw(`COALESCE(${job}.jobNumber, ${job}.jobStatusReferenceNumber, ${job}.displayID)`)}
  ELSE ${raw(`${job}.displayID`)} END`;

/** What is new is known by its name until the office has given it a number. */
const numberOrName = (number: Sql, name: string): Sql =>
  sql`COALESCE(NULLIF(CAST(${number} AS TEXT), '0'), ${raw(name)})`;

const associatedEntityData = sql`
  CASE
    WHEN T.taskID IS NOT NULL THEN ${entity('W.workOrderID', numberOrName(raw('W.displayID'), 'W.name'))}
    WHEN R.regionID IS NOT NULL THEN ${entity('R.regionID', 'R.name')}
    WHEN E.employeeID IS NOT NULL THEN ${entity('E.employeeID', nameOf('E'))}
    WHEN J.jobID IS NOT NULL THEN ${entity('J.jobID', numberOrName(jobNumber('J'), 'J.name'))}
    ELSE ${entity('lent.jobID', numberOrName(jobNumber('lent'), 'lent.name'))}
  END`;

const texts = (alias: string, ...columns: string[]): JSONField[] =>
  columns.map((column) => ({ key: column, column: `${alias}.${column}`, default: '' }));

const comment = JSONQUERY([
  { key: 'id', column: 'C.purchaseOrderRequestCommentID', default: '' },
  ...texts('C', 'comment'),
  { key: 'commentType', column: 'CAST(C.commentType AS INTEGER)', isString: false, default: '' },
  { key: 'userName', column: nameOf('author'), default: '' },
  ...texts('C', 'updatedOn'),
]);

function isRequestedIn({ start, end }: Partial<PurchaseOrderRequestFilter['requestedDate']> = {}): Sql {
  if (!start) return empty;
  return sql`AND date(POR.createdOn, 'localtime') >= date(${start}, 'localtime')
    ${end ? sql`AND date(POR.createdOn, 'localtime') <= date(${end}, 'localtime')` : empty}`;
}

/** What a user has requested: parts that aren't deleted, whoever or whatever they are for. */
export function getPurchaseOrderRequestsQuery(userID: string, filter: PurchaseOrderRequestFilter): Sql {
  const { status, association, sortBy, requestedDate } = filter;
  const order = ['createdOn', 'updatedOn'].find((column) => column === sortBy.seededID);
  return sql`
    SELECT POR.*, ${associatedEntityData} AS associatedEntityData,
      ${JSONQUERY(texts('P', 'productID', 'name', 'number', 'imageID'))} AS product,
      ${JSONQUERY(texts('U', 'unitOfMeasureID', 'name', 'abbreviation'))} AS UOM,
      (
        SELECT GROUP_CONCAT(DISTINCT ${comment})
        FROM (SELECT 1)
        LEFT JOIN PurchaseOrderRequestComments C
          ON C.purchaseOrderRequestID = POR.purchaseOrderRequestID AND C.deleted = 0
        LEFT JOIN User author ON author.userID = C.userID
      ) AS comments
    FROM PurchaseOrderRequests POR
    JOIN Products P ON P.productID = POR.productID AND P.deleted = 0
    LEFT JOIN UnitsOfMeasure U ON U.unitOfMeasureID = P.unitOfMeasureID
    LEFT JOIN Tasks T ON T.taskID = POR.associatedEntityTypeID AND T.deleted = 0
    LEFT JOIN WorkOrders W ON W.workOrderID = T.workOrderID
    LEFT JOIN Region R ON R.regionID = POR.associatedEntityTypeID
    LEFT JOIN Employee E ON E.employeeID = POR.associatedEntityTypeID
    LEFT JOIN Jobs J ON J.jobID = POR.associatedEntityTypeID
    LEFT JOIN JobsDispatch lent ON lent.jobID = POR.associatedEntityTypeID
    WHERE POR.createdByID = ${userID} AND POR.entityTypeID IS NOT NULL
      ${status.seededID ? sql`AND POR.purchaseOrderRequestStatus = ${status.seededID}` : empty}
      ${association.seededID ? sql`AND POR.entityTypeID = ${association.seededID}` : empty}
      ${isRequestedIn(requestedDate)}
    ${order ? raw(`ORDER BY datetime(POR.${order}, 'localtime') DESC`) : empty}`;
}
