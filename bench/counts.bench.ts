/*
 * Compares the app's counts for the home and two tabs with SQL written by hand for one user and
 * one board. `handWritten` builds the bare queries, and `ours` holds the app's way to each count
 * under the same key. For each key the two results must first be equal; then ten counts in a row
 * are timed on both sides. All of it reads the large company's database, which has to be open
 * before the user and the board are looked up.
 */
import dayjs from 'dayjs';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { HomeItemIDs } from '@/app/home/getHomeScreenData';
import { readHomeCount } from '@/app/home/readHomeCount';
import { countedFromToday } from '@/app/store/dateWindows';
import { store } from '@/app/store/store';
import type { CurrentUser } from '@/app/store/currentUser';
import { parseList } from '@/KorvaneLib/Database/conversions';
import { inList } from '@/KorvaneLib/Database/fragments';
import { tables } from '@/KorvaneLib/Database/registry';
import { JobType } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import { raw, sql, type Sql } from '@/platform/database/sql';
import { compare } from './compare';
import { closeLargeCompany, openLargeCompany } from './largeCompany';

const file = 'benchCounts.db';
afterAll(() => closeLargeCompany(file));

const { db } = tables.WorkOrders;
const read = <Row>(query: Sql) => db.getItemByQuery2<Row>('WorkOrders', query) as Promise<Row>;

const day = (days: number) => dayjs().add(days, 'day').format('YYYY-MM-DD');
const moment = (time: dayjs.Dayjs) => time.toISOString();

/** Each is written for this one question and this one filter. */
function handWritten({ employeeID, regionID, employeeRoles }: CurrentUser, boardID: string) {
  // A user without roles gets an empty list here.
  const roles = (parseList(employeeRoles) ?? []) as string[];
  const workOrders = (condition: Sql) => sql`SELECT COUNT(*) AS count FROM WorkOrders W
    WHERE boardID = ${boardID} AND deleted = 0 AND closed = 0 AND closedDate IS NULL AND ${condition}`;
  // The first condition is a loose bound on the bare column, which an index can serve; the second,
  // on `date(nextDue)`, decides. With an end on the 10th, a work order due on the 11th passes the
  // first and fails the second.
  const due = (end: string) => sql`nextDue < date(${end}, '+2 days') AND date(nextDue) <= ${end}`;
  // SQLite sorts NULL first, so a single open task makes the subquery NULL. It is also NULL when
  // there are no tasks, so a work order without tasks counts as unfinished.
  const unfinished = raw(`(SELECT completedOn FROM Tasks WHERE workOrderID = W.workOrderID AND deleted = 0
    ORDER BY completedOn LIMIT 1) IS NULL`);
  // The assignments of a job that are not cancelled. It holds no values, so it can be raw text,
  // but it needs the aliases `A` and `J` in the query around it.
  const left = raw('A.jobID = J.jobID AND A.cancelled = 0');
  // Jobs that ran over into the last month or later and start by the end of tomorrow. Their client
  // must exist, and the job must concern the user: by region, by crew, by an assignment or by a
  // timer on one. A job with no assignments left concerns everybody.
  const jobs = (condition: Sql) => sql`SELECT COUNT(*) AS count FROM Jobs J
    WHERE datetime(runOverEndDate) >= datetime(${moment(dayjs().subtract(1, 'month'))}) AND cancelled = 0
      AND datetime(startDate) <= datetime(${moment(dayjs().add(1, 'day').endOf('day'))})
      AND EXISTS (SELECT 1 FROM Client WHERE clientID = J.clientID)
      AND (regionID = ${regionID} OR assignedCrewIDs LIKE '%' || ${employeeID} || '%'
        OR NOT EXISTS (SELECT 1 FROM Assignments A WHERE ${left})
        OR EXISTS (SELECT 1 FROM Assignments A WHERE ${left} AND employeeID = ${employeeID})
        OR EXISTS (SELECT 1 FROM Assignments A JOIN TimerAssociations L ON L.entityID = A.assignmentID
          JOIN Timers T ON T.timerID = L.timerID
          WHERE ${left} AND L.entityTypeID = ${EntityTypeID.ASSIGNMENTS} AND L.deleted = 0
            AND T.employeeID = ${employeeID}))
      AND ${condition}`;
  // A job whose assignments are all cancelled counts as open, like one that never had any.
  const open = sql`(EXISTS (SELECT 1 FROM Assignments A WHERE ${left} AND completed = 0)
    OR NOT EXISTS (SELECT 1 FROM Assignments A WHERE ${left}))`;
  // Runs from the start of today to the end of tomorrow, so tomorrow's assignments count too.
  const today = [moment(dayjs().startOf('day')), moment(dayjs().add(1, 'day').endOf('day'))] as const;
  // For `completed`, the CASE takes the work order's own date when there are no tasks, and the
  // latest task date when all are done. With two of three tasks done neither branch matches, the
  // result is NULL and the work order is left out. The conditions from two days back merely narrow
  // the candidates before the local date decides.
  return {
    overdue: workOrders(sql`${due(day(-1))} AND ${unfinished}`),
    all: workOrders(sql`${due(day(0))} AND ${unfinished}`),
    mine: workOrders(sql`${due(day(0))} AND ${unfinished} AND EXISTS (
      SELECT 1 FROM Tasks WHERE workOrderID = W.workOrderID AND deleted = 0
        AND directlyResponsibleIndividualIDs LIKE '%' || ${employeeID} || '%')`),
    ofRole: workOrders(sql`${due(day(0))} AND ${unfinished}
      AND recommendedRoleID IN (${inList(roles)})`),
    completed: workOrders(sql`
      (completedOn > ${day(-2)} OR workOrderID IN (SELECT workOrderID FROM Tasks WHERE completedOn > ${day(-2)}))
      AND date((SELECT CASE COUNT(*) WHEN 0 THEN W.completedOn WHEN COUNT(completedOn) THEN MAX(completedOn) END
        FROM Tasks WHERE workOrderID = W.workOrderID AND deleted = 0), 'localtime') >= ${day(0)}`),
    [JobType.TODAYS_JOBS]: jobs(sql`jobID IN (SELECT jobID FROM Assignments
      WHERE employeeID = ${employeeID} AND completed = 0 AND cancelled = 0
        AND datetime(start) BETWEEN datetime(${today[0]}) AND datetime(${today[1]}))`),
    [JobType.OPEN_JOBS]: jobs(open),
    [JobType.COMPLETED_JOBS]: jobs(sql`EXISTS (SELECT 1 FROM Assignments A WHERE ${left} AND completed = 1)
      AND NOT EXISTS (SELECT 1 FROM Assignments A WHERE ${left} AND completed = 0)`),
  };
}

