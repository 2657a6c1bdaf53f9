import type { TaskListFilters } from '@/app/store/workOrderFilters';
import { getFilterQueryBase, getSearchStringQuery, inList } from '@/KorvaneLib/Database/fragments';
import { holdsParts } from '@/KorvaneLib/Database/tables/inventory/checkOuts';
import { empty, join, sql, type Sql } from '@/platform/database/sql';
import { either, isChosen, isTagged, originOfTask, placesOfTask } from './filterConditions';
import { isDueInWindow } from './isDueInWindow';
import { getTaskViewsBaseQuery } from './taskView';

/** What the task lists can be narrowed by. Lists without items narrow nothing. */
export type TaskFilter = TaskListFilters & {
  /** Of an asset's list: false leaves completed tasks out. */
  showComplete?: boolean;
};

export interface WorkOrderTaskRequest {
  workOrderID?: string | null;
  /** Counts only without a work order. */
  taskID?: string | null;
  filter?: TaskFilter | null;
  searchString?: string | null;
  /** These come first. */
  selectedIDs?: readonly unknown[] | null;
  limit?: number;
}

/** Finds live tasks by row number. The conditions see `Tasks` as T. */
const findTasks = (conditions: readonly Sql[]): Sql =>
  sql`SELECT T.rowid FROM Tasks T WHERE ${join([sql`T.deleted = 0`, ...conditions], ' AND ')}`;

function peopleAndTags({ assignees, tags }: TaskFilter): Sql[] {
  const conditions: Sql[] = [];
  if (isChosen(assignees)) {
    conditions.push(getFilterQueryBase(assignees, 'T.directlyResponsibleIndividualIDs', false));
  }
  if (isChosen(tags)) {
    conditions.push(sql`T.taskID IN (SELECT taskID FROM TaskTags WHERE ${isTagged(tags)})`);
  }
  return conditions;
}

/** A task that names no asset, as those made on a phone may, is on its work order's. */
const assetOfTask = sql`IFNULL(T.assetID, (SELECT assetID FROM WorkOrders WHERE workOrderID = T.workOrderID))`;

function places(filter: TaskFilter): Sql[] {
  const { assets, assetGroups } = filter;
  const ofWorkOrder = isChosen(assets) ? [sql`${assetOfTask} IN (${inList(assets!)})`] : [];
  const conditions = either([...placesOfTask('T', filter), ...ofWorkOrder]);
  if (isChosen(assetGroups)) {
    const inGroup = getFilterQueryBase(assetGroups, 'A.assetGroupIDs', false);
    conditions.push(sql`EXISTS (SELECT 1 FROM Asset A WHERE A.assetID = ${assetOfTask} AND ${inGroup})`);
  }
  return conditions;
}

/** Pickers show a task by its asset and its number, or by its description: each word stands in one of them. */
const matchesWord = (word: string): Sql => sql`(
  ${getSearchStringQuery(word, 'T', ['description', 'taskExternalMessagingID'])}
  OR T.assetID IN (SELECT assetID FROM Asset WHERE ${getSearchStringQuery(word, '', ['unitID', 'description'])}))`;

const isRecent = sql`(T.completedOn IS NULL OR datetime(T.completedOn) > datetime('now', '-30 days'))`;

/**
 * All tasks of a work order, whose row counts the old ones too. Without one, a task or those of all work orders: open
 * ones, and those completed in the last 30 days.
 */
export function findWorkOrderTasks({ workOrderID, taskID, filter, searchString }: WorkOrderTaskRequest): Sql {
  const conditions = [workOrderID ? sql`T.workOrderID = ${workOrderID}` : isRecent];
  if (!workOrderID && taskID) conditions.push(sql`T.taskID = ${taskID}`);
  conditions.push(...(searchString ?? '').split(' ').filter(Boolean).map(matchesWord));
  if (filter) conditions.push(...peopleAndTags(filter), ...places(filter), ...originOfTask('T', filter));
  return findTasks(conditions);
}

const order = sql`T.workOrderSequence, datetime(T.dueOn), T.taskID`;

export function taskListForWorkOrdersQuery(request: WorkOrderTaskRequest): Sql {
  const { filter, selectedIDs, limit } = request;
  const all = findWorkOrderTasks(request);
  const page = limit ? sql`SELECT * FROM (${all} ORDER BY ${order} LIMIT ${limit})` : all;
  const views = (tasks: Sql) =>
    getTaskViewsBaseQuery(tasks, { tags: filter?.tags, assetGroups: filter?.assetGroups });
  if (!selectedIDs || selectedIDs.length === 0) return sql`${views(page)} ORDER BY ${order}`;
  // The page is found without the selected tasks, or the order would have to be worked out for every task.
  const isSelected = sql`T.taskID IN (${inList(selectedIDs)})`;
  const found = limit ? sql`${page} UNION ${all} AND ${isSelected}` : all;
  return sql`${views(found)} ORDER BY ${isSelected} DESC, ${order} ${limit ? sql`LIMIT ${limit}` : empty}`;
}

/** All tasks of an asset, however long ago they were completed. */
export function getTasksByAssetQuery(assetID: string, filter?: TaskFilter | null): Sql {
  const conditions = [sql`T.assetID = ${assetID}`];
  if (filter) {
    const { dueDate, showOverDue, showComplete } = filter;
    if (dueDate) conditions.push(isDueInWindow(sql`T.dueOn`, dueDate, showOverDue));
    conditions.push(...peopleAndTags(filter), ...originOfTask('T', filter));
    if (showComplete === false) conditions.push(sql`T.completedOn IS NULL`);
  }
  return sql`${getTaskViewsBaseQuery(findTasks(conditions), { tags: filter?.tags })}
    ORDER BY datetime(T.dueOn), T.taskID`;
}

export function getTasksByIDsQuery(taskIDs: readonly unknown[]): Sql {
  return getTaskViewsBaseQuery(findTasks([sql`T.taskID COLLATE NOCASE IN (${inList(taskIDs)})`]));
}

/** Deleted ones too: their parts are still out. Those that hold parts, or the given part, come first. */
export function getTasksForInventoryCheckIn(taskIDs: readonly unknown[], productID?: string | null): Sql {
  const isOfPart = productID ? sql`AND AP.productID = ${productID}` : empty;
  return sql`${getTaskViewsBaseQuery(sql`SELECT rowid FROM Tasks WHERE taskID IN (${inList(taskIDs)})`)}
    ORDER BY EXISTS (
      SELECT 1 FROM AssociatedProducts AP WHERE AP.associationID = T.taskID AND ${holdsParts} ${isOfPart}
    ) DESC, ${order}`;
}
