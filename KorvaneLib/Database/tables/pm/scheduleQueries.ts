/*
 * Builds the queries for planning tasks on routes, and runs none of them: the functions return Sql
 * for the caller to execute. One lists the assets of a route. The others deal with tasks on no
 * route: their frequencies are counted, a chosen unit and amount leads to the assets and task ids
 * behind it, and such ids can be checked again later. The shared fragments name the aliases C, CT
 * and B, so a query that embeds them must use the same ones.
 */
import { FrequencyIDs } from '@/app/constants/seededIDs';
import { inList } from '@/KorvaneLib/Database/fragments';
import { sql, type Sql } from '@/platform/database/sql';
import type { AssetLabel } from './AssetGroupsTable';

// These count the tasks that `getComponentTaskViewBase` would list, without reading them.

export const isListedComponent = sql`
  C.deleted = 0 AND C.applicationTypeID IN (SELECT applicationTypeID FROM ApplicationTypes)`;

/**
 * A deleted link does not count, so a task taken off its last route is unscheduled again.
 */
const isOnNoRoute = sql`NOT EXISTS (
  SELECT 1 FROM ComponentTaskRoutes CTR WHERE CTR.componentTaskID = CT.componentTaskID AND CTR.deleted = 0)`;

export interface AssetOnRoute extends AssetLabel {
  assetGroupID: string | null;
  assetGroupDescription: string | null;
  /**
   * Counts the asset's tasks on the whole route and is repeated in the row of each group, so
   * adding up the rows would count an asset in two groups twice.
   */
  taskCount: number;
}

/** One row for each asset with tasks on the route and each group that it is in. Assets without a group come last. */
export function getAssetsOnRouteQuery(routeID: string): Sql {
  // Tasks are summed per asset before the groups are joined, so that group rows cannot multiply
  // them: components with 2 and 1 tasks give 3, and two groups give two rows of 3. IS NULL yields
  // 0 or 1, which puts assets without a group last.
  return sql`
    SELECT DISTINCT A.assetID, A.unitID, A.description, A.assetImageID, counted.taskCount,
      AG.assetGroupID, AG.description AS assetGroupDescription
    FROM (
      SELECT C.assetID, SUM(ofComponent.taskCount) AS taskCount
      FROM (
        SELECT CT.componentID, COUNT(*) AS taskCount FROM ComponentTaskRoutes CTR
        JOIN ComponentTasks CT ON CT.componentTaskID = CTR.componentTaskID AND CT.deleted = 0
        WHERE CTR.routeID = ${routeID} AND CTR.deleted = 0
        GROUP BY CT.componentID
      ) ofComponent
      JOIN Components C ON C.componentID = ofComponent.componentID AND ${isListedComponent}
      GROUP BY C.assetID
    ) counted
    JOIN Asset A ON A.assetID = counted.assetID AND A.deleted = 0
    LEFT JOIN AssetGroupAsset AGA ON AGA.assetID = A.assetID
    LEFT JOIN AssetGroups AG ON AG.assetGroupID = AGA.assetGroupID
    ORDER BY AG.assetGroupID IS NULL, AG.description COLLATE NOCASE, AG.assetGroupID,
      A.unitID COLLATE NOCASE, A.description COLLATE NOCASE`;
}

/** How often a task falls due, by the interval that its board counts; by days where the task has none of these. */
export interface TaskFrequency {
  unit: 'days' | 'miles' | 'hours';
  /**
   * With days this is 0 where the task has no interval at all.
   */
  amount: number;
}

/**
 * Without a live board B.frequencyID is null, so neither this nor the test for hours holds and the
 * task falls back to days.
 */
const inMiles = sql`B.frequencyID = ${FrequencyIDs.FrequencyMilesKm} AND CT.frequencyMileage > 0`;
const inHours = sql`B.frequencyID = ${FrequencyIDs.FrequencyHours} AND CT.frequencyHours > 0`;

/**
 * Both CASE expressions must test in the same order, or unit and amount would not belong together.
 * On a board in miles, 5000 miles and 30 days give miles and 5000; with 0 miles they give days and
 * 30.
 */
const unscheduledTasks = (assetGroupID: string) => sql`
  SELECT CT.componentTaskID, CT.frequencyDays, C.assetID,
    CASE WHEN ${inMiles} THEN 'miles' WHEN ${inHours} THEN 'hours' ELSE 'days' END AS unit,
    CASE WHEN ${inMiles} THEN CT.frequencyMileage WHEN ${inHours} THEN CT.frequencyHours
      ELSE IFNULL(CT.frequencyDays, 0) END AS amount
  FROM Components C
  JOIN ComponentTasks CT ON CT.componentID = C.componentID AND CT.deleted = 0
  LEFT JOIN Boards B ON B.boardID = CT.boardID AND B.deleted = 0
  WHERE C.assetID IN (
      SELECT A.assetID FROM AssetGroupAsset AGA JOIN Asset A ON A.assetID = AGA.assetID AND A.deleted = 0
      WHERE AGA.assetGroupID = ${assetGroupID})
    AND ${isListedComponent} AND ${isOnNoRoute}`;

export interface UnscheduledFrequency extends TaskFrequency {
  count: number;
}

/** The frequencies of the group's tasks that are on no route, those with the fewest days first. */
export function getUnscheduledFrequenciesQuery(assetGroupID: string): Sql {
  // A frequency is placed by the fewest days among its tasks, where missing days count as -1 and
  // so come before 0. Tasks with null and with 0 days share the row of 0 days.
  return sql`
    SELECT unit, amount, COUNT(*) AS count FROM (${unscheduledTasks(assetGroupID)})
    GROUP BY unit, amount
    ORDER BY MIN(IFNULL(frequencyDays, -1)), unit, amount`;
}

export interface AssetWithTasks extends AssetLabel {
  /** JSON text of a list. */
  componentTaskIDs: string;
}

export function getAssetsWithUnscheduledFrequencyQuery(
  assetGroupID: string,
  { unit, amount }: TaskFrequency,
): Sql {
  // Reads the same unscheduledTasks as the counts do, so a unit and amount from there finds the
  // same tasks. Deleted assets are already gone by then, and an asset appears only with at least
  // one task id.
  return sql`
    SELECT A.assetID, A.unitID, A.description, A.assetImageID, found.componentTaskIDs
    FROM (
      SELECT assetID, json_group_array(componentTaskID) AS componentTaskIDs FROM (${unscheduledTasks(assetGroupID)})
      WHERE unit = ${unit} AND amount = ${amount}
      GROUP BY assetID
    ) found
    JOIN Asset A ON A.assetID = found.assetID
    ORDER BY A.unitID COLLATE NOCASE, A.description COLLATE NOCASE`;
}

export function getStillUnscheduledQuery(componentTaskIDs: readonly string[]): Sql {
  // Returns the ids that still qualify, so a task that was deleted or put on a route in the
  // meantime drops out.
  return sql`
    SELECT CT.componentTaskID FROM ComponentTasks CT
    WHERE CT.componentTaskID IN (${inList(componentTaskIDs)}) AND CT.deleted = 0 AND ${isOnNoRoute}`;
}
