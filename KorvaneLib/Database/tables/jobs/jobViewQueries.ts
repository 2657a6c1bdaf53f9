import dayjs from 'dayjs';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { containsID, getSearchStringQuery, inList } from '@/KorvaneLib/Database/fragments';
import { empty, raw, sql, type Sql } from '@/platform/database/sql';
import { JOB_NAMES } from './jobNumber';
import type { JobRow } from './JobsTable';
import { oneContains } from '@/KorvaneLib/Database/containsText';

/** A job with its client's name and the number of its line items. */
export type JobView = JobRow & {
  clientName: string | null;
  allAssignmentCount: number;
  cancelledAssignmentCount: number;
  /** Neither completed nor cancelled. */
  unCompletedAssignmentCount: number;
  completedAssignmentCount: number;
};

/** Who looks, and what for. */
export interface JobListRequest {
  employeeID: string | null | undefined;
  regionID?: string | null;
  searchString?: string | null;
}

// Counted for each job that is shown: adding up all line items first would read the whole table.
const count = (condition: string) =>
  `(SELECT COUNT(*) FROM Assignments A WHERE A.jobID = J.jobID ${condition})`;

/** Jobs J whose client is known. */
const getJobsBaseQuery = raw(`
  SELECT J.*, C.name AS clientName,
    ${count('')} AS allAssignmentCount,
    ${count('AND A.cancelled = 1')} AS cancelledAssignmentCount,
    ${count('AND A.completed = 0 AND A.cancelled = 0')} AS unCompletedAssignmentCount,
    ${count('AND A.completed = 1 AND A.cancelled = 0')} AS completedAssignmentCount
  FROM Jobs J
  JOIN Client C ON C.clientID = J.clientID`);

export const getJobViewQuery = (jobID: string): Sql =>
  sql`${getJobsBaseQuery} WHERE J.jobID = ${jobID} COLLATE NOCASE`;

export const getJobViewsByIDsQuery = (jobIDs: readonly unknown[]): Sql =>
  sql`${getJobsBaseQuery} WHERE J.jobID IN (${inList(jobIDs)})`;

/** For something new on a job, so a cancelled one isn't among them. */
export const getJobViewsQuery = (searchString?: string | null): Sql => sql`
  ${getJobsBaseQuery}
  WHERE J.cancelled IS NOT 1 ${getSearchStringQuery(searchString, '', ['J.name', 'C.name'], 'AND')}
  ORDER BY J.name
  LIMIT ${LIST_MAX_LIMIT}`;

const liveItems = raw('FROM Assignments A WHERE A.jobID = J.jobID AND A.cancelled IS NOT 1');
const hasNoItems = sql`NOT EXISTS (SELECT 1 ${liveItems})`;

/**
 * The employee is in the crew of job J, or it has live line items that the employee has been given or has spent time on.
 * Asked of each job, since a person's timers go back for years.
 */
const concernsEmployee = (
  employeeID: string,
): Sql => sql`(${containsID('J.assignedCrewIDs', employeeID)} OR EXISTS (
  SELECT 1 ${liveItems} AND (A.employeeID = ${employeeID} OR EXISTS (
    SELECT 1 FROM TimerAssociations TA JOIN Timers T ON T.timerID = TA.timerID
    WHERE TA.entityID = A.assignmentID AND TA.entityTypeID = ${EntityTypeID.ASSIGNMENTS} AND TA.deleted = 0
      AND T.employeeID = ${employeeID}
  ))
))`;

/**
 * The jobs of about now that concern a person: those of the region, those without live line items, and those that
 * the person has been or will be working on. Conditions and an order over the view J may follow.
 */
function visibleJobs({ employeeID, regionID }: JobListRequest): Sql {
  const now = dayjs();
  const [from, to] = [now.subtract(1, 'month'), now.add(1, 'day').endOf('day')];
  return sql`
    SELECT J.* FROM (${getJobsBaseQuery}) J
    WHERE J.cancelled = 0
      AND datetime(J.runOverEndDate) >= datetime(${from.toISOString()})
      AND datetime(J.startDate) <= datetime(${to.toISOString()})
      AND (
        ${regionID ? sql`J.regionID = ${regionID} OR` : empty}
        ${hasNoItems}
        ${employeeID ? sql`OR ${concernsEmployee(employeeID)}` : empty}
      )`;
}

const search = ({ searchString }: JobListRequest): Sql =>
  getSearchStringQuery(searchString, '', [...JOB_NAMES, 'J.description'], 'AND');

/** For the lists below; without it they can be counted by their indexes alone. */
export const jobOrder = raw('ORDER BY datetime(J.runOverEndDate)');

/** The jobs on which the person has something to do today or tomorrow. */
export function getTodaysJobsQuery(request: JobListRequest): Sql {
  const today = dayjs().startOf('day');
  return sql`
    ${visibleJobs(request)}
    AND J.jobID IN (
      SELECT A.jobID FROM Assignments A
      WHERE A.employeeID = ${request.employeeID ?? null} AND A.completed = 0 AND A.cancelled = 0
        AND datetime(A.start) BETWEEN datetime(${today.toISOString()})
          AND datetime(${today.add(1, 'day').endOf('day').toISOString()})
    )
    ${search(request)}`;
}

/** Of a visible job J. */
export const isDone = '(J.unCompletedAssignmentCount = 0 AND J.completedAssignmentCount > 0)';
const isOpen = sql`J.unCompletedAssignmentCount > 0 OR ${hasNoItems}`;

/** Jobs with something left to do, and those with nothing to do at all. */
export const getOpenJobsQuery = (request: JobListRequest): Sql => sql`
  ${visibleJobs(request)} AND (${isOpen}) ${search(request)}`;

/** The open jobs, and those on which the person has worked lately: hours are often entered after the customer has signed. */
export const getJobsToWorkOnQuery = (request: JobListRequest): Sql => sql`
  ${visibleJobs(request)}
  AND (${isOpen} ${request.employeeID ? sql`OR ${concernsEmployee(request.employeeID)}` : empty})`;

/** The first open jobs whose name or number contains the text. */
export const getOpenJobsToPickQuery = (request: JobListRequest, text: string): Sql => sql`
  ${getOpenJobsQuery(request)}
  AND ${oneContains(JOB_NAMES, text)}
  ${jobOrder} LIMIT ${LIST_MAX_LIMIT}`;

export const getCompleteJobsQuery = (request: JobListRequest): Sql => sql`
  ${visibleJobs(request)} AND ${raw(isDone)} ${search(request)}`;