/** One count takes a few milliseconds, which a busy machine may double. */
const often = (work: () => Promise<unknown>) => async () => {
  // One after another, so the printed milliseconds are for ten counts.
  for (let time = 0; time < 10; time += 1) await work();
};

// The home's other cards take less than a tenth of a millisecond.
test('the counts of the home and of two tabs', async () => {
  await openLargeCompany(file);
  // The database's values override those in the store, so both sides ask for the same employee,
  // region and roles.
  const user = {
    ...store.getState().currentUser,
    ...(await read<object>(sql`SELECT U.userID, E.employeeID, E.regionID, E.employeeRoles
      FROM User U JOIN Employee E ON E.employeeID = U.employeeID WHERE U.email LIKE 'scale%'`)),
  };
  // Takes the board with the most work orders.
  const { boardID } = await read<{ boardID: string }>(
    sql`SELECT boardID FROM WorkOrders GROUP BY boardID ORDER BY COUNT(*) DESC`,
  );
  const bare = handWritten(user, boardID);
  const filters = countedFromToday(store.getState().workOrderFiltersReducer);
  // Shared by the three counts of open work orders, so that they use the same end date and
  // filters.
  const due = ['', filters.dueDate.end, null, filters] as const;
  const { WorkOrders, Jobs } = tables;
  const ofJobs = (type: JobType) => () => Jobs.getJobsByType(type, user.employeeID, user.regionID, '', true);
  const home = (id: keyof typeof HomeItemIDs) => () => readHomeCount(HomeItemIDs[id], user);
  const count = (reading: Promise<{ count: number } | null>) => reading.then((row) => row!.count);

  // The type demands an entry for each key of `bare`; a query added there without its counterpart
  // here doesn't compile.
  const ours: Record<keyof typeof bare, () => Promise<unknown>> = {
    overdue: home('UNFINISHED_WORK_ORDERS_ID'),
    all: () => count(WorkOrders.getWorkOrderCountByAllOpen(boardID, ...due)),
    mine: () => count(WorkOrders.getWorkOrderCountByEmployee(boardID, user.employeeID!, ...due)),
    ofRole: () =>
      count(
        WorkOrders.getWorkOrderCountByEmployeeRole(
          boardID,
          parseList(user.employeeRoles) as string[],
          ...due,
        ),
      ),
    completed: () => count(WorkOrders.getWorkOrderCountbyCompleted(boardID, day(0))),
    [JobType.TODAYS_JOBS]: ofJobs(JobType.TODAYS_JOBS),
    [JobType.OPEN_JOBS]: ofJobs(JobType.OPEN_JOBS),
    [JobType.COMPLETED_JOBS]: ofJobs(JobType.COMPLETED_JOBS),
  };
  for (const name of Object.keys(bare) as (keyof typeof bare)[]) {
    const readBare = () => count(read(bare[name]));
    // A faster query that counts something else would prove nothing, so the results are compared
    // before the times. The name stands on both sides to show in a failure which count differs.
    expect([name, await ours[name]()]).toEqual([name, await readBare()]);
    await compare(`Ten counts in the large company: ${name}`, {
      ours: often(ours[name]),
      bare: often(readBare),
      goal: 1.2,
      rounds: 31,
    });
  }
});
