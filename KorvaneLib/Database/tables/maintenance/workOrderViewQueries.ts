import { JSONQUERY, jsonList } from '@/KorvaneLib/Database/fragments';
import { holdsParts } from '@/KorvaneLib/Database/tables/inventory/checkOuts';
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

const firstByDueDay = ({ limit = -1 }: ListPage): Sql =>
  sql`ORDER BY date(W.nextDue, 'localtime'), W.name COLLATE NOCASE LIMIT ${limit}`;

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
 * The work orders that still hold parts, or the given part, open or closed: whatever is out can come back.
 * `tasks` lists the tasks that hold them, without the brackets around it. Where a part's columns are named like the work
 * order's, the work order's count. The joins keep their order: few parts are out, while work orders are many.
 */
export const getWOForInventoryCheckIn = (productID?: string | null, page: ListPage = {}): Sql => sql`
  SELECT AP.*, W.*, ${completedTime} AS completed, GROUP_CONCAT(DISTINCT ${task}) AS tasks, 1 AS totalValue
  FROM AssociatedProducts AP
  CROSS JOIN Tasks T ON T.taskID = AP.associationID
  CROSS JOIN WorkOrders W ON W.workOrderID = T.workOrderID
  WHERE ${matches(page)} AND ${holdsParts} ${productID ? sql`AND AP.productID = ${productID}` : empty}
  GROUP BY W.workOrderID
  ${firstByDueDay(page)}`;
