import type { TimeFrame } from '@/app/store/laborAndPartsFilterReducer';
import {
  JSONQUERY,
  reduceFilterToIds,
  type JSONField,
  type SelectedItems,
  nameOf,
} from '@/KorvaneLib/Database/fragments';
import { KEPT } from '@/KorvaneLib/Database/tables/inventory/checkOuts';
import { tablesOf } from '@/KorvaneLib/Database/tablesOf';
import { empty, join, raw, sql, type Sql } from '@/platform/database/sql';
import type { AssignmentRow } from './AssignmentsTable';
import { localDate, timeFrameCondition } from './timeFrameCondition';

export interface LineItemFilter {
  /** 1 for labour and equipment, 0 for parts, materials and purchases. */
  includeInProductionSchedule: 0 | 1;
  timeFrame?: Partial<TimeFrame> | null;
  assignees?: SelectedItems;
  assets?: SelectedItems;
  assignmentCollectionIDs?: SelectedItems;
  hideCompleted?: boolean | null;
  serviceTicketID?: string | null;
  /** Whose labour comes first within a day. */
  employeeID?: string | null;
}

/** A line item as a job's tabs and its service tickets list it. */
export interface LineItemListRow extends AssignmentRow {
  /** The local date of `start`. */
  lineItemDate: string | null;
  stCreatedOn: string | null;
  stSignedOn: string | null;
  billAsTypeName: string | null;
  employeeFirstName: string | null;
  employeeLastName: string | null;
  commentCount: number;
  /** For labour only: the forms that were filled in for it, of which the server may not know yet. */
  submittedFormTemplateIDs?: string;
  /** These are JSON texts of records. Their values are texts, "" when missing. */
  billAsType: string;
  billingUnitsOfMeasure: string;
  employee: string;
  asset: string;
  /** For parts only: JSON text of a `LineItemPart`. */
  part?: string;
}

const cardColumns = [
  'assignmentID',
  'start',
  'end',
  'quantity',
  'serviceTicketID',
  'requiredFormIDs',
  'completedFormTemplateIDs',
] as const;

/** The records that come with every listed line item. */
export type ListedRecords = Pick<
  LineItemListRow,
  'billAsType' | 'billingUnitsOfMeasure' | 'employee' | 'asset'
>;

/** What the card of a labour line item shows. A long job has hundreds, and each column of each costs time. */
export type LaborCardRow = ListedRecords &
  Pick<
    LineItemListRow,
    (typeof cardColumns)[number] | 'lineItemDate' | 'stSignedOn' | 'commentCount' | 'submittedFormTemplateIDs'
  >;

export interface LineItemPart {
  /** The bill-as type's. */
  id: string;
  name: string | null;
  number: string;
  price: number | null;
  quantity: string;
  productID: string;
  unit: string;
  specialInstructions: string;
  imageID: string | null;
  /** Without what has come back. */
  totalTaken: number;
}

/** Texts, "" when missing. A key is named like its column unless given. */
const texts = (alias: string, ...names: (string | [key: string, column: string])[]): JSONField[] =>
  names.map((name) => {
    const [key, column] = typeof name === 'string' ? [name, name] : name;
    return { key, column: `${alias}.${column}`, default: '' };
  });

const billAsType = JSONQUERY([...texts('A', 'assignmentID'), ...texts('bill', 'billAsTypeID', 'name')]);

const billingUnitsOfMeasure = JSONQUERY([
  ...texts('A', 'assignmentID'),
  ...texts('bm', 'billingUnitOfMeasureID', 'name', 'abbreviation'),
]);

const employee = JSONQUERY([...texts('A', 'employeeID'), { key: 'name', column: nameOf('E'), default: '' }]);

const asset = JSONQUERY([
  ...texts('Asset', 'assetID', 'make', 'model', ['name', 'description'], 'unitID', 'mileage'),
  ...texts('Asset', 'assetMakeID', 'assetModelID', 'assetTypeID', 'assetClassID'),
  ...texts('A', 'employeeID'),
  ...texts('Asset', 'locationID', 'regionID', 'hours', 'assetImageID'),
]);

const part = JSONQUERY([
  ...texts('bill', ['id', 'billAsTypeID']),
  {
    key: 'name',
    column: 'CASE WHEN AP.assignmentCollectionID IS NULL THEN bill.name ELSE IFNULL(P.name, bill.name) END',
  },
  ...texts('P', 'number'),
  { key: 'price', column: 'IFNULL(P.price, A.rate)', isString: false },
  ...texts('A', 'quantity'),
  ...texts('P', 'productID'),
  ...texts('bm', ['unit', 'name']),
  ...texts('A', 'specialInstructions'),
  { key: 'imageID', column: 'P.imageID' },
  { key: 'totalTaken', column: 'AP.totalTaken', isString: false, default: 0 },
]);

/**
 * The product behind a part line item: that of the stock taken for its collection, in use or not, else that of its
 * rate. Many products are billed as the same type in the same unit, so the line item's own price has to point at one
 * of them; where it doesn't, nobody knows the product. (The phone's engine lets no subquery group or sort by an outer
 * column.)
 */
