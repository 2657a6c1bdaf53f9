import { lastDayIn } from '@/KorvaneLib/Database/days';
import { EntityTypeID } from '@/app/constants/entityTypes';
import { jsonList, JSONQUERY, nameOf } from '@/KorvaneLib/Database/fragments';
import { raw, sql, type Sql } from '@/platform/database/sql';
import type { TimerAssociationRow } from './TimerAssociationsTable';
import type { TimerRow } from './TimersTable';

export interface TimerTagEntry {
  timerTagID: string;
  /** The same id, for pickers. */
  id: string;
  name: string | null;
}

/** A timer with whose it is and its tags; null when it has none. */
export type TimerView = TimerRow & {
  employeeFirstName: string | null;
  employeeLastName: string | null;
  employeeName: string;
  timeEntryTimerTags: TimerTagEntry[] | null;
};

/** The same with its links, twice: editors change the second list, and saving compares the two. */
export type TimerAssociationView = TimerView & {
  timeEntryTimerTags: TimerTagEntry[];
  originalTimerAssociations: TimerAssociationRow[];
  newTimerAssociations: TimerAssociationRow[];
};

const tagList = sql`(
  SELECT ${jsonList(
    JSONQUERY([
      { key: 'timerTagID', column: 'TT.timerTagID' },
      { key: 'id', column: 'TT.timerTagID' },
      { key: 'name', column: 'TT.name' },
    ]),
  )}
  FROM TimeEntryTimerTags TETT JOIN TimerTags TT ON TT.timerTagID = TETT.timerTagID
  WHERE TETT.timeEntryID = T.timerID AND TETT.deleted = 0
)`;

const linkList = sql`(
  SELECT ${jsonList(
    JSONQUERY([
      { key: 'timerAssociationID', column: 'TA.timerAssociationID' },
      { key: 'timerID', column: 'TA.timerID' },
      { key: 'entityTypeID', column: 'TA.entityTypeID', isString: false },
      { key: 'entityID', column: 'TA.entityID' },
      { key: 'createdOn', column: 'TA.createdOn' },
      { key: 'createdByID', column: 'TA.createdByID' },
      { key: 'updatedOn', column: 'TA.updatedOn' },
      { key: 'updatedByID', column: 'TA.updatedByID' },
      { key: 'deleted', column: 'TA.deleted', isString: false },
      { key: 'patchID', column: 'TA.patchID' },
      { key: 'modDate', column: 'TA.modDate' },
      { key: 'customFieldID', column: 'TA.customFieldID' },
    ]),
  )}
  FROM TimerAssociations TA
  WHERE TA.timerID = T.timerID AND TA.deleted = 0
)`;

/** When a timer began or is to begin. */
const START = 'IFNULL(T.start, T.plannedStart)';
const END = 'IFNULL(T."end", T.plannedEnd)';
const start = raw(START);
const lastDay = lastDayIn(START, END);

/** Times are stored with their offsets: as texts they compare only to within a day. */
const nearTo = (from: string, to: string): Sql =>
  sql`BETWEEN date(${from}, '-2 days') AND date(${to}, '+3 days')`;

const beginNear = (employeeID: string, near: Sql): Sql => sql`
  SELECT rowid FROM Timers WHERE employeeID = ${employeeID} AND start ${near}
  UNION ALL
  SELECT rowid FROM Timers WHERE employeeID = ${employeeID} AND start IS NULL AND plannedStart ${near}`;

/** Narrows timers T by an index to those of the employee that begin near a range, so that years of history cost nothing. */
const beginningNear = (employeeID: string, from: string, to: string): Sql =>
  sql`T.rowid IN (${beginNear(employeeID, nearTo(from, to))})`;

/** The same with those that end near it, or haven't ended. */
function beginningOrEndingNear(employeeID: string, from: string, to: string): Sql {
  const near = nearTo(from, to);
  return sql`T.rowid IN (
    ${beginNear(employeeID, near)}
    UNION ALL
    SELECT rowid FROM Timers WHERE employeeID = ${employeeID} AND "end" ${near}
    UNION ALL
    SELECT rowid FROM Timers WHERE employeeID = ${employeeID} AND "end" IS NULL
  )`;
}

const employeeNames = sql`E.firstName AS employeeFirstName, E.lastName AS employeeLastName,
  ${raw(nameOf('E'))} AS employeeName`;
const tagsAndLinks = sql`${tagList} AS timeEntryTimerTags, ${linkList} AS originalTimerAssociations`;

/** Live timers T of people who are known. */
const selectTimers = (lists: Sql): Sql => sql`
  SELECT T.*, ${employeeNames}, ${lists}
  FROM Timers T
  JOIN Employee E ON E.employeeID = T.employeeID
  WHERE T.deleted = 0`;

