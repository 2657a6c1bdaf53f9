import type { WorkOrderFilters } from '@/app/store/workOrderFiltersReducer';
import { getFilterQueryBase, inList, jsonList, JSONQUERY } from '@/KorvaneLib/Database/fragments';
import { isAtPlaces } from '@/KorvaneLib/Database/tables/reference/LocationTable';
import { empty, join, sql, type Sql } from '@/platform/database/sql';
import { containsText, type ListPage, oneContains } from '@/KorvaneLib/Database/containsText';
import { either, isChosen, isTagged, originOfTask, placesOfTask } from './filterConditions';
import { getWODueAtQueryClauses, WHENEVER_DUE } from './workOrderDueConditions';
import { peopleOfWorkOrder } from './workOrderPeople';
import type { WorkOrderRow } from './WorkOrdersTable';
import { completedTime, isCompletedSince, isOpen, isUnfinished } from './workOrderState';
import { WORK_ORDER_NAMES } from './workOrderViewQueries';

export interface ListedAsset {
  id: string | null;
  name: string | null;
  unitID: string | null;
}

/** A work order as the lists of a board or a job show it. The counts and lists tell of the tasks that pass. */
export type WorkOrderListRow = WorkOrderRow & {
  workOrderID: string;
  totalTasks: number;
  completedTasks: number;
  completed: string | null;
  /** What is left until due, on boards that go by a reading. */
  dueAtData?: number | null;
  /** JSON text of a list of {id, time, isCompleted, completedByEmployeeID}. */
  timeRemaining: string;
  /** JSON text of a list of {id, name}. */
  dris: string;
  taskAssetData: ListedAsset[];
  /** Its readings are texts. */
  woAssetData: ListedAsset & { hours: string | null; mileage: string | null };
};

/** Conditions on the work order W alone. */
function workOrderConditions({ role, location, assignees }: WorkOrderFilters): Sql[] {
  const conditions: Sql[] = [];
  if (isChosen(role)) conditions.push(getFilterQueryBase(role, 'W.recommendedRoleID'));
  if (isChosen(location)) conditions.push(isAtPlaces(location, 'W.locationID'));
  if (isChosen(assignees)) {
    const isResponsible = getFilterQueryBase(assignees, 'directlyResponsibleIndividualIDs', false);
    conditions.push(sql`EXISTS (
      SELECT 1 FROM Tasks WHERE workOrderID = W.workOrderID AND deleted = 0 AND ${isResponsible})`);
  }
  return conditions;
}

/** Conditions on a work order W with one of its live tasks, TA, or with none. */
function taskConditions(filter: WorkOrderFilters): Sql[] {
  const { assets, assetGroups, region, tags } = filter;
  const ofWorkOrder = isChosen(assets) ? [sql`W.assetID IN (${inList(assets)})`] : [];
  const conditions = either([...ofWorkOrder, ...placesOfTask('TA', filter)]);

  if (isChosen(region)) {
    const inRegion = sql`SELECT assetID FROM Asset WHERE ${getFilterQueryBase(region, 'regionID')}`;
    conditions.push(
      ...either([
        getFilterQueryBase(region, 'W.regionID'),
        getFilterQueryBase(region, 'TA.regionID'),
        sql`TA.assetID IN (${inRegion})`,
      ]),
    );
  }
  if (isChosen(assetGroups)) {
    const grouped = sql`SELECT assetID FROM AssetGroupAsset WHERE ${getFilterQueryBase(assetGroups, 'assetGroupID')}`;
    conditions.push(sql`(TA.assetID IN (${grouped}) OR W.assetID IN (${grouped}))`);
  }
  conditions.push(...originOfTask('TA', filter));
  if (isChosen(tags)) {
    conditions.push(sql`TA.taskID IN (SELECT taskID FROM TaskTags WHERE ${isTagged(tags)})`);
  }
  return conditions;
}

/** Whose work orders are listed or counted. */
export interface WorkOrderOwners {
  boardID?: string | null;
  /** A job's work is listed however far off it is due. */
  jobID?: string | null;
  /** Of the board: what "due" means there. */
  frequencyID?: string | null;
}

/**
 * The work orders W of a board or of a job that aren't closed and pass the filters. Lists and counts both ask for them
 * here, so that a number says what its list holds.
 */
function passingWorkOrders({ boardID, jobID, frequencyID }: WorkOrderOwners, filter: WorkOrderFilters) {
  const owners: Sql[] = [];
  // Open work of a board that the office has deleted stands on every other one: nobody would find it.
  const others = filter.completed ? empty : sql`UNION SELECT boardID FROM Boards WHERE deleted = 1`;
  if (boardID) owners.push(sql`W.boardID IN (SELECT ${boardID} ${others})`);
  if (jobID) owners.push(sql`W.jobID = ${jobID}`);
  const due = filter.completed || jobID ? WHENEVER_DUE : getWODueAtQueryClauses(frequencyID, filter);
  const ofTasks = taskConditions(filter);
  const conditions = [
    ...(owners.length > 0 ? either(owners) : [sql`FALSE`]),
    isOpen,
    filter.completed
      ? isCompletedSince(filter.completedOnDate.start)
      : sql`${due.condition} AND ${isUnfinished}`,
    ...workOrderConditions(filter),
    ...(ofTasks.length > 0 ? [passesWithTask(ofTasks)] : []),
  ];
  return { due, ofTasks, rows: sql`WorkOrders W ${due.assetJoin} WHERE ${join(conditions, ' AND ')}` };
}

