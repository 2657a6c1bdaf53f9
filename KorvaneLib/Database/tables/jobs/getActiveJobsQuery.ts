import { EntityTypeID } from '@/app/constants/entityTypes';
import type { DispatchJobFilter } from '@/app/store/dispatchJobFilter';
import { getFilterQuery, JSONQUERY } from '@/KorvaneLib/Database/fragments';
import { empty, join, raw, sql, type Sql } from '@/platform/database/sql';
import type { JobRow } from './JobsTable';

/** Jobs of the device, or those that the server lent for a while. Both tables have the same columns. */
export type JobSource = 'Jobs' | 'JobsDispatch';

/** A job on the dispatch board. */
export type ActiveJob = JobRow & {
  /** The request to keep the job on this device, if there is one. */
  forcedObjectID: string | null;
  /** 1 while that request waits for its upload. */
  hasPost: number;
  /** JSON text of {clientID, name, addressID, email, phone}, "" for what is missing. */
  Client: string;
};

const client = JSONQUERY(
  ['clientID', 'name', 'addressID', 'email', 'phone'].map((key) => ({
    key,
    column: `C.${key}`,
    default: '',
  })),
);

/**
 * The jobs of a day, given as the time at which it starts: those that last until then, and those with a line item
 * on it, also outside of their own dates. Neither ordered nor limited.
 */
export function getActiveJobsQuery(
  source: JobSource,
  date: string,
  filters: Partial<DispatchJobFilter> | null | undefined,
): Sql {
  const { selectedStatuses, selectedClients, selectedAssignees, selectedAssets, hideComplete } =
    filters ?? {};
  const people = getFilterQuery(selectedAssignees, 'A.employeeID');
  const assets = getFilterQuery(selectedAssets, 'A.assetID');
  // A day may have 23 or 25 hours.
  const nextDay = sql`datetime(${date}, 'localtime', '+1 day', 'utc')`;
  const isOnDay = sql`datetime(A.start) < ${nextDay} AND datetime(IFNULL(A.end, A.start)) > datetime(${date})`;

  const conditions = [
    raw('J.cancelled = 0'),
    // The end as a bare text finds the few that aren't over by its index, whatever their zones.
    sql`(datetime(J.startDate) < ${nextDay}
        AND (datetime(J.runOverEndDate) > datetime(${date}) OR datetime(J.estimatedEndDate) > datetime(${date}))
      OR J.jobID IN (
        SELECT A.jobID FROM Assignments A
        WHERE A.end > date(${date}, '-1 day') AND A.cancelled IS NOT 1 AND ${isOnDay}
      ))`,
  ];
  if (people !== empty || assets !== empty || hideComplete) {
    // What has no time of its own, such as a fee, belongs to every day of its job.
    conditions.push(sql`EXISTS (
      SELECT 1 FROM Assignments A
      WHERE A.jobID = J.jobID AND A.cancelled IS NOT 1 ${hideComplete ? raw('AND A.completed IS NOT 1') : empty}
        AND (A.start IS NULL OR (${isOnDay}))
        ${people} ${assets}
    )`);
  }

  return sql`
    SELECT J.*, FO.forcedObjectID,
      FO.forcedObjectID IS NOT NULL AND FO.forcedObjectID IN (SELECT entityID FROM POST) AS hasPost,
      ${client} AS Client
    FROM ${raw(source)} J
    LEFT JOIN Client C ON C.clientID = J.clientID
    LEFT JOIN (
      SELECT objectID, MAX(forcedObjectID) AS forcedObjectID FROM ForcedObjects
      WHERE entityTypeID = ${String(EntityTypeID.JOBS)} AND deleted = 0
      GROUP BY objectID
    ) FO ON FO.objectID = J.jobID
    WHERE ${join(conditions, ' AND ')}
      ${getFilterQuery(selectedStatuses, 'J.jobStatusID')}
      ${getFilterQuery(selectedClients, 'J.clientID')}`;
}