const timersWithTags = selectTimers(sql`NULLIF(${tagList}, '[]') AS timeEntryTimerTags`);
const timersWithLinks = selectTimers(tagsAndLinks);

const linkedTo = (entityTypeID: number, entityID: string): Sql => sql`AND T.timerID IN (
  SELECT timerID FROM TimerAssociations
  WHERE entityID = ${entityID} AND entityTypeID = ${entityTypeID} AND deleted = 0
)`;
const newestFirst = sql`ORDER BY datetime(${start}) DESC`;

export const getTimerEmployeeViewQuery = (entityTypeID: number, entityID: string): Sql =>
  sql`${timersWithTags} ${linkedTo(entityTypeID, entityID)} ${newestFirst}`;

export const getTimerEmployeeAssociationViewQueryByEntityType = (
  entityTypeID: number,
  entityID: string,
): Sql => sql`${timersWithLinks} ${linkedTo(entityTypeID, entityID)} ${newestFirst}`;

/** By local days; the two bounds are read as days in UTC. */
export const getTimerEmployeeAssociationViewQueryByEmployeeDates = (
  employeeID: string,
  from: string,
  to: string,
): Sql => sql`
  ${timersWithLinks} AND ${beginningNear(employeeID, from, to)}
    AND date(${start}, 'localtime') BETWEEN date(${from}) AND date(${to})
  ORDER BY datetime(${start}, 'localtime')`;

/**
 * The planned timers that the employee is linked to, once for each local `day`; less the days that anybody has worked.
 * Without the plus, SQLite indexes all timers by `deleted` for each read.
 */
export const getEventTimerQueryByEmployee = (employeeID: string, from: string, to: string): Sql => sql`
  WITH RECURSIVE Days (day) AS (
    SELECT date(${from}) UNION SELECT date(day, '+1 day') FROM Days WHERE day < date(${to})
  )
  SELECT T.*, Days.day, ${employeeNames}, ${tagsAndLinks}
  FROM Timers T
  JOIN Employee E ON E.employeeID = ${employeeID}
  CROSS JOIN Days
  WHERE +T.deleted = 0 ${linkedTo(EntityTypeID.EMPLOYEES, employeeID)}
    AND ${lastDay} >= date(${from})
    AND Days.day BETWEEN date(${start}, 'localtime') AND ${lastDay}
    AND NOT EXISTS (
      SELECT 1 FROM TimerAssociations Link JOIN Timers Worked ON Worked.timerID = Link.timerID
      WHERE Link.entityID = T.timerID AND Link.entityTypeID = ${EntityTypeID.TIMER} AND Link.deleted = 0
        AND Worked.deleted = 0 AND date(Worked.start, 'localtime') = Days.day
    )
  ORDER BY Days.day, datetime(${start})`;

/** A timer that was spent on several line items of the ticket is listed once. */
export const getTimerEmployeeAssociationViewQueryByServiceTicket = (serviceTicketID: string): Sql => sql`
  ${timersWithLinks} AND T.timerID IN (
    SELECT TA.timerID FROM Assignments A
    JOIN TimerAssociations TA ON TA.entityID = A.assignmentID
      AND TA.entityTypeID = ${EntityTypeID.ASSIGNMENTS} AND TA.deleted = 0
    WHERE A.serviceTicketID = ${serviceTicketID}
  ) ${newestFirst}`;

export const getRunningTimersQuery = (employeeID: string): Sql => sql`
  SELECT * FROM Timers
  WHERE employeeID = ${employeeID} AND deleted = 0 AND start IS NOT NULL AND "end" IS NULL`;

/** How often somebody's time in a window was or is to be spent on a line item; one timer may count for several. */
export const getTodayTimerList = (employeeID: string, from: string, to: string): Sql => sql`
  SELECT COUNT(*) AS count
  FROM Timers T
  JOIN TimerAssociations TA ON TA.timerID = T.timerID AND TA.deleted = 0
    AND TA.entityTypeID = ${EntityTypeID.ASSIGNMENTS}
  WHERE ${beginningOrEndingNear(employeeID, from, to)} AND T.deleted = 0 AND (
    datetime(${start}) BETWEEN datetime(${from}) AND datetime(${to})
    OR (datetime(${raw(END)}) > datetime(${from}) AND datetime(${raw(END)}) <= datetime(${to}))
  )`;

/** Those that begin in a window, as the calendar lists them: a shift over its end counts whole. */
export const getWeeklyTimerListQuery = (employeeID: string, from: string, to: string): Sql => sql`
  SELECT T.* FROM Timers T
  WHERE ${beginningNear(employeeID, from, to)} AND T.deleted = 0
    AND datetime(${start}) BETWEEN datetime(${from}) AND datetime(${to})`;