const productOf = (jobID: string): Sql => sql`
  LEFT JOIN (
    SELECT assignmentCollectionID, MAX(productID) AS productID, SUM(${KEPT}) AS totalTaken
    FROM AssociatedProducts AP
    WHERE deleted = 0
      AND assignmentCollectionID IN (SELECT assignmentCollectionID FROM Assignments WHERE jobID = ${jobID})
    GROUP BY assignmentCollectionID
  ) AP ON AP.assignmentCollectionID = A.assignmentCollectionID
  LEFT JOIN Products P ON (P.active = 1 OR AP.productID IS NOT NULL) AND P.productID = IFNULL(AP.productID, (
    SELECT CASE WHEN COUNT(DISTINCT IFNULL(productID, '')) = 1 THEN MAX(productID) END
    FROM (
      SELECT br.productID, br.rate IS NOT A.rate AS hasOtherPrice FROM BillAsTypeRates br
      WHERE br.billAsTypeID = A.billAsTypeID AND br.billingUnitOfMeasureID = A.billingUnitOfMeasureID
        AND br.deleted = 0
    )
    GROUP BY hasOtherPrice
    ORDER BY hasOtherPrice
    LIMIT 1
  ))`;

const submittedForms = raw(`(
  SELECT JSON_GROUP_ARRAY(F.formTemplateID) FROM FormSubmission F
  WHERE F.assignmentID = A.assignmentID AND F.isSubmitted = 1 AND F.deleted = 0
) AS submittedFormTemplateIDs`);

const isOneOf = (items: SelectedItems, column: string): Sql => {
  const ids = reduceFilterToIds(items);
  return ids ? sql`${raw(column)} IN (${ids})` : empty;
};

function lineItems(jobID: string, filter: LineItemFilter, columns: Sql): Sql {
  const isParts = !filter.includeInProductionSchedule;
  const conditions = [
    sql`A.jobID = ${jobID}`,
    sql`A.includeInProductionSchedule = ${isParts ? 0 : 1}`,
    filter.serviceTicketID ? sql`A.serviceTicketID = ${filter.serviceTicketID}` : empty,
    timeFrameCondition(filter.timeFrame, 'A.start', 'A."end"'),
    isOneOf(filter.assignees, 'A.employeeID'),
    isOneOf(filter.assets, 'A.assetID'),
    filter.hideCompleted ? raw('A.completed = 0') : empty,
    isOneOf(filter.assignmentCollectionIDs, 'A.assignmentCollectionID'),
    raw('IFNULL(A.cancelled, 0) = 0'),
  ].filter((condition) => condition !== empty);
  const order = isParts
    ? raw('IFNULL(P.name, A.specialInstructions) COLLATE NOCASE')
    : sql`lineItemDate DESC, A.employeeID IS NOT ${filter.employeeID ?? ''}, datetime(A.start, 'localtime')`;
  return sql`
    SELECT ${localDate('A.start')} AS lineItemDate, st.signedOn AS stSignedOn, ${columns},
      (SELECT COUNT(*) FROM AssignmentComments C WHERE C.assignmentID = A.assignmentID AND C.deleted = 0) AS commentCount,
      ${isParts ? sql`${part} AS part` : submittedForms},
      ${billAsType} AS billAsType, ${billingUnitsOfMeasure} AS billingUnitsOfMeasure,
      ${employee} AS employee, ${asset} AS asset
    FROM Assignments A
    LEFT JOIN BillAsTypes bill ON bill.billAsTypeID = A.billAsTypeID
    LEFT JOIN BillingUnitsOfMeasure bm ON bm.billingUnitOfMeasureID = A.billingUnitOfMeasureID
    LEFT JOIN ServiceTickets st ON st.serviceTicketID = A.serviceTicketID
    ${isParts ? productOf(jobID) : empty}
    LEFT JOIN Asset ON Asset.assetID = A.assetID
    LEFT JOIN Employee E ON E.employeeID = A.employeeID
    WHERE ${join(conditions, ' AND ')}
    ORDER BY ${order}`;
}

/** The line items of a job that aren't cancelled: its labour, or its parts. */
export const lineItemAndPartsFilterQuery = (jobID: string, filter: LineItemFilter): Sql =>
  lineItems(
    jobID,
    filter,
    sql`A.*, st.createdOn AS stCreatedOn, bill.name AS billAsTypeName,
      E.firstName AS employeeFirstName, E.lastName AS employeeLastName`,
  );

export type LaborFilter = Omit<LineItemFilter, 'includeInProductionSchedule'>;

export const laborCardsQuery = (jobID: string, filter: LaborFilter): Sql =>
  lineItems(
    jobID,
    { ...filter, includeInProductionSchedule: 1 },
    raw(cardColumns.map((name) => `A."${name}"`).join(', ')),
  );

/** What a job's parts are made of. Its labour takes fewer, and the forms that were filled in for it. */
export const LINE_ITEM_TABLES = tablesOf(lineItems('', { includeInProductionSchedule: 0 }, sql`A.*`));
