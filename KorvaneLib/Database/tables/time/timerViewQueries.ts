import { EntityTypeID } from '@/app/constants/entityTypes';
import { jsonList, JSONQUERY } from '@/KorvaneLib/Database/fragments';
import { sql, type Sql } from '@/platform/database/sql';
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
const start = sql`IFNULL(T.start, T.plannedStart)`;

/** Live timers T of people who are known. */
const selectTimers = (lists: Sql): Sql => sql`
  SELECT T.*, E.firstName AS employeeFirstName, E.lastName AS employeeLastName,
    TRIM(IFNULL(E.firstName, '') || ' ' || IFNULL(E.lastName, '')) AS employeeName, ${lists}
  FROM Timers T
  JOIN Employee E ON E.employeeID = T.employeeID
  WHERE T.deleted = 0`;

const timersWithTags = selectTimers(sql`NULLIF(${tagList}, '[]') AS timeEntryTimerTags`);
const timersWithLinks = selectTimers(
  sql`${tagList} AS timeEntryTimerTags, ${linkList} AS originalTimerAssociations`,
);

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
  ${timersWithLinks} AND T.employeeID = ${employeeID}
    AND date(${start}, 'localtime') BETWEEN date(${from}) AND date(${to})
  ORDER BY datetime(${start}, 'localtime')`;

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
  WHERE T.employeeID = ${employeeID} AND T.deleted = 0 AND (
    datetime(${start}) BETWEEN datetime(${from}) AND datetime(${to})
    OR datetime(IFNULL(T."end", T.plannedEnd)) BETWEEN datetime(${from}) AND datetime(${to})
  )`;

export const getWeeklyTimerListQuery = (employeeID: string, from: string, to: string): Sql => sql`
  SELECT T.* FROM Timers T
  WHERE T.employeeID = ${employeeID} AND T.deleted = 0
    AND datetime(${start}) > datetime(${from}) AND datetime(T."end") < datetime(${to})`;