export const workOrderCountQuery = (owners: WorkOrderOwners, filter: WorkOrderFilters): Sql =>
  sql`SELECT COUNT(*) AS count FROM ${passingWorkOrders(owners, filter).rows}`;

/** Those of these work orders that are in the list, on whichever page. */
export const listedWorkOrdersQuery = (
  owners: WorkOrderOwners,
  filter: WorkOrderFilters,
  workOrderIDs: readonly string[],
): Sql =>
  sql`SELECT W.workOrderID FROM ${passingWorkOrders(owners, filter).rows} AND W.workOrderID IN (${inList(workOrderIDs)})`;

const asset = (alias: string) => [
  { key: 'id', column: `${alias}.assetID` },
  { key: 'name', column: `${alias}.description` },
  { key: 'unitID', column: `${alias}.unitID` },
];
const taskAsset = JSONQUERY(asset('taskAsset'));
const woAsset = JSONQUERY([
  ...asset('woAsset'),
  { key: 'hours', column: 'woAsset.hours' },
  { key: 'mileage', column: 'woAsset.mileage' },
]);
const taskTime = JSONQUERY([
  { key: 'id', column: 'TA.taskID' },
  { key: 'time', column: 'TA.estimatedTaskDurationMinutes', isString: false, default: 0 },
  { key: 'isCompleted', column: 'TA.completedOn' },
  { key: 'completedByEmployeeID', column: 'TA.completedByEmployeeID', default: 0 },
]);

/** One of its live tasks, or none where it has none, passes. */
const passesWithTask = (conditions: readonly Sql[]): Sql => sql`EXISTS (
  SELECT 1 FROM (SELECT 1) LEFT JOIN Tasks TA ON TA.workOrderID = W.workOrderID AND TA.deleted = 0
  WHERE ${join(conditions, ' AND ')})`;

/** The search text stands in the name or the number, or belongs to one of the `found` assets. */
function isFound(searchText: string, ofTasks: readonly Sql[]): Sql {
  const found = sql`(SELECT assetID FROM found)`;
  const byTask = sql`W.workOrderID IN (SELECT workOrderID FROM Tasks WHERE deleted = 0 AND assetID IN ${found})`;
  const passing =
    ofTasks.length > 0 ? sql`AND ${passesWithTask([...ofTasks, sql`TA.assetID IN ${found}`])}` : empty;
  return sql`${oneContains(WORK_ORDER_NAMES, searchText)} OR W.assetID IN ${found} OR (${byTask} ${passing})`;
}

/**
 * First the passing work orders are found, then the page is cut from them, and only its rows are joined with their
 * tasks and assets. `listCount` counts all that pass, whatever the search text; when none is listed, one row without a
 * `workOrderID` still tells it.
 */
export function workOrderListFilterQuery(
  boardID: string | null | undefined,
  jobID: string | null | undefined,
  frequencyID: string | null | undefined,
  filter: WorkOrderFilters,
  { searchText = '', limit = -1 }: ListPage = {},
): Sql {
  const { rows, ofTasks, due } = passingWorkOrders({ boardID, jobID, frequencyID }, filter);
  const isSearch = searchText.trim() !== '';
  const found = sql`found AS MATERIALIZED (
    SELECT assetID FROM Asset
    WHERE ${containsText('description', searchText)} OR ${containsText('unitID', searchText)}),`;
  const search = sql`JOIN WorkOrders W ON W.rowid = P.id WHERE ${isFound(searchText, ofTasks)}`;

  return sql`
    WITH ${isSearch ? found : empty} passing AS MATERIALIZED (
      SELECT W.rowid AS id, datetime(${filter.completed ? completedTime : sql`W.nextDue`}) AS time,
        W.sequenceNumber, W.name
      FROM ${rows}),
    listed AS (
      SELECT P.* FROM passing P ${isSearch ? search : empty} ORDER BY P.time, P.sequenceNumber, P.name LIMIT ${limit})
    SELECT W.*, (SELECT COUNT(*) FROM passing) AS listCount,
      COUNT(TA.taskID) AS totalTasks, COUNT(TA.completedOn) AS completedTasks,
      ${filter.completed ? completedTime : sql`NULL`} AS completed,
      ${due.dueAtData ? sql`${due.dueAtData} AS dueAtData,` : empty}
      ${jsonList(taskTime)} AS timeRemaining, ${jsonList(taskAsset)} AS taskAssetData,
      ${woAsset} AS woAssetData, ${peopleOfWorkOrder} AS dris
    FROM (SELECT 1)
    LEFT JOIN listed L
    LEFT JOIN WorkOrders W ON W.rowid = L.id
    LEFT JOIN Tasks TA ON ${join([sql`TA.workOrderID = W.workOrderID AND TA.deleted = 0`, ...ofTasks], ' AND ')}
    LEFT JOIN Asset taskAsset ON taskAsset.assetID = TA.assetID
    LEFT JOIN Asset woAsset ON woAsset.assetID = W.assetID
    GROUP BY L.id
    ORDER BY L.time, L.sequenceNumber, L.name`;
}

/** What the list shows and can be narrowed by. */
export const WORK_ORDER_LIST_TABLES = [
  'WorkOrders',
  'Boards',
  'Tasks',
  'Asset',
  'Employee',
  'AssetGroupAsset',
  'Components',
  'TaskTags',
] as const;
