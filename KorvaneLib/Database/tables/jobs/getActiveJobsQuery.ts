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
  /** Only when completed jobs are hidden. */
  allAssignmentCount?: number;
  cancelledAssignmentCount?: number;
  unCompletedAssignmentCount?: number;
};

const client = JSONQUERY(
  ['clientID', 'name', 'addressID', 'email', 'phone'].map((key) => ({
    key,
    column: `C.${key}`,
    default: '',
  })),
);

/** The jobs of a day, given as the time at which it starts. Neither ordered nor limited. */
export function getActiveJobsQuery(
  source: JobSource,
  date: string,
  filters: Partial<DispatchJobFilter> | null | undefined,
): Sql {
  const { selectedStatuses, selectedClients, selectedAssignees, selectedAssets, hideComplete } =
    filters ?? {};
  const people = getFilterQuery(selectedAssignees, 'A.employeeID');
  const assets = getFilterQuery(selectedAssets, 'A.assetID');
  /** The line items that the filters speak of. */
  const lineItems = sql`FROM Assignments A WHERE A.jobID = J.jobID ${people} ${assets}`;
  const isOpen = raw('A.completed = 0 AND A.cancelled = 0');

  const conditions = [
    raw('J.cancelled = 0'),
    // A day may have 23 or 25 hours.
    sql`datetime(J.startDate) < datetime(${date}, 'localtime', '+1 day', 'utc')`,
    sql`(datetime(J.runOverEndDate) > datetime(${date}) OR datetime(J.estimatedEndDate) > datetime(${date}))`,
  ];
  if (people !== empty || assets !== empty || hideComplete) {
    conditions.push(sql`EXISTS (SELECT 1 ${lineItems})`);
  }
  if (hideComplete) {
    conditions.push(sql`(
      EXISTS (SELECT 1 ${lineItems} AND ${isOpen})
      OR NOT EXISTS (SELECT 1 ${lineItems} AND A.cancelled IS NOT 1)
    )`);
  }
  const counts = sql`
    (SELECT COUNT(*) ${lineItems}) AS allAssignmentCount,
    (SELECT COUNT(*) ${lineItems} AND A.cancelled = 1) AS cancelledAssignmentCount,
    (SELECT COUNT(*) ${lineItems} AND ${isOpen}) AS unCompletedAssignmentCount,`;

  return sql`
    SELECT J.*, FO.forcedObjectID, ${hideComplete ? counts : empty}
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
