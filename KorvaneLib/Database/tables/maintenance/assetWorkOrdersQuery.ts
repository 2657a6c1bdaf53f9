import type { AssetWorkOrderFilters } from '@/app/store/assetWorkOrderFiltersReducer';
import { getFilterQueryBase, JSONQUERY } from '@/KorvaneLib/Database/fragments';
import { isAtPlaces } from '@/KorvaneLib/Database/tables/reference/LocationTable';
import { join, sql, type Sql } from '@/platform/database/sql';
import { isChosen, isTagged, originOfTask } from './filterConditions';
import { isDueInWindow } from './isDueInWindow';
import type { WorkOrderRow } from './WorkOrdersTable';
import { completedTime, isOpen } from './workOrderState';

/** The work order's own asset; of a work order without one, empty texts. */
export interface WorkOrderAsset {
  id: string;
  name: string;
  unitID: string;
  hours: number | null;
  mileage: number | null;
}

/** JSON text of a `WorkOrderAsset`, from the asset A. Readings are kept as text. */
export const workOrderAsset = JSONQUERY([
  { key: 'id', column: 'A.assetID', default: '' },
  { key: 'name', column: 'A.description', default: '' },
  { key: 'unitID', column: 'A.unitID', default: '' },
  { key: 'hours', column: "NULLIF(A.hours, '') + 0", isString: false },
  { key: 'mileage', column: "NULLIF(A.mileage, '') + 0", isString: false },
]);

const taskTime = JSONQUERY([
  { key: 'id', column: 'T.taskID', default: '' },
  { key: 'time', column: 'T.estimatedTaskDurationMinutes', isString: false, default: 0 },
  { key: 'isCompleted', column: 'T.completedOn', default: '' },
]);

export type AssetWorkOrderRow = WorkOrderRow & {
  workOrderID: string;
  totalTasks: number;
  completedTasks: number;
  completed: string | null;
  /** Of the work order's board. */
  frequencyID: string | null;
  /** JSON text of a list of {id, time, isCompleted}; null without live tasks. */
  timeRemaining: string | null;
  /** The regions of its live tasks, by commas, in square brackets; null without any. */
  taskRegionIDs: string | null;
  woAssetData: WorkOrderAsset;
};

/** Open work orders W that meet the condition, with what their live tasks add up to. */
const getWorkOrderBaseQuery = (condition: Sql): Sql => sql`
  SELECT W.*, COUNT(T.taskID) AS totalTasks, COUNT(T.completedOn) AS completedTasks,
    ${completedTime} AS completed,
    B.frequencyID, ${workOrderAsset} AS woAssetData,
    CASE WHEN COUNT(T.taskID) > 0 THEN '[' || GROUP_CONCAT(${taskTime}) || ']' END AS timeRemaining,
    '[' || GROUP_CONCAT(T.regionID) || ']' AS taskRegionIDs
  FROM WorkOrders W
  LEFT JOIN Tasks T ON T.workOrderID = W.workOrderID AND T.deleted = 0
  LEFT JOIN Boards B ON B.boardID = W.boardID
  LEFT JOIN Asset A ON A.assetID = W.assetID
  WHERE ${isOpen} AND ${condition}
  GROUP BY W.workOrderID`;

/** A task of work order W, be it a deleted one, meets the condition. */
const hasTask = (condition: Sql): Sql =>
  sql`EXISTS (SELECT 1 FROM Tasks F WHERE F.workOrderID = W.workOrderID AND ${condition})`;

function filterConditions(filter: AssetWorkOrderFilters): Sql[] {
  const { assignees, tags, region, location, role, showComplete } = filter;
  const conditions = [isDueInWindow(sql`W.nextDue`, filter.dueDate, filter.showOverDue)];
  if (showComplete === false) conditions.push(sql`W.completed IS NULL`);
  if (isChosen(assignees)) {
    conditions.push(hasTask(getFilterQueryBase(assignees, 'F.directlyResponsibleIndividualIDs', false)));
  }
  conditions.push(...originOfTask('F', filter).map(hasTask));
  if (isChosen(tags)) {
    const tagged = sql`SELECT taskID FROM TaskTags WHERE ${isTagged(tags)}`;
    conditions.push(hasTask(sql`F.taskID IN (${tagged})`));
  }
  if (isChosen(region)) {
    const ofTasks = getFilterQueryBase(region, 'W.taskRegionIDs', false);
    conditions.push(sql`(${getFilterQueryBase(region, 'W.regionID')} OR ${ofTasks})`);
  }
  if (isChosen(location)) conditions.push(isAtPlaces(location, 'W.locationID'));
  if (isChosen(role)) conditions.push(getFilterQueryBase(role, 'W.recommendedRoleID'));
  return conditions;
}

/** The open work orders of an asset: its own, and those with a live task on it. Unfinished ones come first. */
export function getWorkOrdersByAssetQuery(assetID: string, filter?: AssetWorkOrderFilters | null): Sql {
  const ofAsset = sql`W.workOrderID IN (
    SELECT workOrderID FROM WorkOrders WHERE assetID = ${assetID}
    UNION SELECT workOrderID FROM Tasks WHERE assetID = ${assetID} AND deleted = 0)`;
  const conditions = filter ? filterConditions(filter) : [sql`TRUE`];
  return sql`
    SELECT W.* FROM (${getWorkOrderBaseQuery(ofAsset)}) W
    WHERE ${join(conditions, ' AND ')}
    ORDER BY datetime(W.completed), datetime(W.nextDue), W.name`;
}
