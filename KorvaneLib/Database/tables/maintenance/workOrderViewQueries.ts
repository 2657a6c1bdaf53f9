import { JSONQUERY, jsonList } from '@/KorvaneLib/Database/fragments';
import { canBeCounted, holdsParts, SETTLED_AFTER } from '@/KorvaneLib/Database/tables/inventory/checkOuts';
import { empty, sql, type Sql } from '@/platform/database/sql';
import { workOrderAsset, type WorkOrderAsset } from './assetWorkOrdersQuery';
import { type ListPage, oneContains } from '@/KorvaneLib/Database/containsText';
import { peopleOfWorkOrder } from './workOrderPeople';
import type { WorkOrderRow } from './WorkOrdersTable';
import { completedTime, isOpen } from './workOrderState';

export type LastViewedWorkOrder = WorkOrderRow & {
  workOrderID: string;
  totalTasks: number;
  completedTasks: number;
  completed: string | null;
  /** JSON text of a list of {id, time, isCompleted, completedByEmployeeID}. */
  timeRemaining: string;
  /** JSON text of a list of {id, name}. */
  dris: string;
  woAssetData: WorkOrderAsset;
};

const taskTime = JSONQUERY([
  { key: 'id', column: 'T.taskID' },
  { key: 'time', column: 'T.estimatedTaskDurationMinutes', isString: false },
  { key: 'isCompleted', column: 'T.completedOn', default: '' },
  { key: 'completedByEmployeeID', column: 'T.completedByEmployeeID', default: 0 },
]);

/** Open or closed. */
export const getLastViewedWorkOrderQuery = (workOrderID: string): Sql => sql`
  SELECT W.*, COUNT(T.taskID) AS totalTasks, COUNT(T.completedOn) AS completedTasks,
    ${completedTime} AS completed, ${jsonList(taskTime)} AS timeRemaining,
    ${workOrderAsset} AS woAssetData, ${peopleOfWorkOrder} AS dris
  FROM WorkOrders W
  LEFT JOIN Tasks T ON T.workOrderID = W.workOrderID AND T.deleted = 0
  LEFT JOIN Asset A ON A.assetID = W.assetID
  WHERE W.workOrderID = ${workOrderID}
  GROUP BY W.workOrderID`;

/** A work order as pickers show it. */
export type WorkOrderListView = WorkOrderRow & { maxTasksCompletedOn: string | null };

export const getWorkOrderListViewBaseQuery = (): Sql =>
  sql`SELECT W.*, ${completedTime} AS maxTasksCompletedOn FROM WorkOrders W`;

/** What rows show of a work order: the number of another system stands in place of our own. */
export const WORK_ORDER_NAMES = ['W.name', "'#' || W.displayID", "'#' || W.externalID"];

const matches = ({ searchText }: ListPage): Sql => oneContains(WORK_ORDER_NAMES, searchText);

const byDueDay = sql`date(W.nextDue, 'localtime'), W.name COLLATE NOCASE`;
const firstByDueDay = ({ limit = -1 }: ListPage): Sql => sql`ORDER BY ${byDueDay} LIMIT ${limit}`;

/**
 * The open work orders with work left, to which parts can be checked out. No index knows local days. But stored times
 * are in order to within two days, so the first ones by the index tell how far a page can reach.
 */
export function getWOForInventoryCheckOut(page: ListPage = {}): Sql {
  const candidates = sql`FROM WorkOrders W
    WHERE ${isOpen} AND ${matches(page)} AND EXISTS (
      SELECT 1 FROM Tasks WHERE workOrderID = W.workOrderID AND deleted = 0 AND completedOn IS NULL)`;
  const withinReach = page.limit
    ? sql`(W.nextDue IS NULL OR W.nextDue < IFNULL((
        SELECT date(W.nextDue, '+4 days') ${candidates} AND W.nextDue IS NOT NULL
        ORDER BY W.nextDue LIMIT 1 OFFSET ${page.limit}), 'never'))`
    : sql`TRUE`;
  return sql`
    SELECT W.*, NULL AS completed FROM WorkOrders W
    WHERE W.rowid IN (SELECT W.rowid ${candidates} AND ${withinReach} ${firstByDueDay(page)})
    ${firstByDueDay(page)}`;
}

const task = JSONQUERY([
  { key: 'taskID', column: 'T.taskID', default: '' },
  { key: 'description', column: 'T.description', default: '' },
]);

/**
 * The work orders that still hold parts, or the given part, open or closed: whatever is out can come back. After them, a
 * search finds those whose tasks have lately used some: what comes back wasn't used. `tasks` lists the tasks that parts can
 * come back from, without the brackets around it. Where a part's columns are named like the work order's, the work order's
 * count. The joins keep their order: few parts are out, while work orders are many.
 */
export function getWOForInventoryCheckIn(productID?: string | null, page: ListPage = {}): Sql {
  const isOfPart = productID ? sql`AND AP.productID = ${productID}` : empty;
  const isSought = page.searchText?.trim()
    ? sql`(${holdsParts} OR T.completedOn > date('now', ${`-${SETTLED_AFTER} days`}) AND ${canBeCounted})`
    : holdsParts;
  return sql`
    SELECT AP.*, W.*, ${completedTime} AS completed, 1 AS totalValue, (
      SELECT GROUP_CONCAT(DISTINCT ${task})
      FROM Tasks T JOIN AssociatedProducts AP ON AP.associationID = T.taskID
      WHERE T.workOrderID = W.workOrderID AND ${canBeCounted} ${isOfPart}
    ) AS tasks
    FROM AssociatedProducts AP
    CROSS JOIN Tasks T ON T.taskID = AP.associationID
    CROSS JOIN WorkOrders W ON W.workOrderID = T.workOrderID
    WHERE ${isSought} ${isOfPart} AND ${matches(page)}
    GROUP BY W.workOrderID
    ORDER BY MAX(${holdsParts}) DESC, ${byDueDay} LIMIT ${page.limit ?? -1}`;
}
