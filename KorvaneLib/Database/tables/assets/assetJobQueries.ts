/*
 * Builds two queries about assets on jobs: one for timers linked to both, one for planned line
 * items with their assets. Both use `ofSide` to fix one side by ID and search the other by text.
 * Only the timer query takes filters, which `passing` turns into conditions. These helpers return
 * bare fragments, so a query that uses them must name its tables A and J, and T for the timers.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import {
  getFilterQuery,
  getSearchStringQuery,
  reduceFilterToIds,
  type SelectedItems,
} from '@/KorvaneLib/Database/fragments';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import type { TimerRow } from '@/KorvaneLib/Database/tables/time/TimersTable';
import { empty, join, raw, type Sql, sql } from '@/platform/database/sql';

/** Whose bookings are asked for: an asset's, whose rows are jobs, or a job's, whose rows are assets. */
export type AssetOrJob = { assetID: string; jobID?: undefined } | { jobID: string; assetID?: undefined };

/** An asset's days on a job: a timer without a person that is linked to both. */
export interface AssetJobTimerView extends TimerRow {
  assetTimerAssociationID: string;
  jobTimerAssociationID: string;
  jobName: string | null;
  jobStartDate: string | null;
  jobRunOverEndDate: string | null;
  assetUnitID: string | null;
  assetDescription: string | null;
}

/** A planned line item with one of its assets. */
export interface JobAssetAssignmentCollectionView extends JobRow {
  /**
   * Repeats for every asset of the line item; only together with `assetID` does it identify a row.
   */
  assignmentCollectionID: string;
  assetID: string;
  assetUnitID: string | null;
  assetDescription: string | null;
  assignmentCollectionStartDate: string | null;
  assignmentCollectionEndDate: string | null;
}

/** What was picked, or switched on, by the name of its filter. */
export type AssetJobFilters = Readonly<Record<string, SelectedItems | boolean>>;

/**
 * Maps filter names to columns. A filter that is neither here nor handled by name in `passing` has
 * no effect.
 */
const filteredColumns = {
  assetStatus: 'A.assetStatusID',
  types: 'A.assetTypeID',
  classes: 'A.assetClassID',
  assetMake: 'A.assetMakeID',
  assetModel: 'A.assetModelID',
  regions: 'A.regionID',
  locations: 'A.locationID',
  clients: 'A.clientID',
  jobStatus: 'J.jobStatusID',
  jobClients: 'J.clientID',
};

/** On asset A and job J. */
function ofSide({ assetID, jobID }: AssetOrJob, searchText: string): Sql {
  // The search covers the side that the rows differ in: for a job the unit ID and description of
  // assets, for an asset the name and number of jobs.
  return assetID === undefined
    ? sql`J.jobID = ${jobID} ${getSearchStringQuery(searchText, 'A', ['unitID', 'description'], 'AND')}`
    : sql`A.assetID = ${assetID} ${getSearchStringQuery(searchText, 'J', ['name', 'jobNumber'], 'AND')}`;
}

function passing(filters: AssetJobFilters): Sql {
  // A switch stored under the name of a pick filter counts as nothing picked.
  const picked = (name: string) => {
    const items = filters[name];
    return typeof items === 'boolean' ? null : items;
  };
  // Groups are looked up in the membership table. EXISTS keeps an asset that is in two of the
  // picked groups from doubling its timers, as a join would.
  const groups = reduceFilterToIds(picked('assetGroups'));
  // Used twice below, once with a further AND, so it has to end inside its WHERE clause. With
  // `hideComplete`, a job with 3 of 3 line items completed is hidden, while one with 2 of 3, or
  // with none at all, stays. A null `completed` counts as not completed.
  const lineItems = raw('SELECT 1 FROM Assignments S WHERE S.jobID = J.jobID AND S.cancelled IS NOT 1');
  // Each part starts with AND or is empty, so the result can only follow a condition. For `today`
  // both ends are included, and a timer without an end does not match.
  return join(
    [
      ...Object.entries(filteredColumns).map(([name, column]) => getFilterQuery(picked(name), column)),
      groups
        ? sql`AND EXISTS (SELECT 1 FROM AssetGroupAsset G WHERE G.assetID = A.assetID AND G.assetGroupID IN (${groups}))`
        : empty,
      filters.today === true
        ? sql`AND DATETIME(${serverTime()}) BETWEEN DATETIME(T.start) AND DATETIME(T."end")`
        : empty,
      filters.hideComplete === true
        ? sql`AND (NOT EXISTS (${lineItems}) OR EXISTS (${lineItems} AND S.completed IS NOT 1))`
        : empty,
    ],
    ' ',
  );
}

/** By their first days. Of more than a list holds the latest: what was just booked would be missed, and booked again. */
export function getAssetJobTimersQuery(side: AssetOrJob, searchText: string, filters: AssetJobFilters): Sql {
  // The inner query sorts downwards so that its limit cuts off the oldest, and the outer one turns
  // the rest around. With a limit of 2 and starts on days 1, 2 and 3, it keeps 3 and 2 and returns
  // 2, 3. A null and an empty `employeeID` both mean no person.
  return sql`SELECT * FROM (
    SELECT T.*, TA.timerAssociationID AS assetTimerAssociationID, TJ.timerAssociationID AS jobTimerAssociationID,
      J.name AS jobName, J.startDate AS jobStartDate, J.runOverEndDate AS jobRunOverEndDate,
      A.unitID AS assetUnitID, A.description AS assetDescription
    FROM Timers T
    JOIN TimerAssociations TA ON TA.timerID = T.timerID AND TA.entityTypeID = ${EntityTypeID.assets} AND TA.deleted = 0
    JOIN Asset A ON A.assetID = TA.entityID
    JOIN TimerAssociations TJ ON TJ.timerID = T.timerID AND TJ.entityTypeID = ${EntityTypeID.JOBS} AND TJ.deleted = 0
    JOIN Jobs J ON J.jobID = TJ.entityID
    WHERE T.deleted = 0 AND IFNULL(T.employeeID, '') = '' AND ${ofSide(side, searchText)} ${passing(filters)}
    ORDER BY DATETIME(T.start) DESC, A.unitID DESC, A.description DESC
    LIMIT ${LIST_MAX_LIMIT}
  ) ORDER BY DATETIME(start), assetUnitID, assetDescription`;
}

export function getJobAssetAssignmentCollectionViewsQuery(side: AssetOrJob, searchText: string): Sql {
  // Grouping folds several assignments of one asset within a line item into a single row; two
  // assignments of the same asset give one row, not two. Nothing may therefore be selected from S,
  // whose values could differ within a group. A line item needs at least one scheduled,
  // uncancelled assignment with a live asset to appear.
  return sql`
    SELECT J.*, C.assignmentCollectionID, A.assetID, A.unitID AS assetUnitID, A.description AS assetDescription,
      C.startDate AS assignmentCollectionStartDate, C.endDate AS assignmentCollectionEndDate
    FROM Jobs J
    JOIN AssignmentCollections C ON C.jobID = J.jobID AND C.cancelled IS NOT 1
    JOIN Assignments S ON S.assignmentCollectionID = C.assignmentCollectionID AND S.cancelled IS NOT 1
      AND S.includeInProductionSchedule = 1
    JOIN Asset A ON A.assetID = S.assetID AND A.deleted = 0
    WHERE J.cancelled IS NOT 1 AND ${ofSide(side, searchText)}
    GROUP BY C.assignmentCollectionID, A.assetID
    ORDER BY DATETIME(C.startDate) DESC, DATETIME(C.endDate) DESC, J.name`;
}
