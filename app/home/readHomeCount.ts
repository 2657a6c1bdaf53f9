/*
 * Finds the figure for one home card, chosen by its id. The schedule and the hours ask the timer
 * table for a span of local time, the work orders first need the maintenance board, and jobs and
 * forms ask their tables directly. The weekly hours come as three sums by status, the others as
 * one number.
 */
import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';

import { SERVER_TIME_FORMAT } from '@/app/constants/formats';
import { APPROVED, REJECTED, SUBMITTED } from '@/app/constants/timers';
import { overdueFilters } from '@/app/maintenance/workOrderCounts';
import type { CurrentUser } from '@/app/store/currentUser';
import { tables } from '@/KorvaneLib/Database/registry';
import { readMaintenanceBoard } from '@/KorvaneLib/server/maintenanceBoard';
import { HomeItemIDs, type HomeItemID } from './getHomeScreenData';

// Adds the utc() method that current() calls, so it has to run before the first count is read.
dayjs.extend(utc);

export interface WeeklyHours {
  submitted: number;
  approved: number;
  rejected: number;
}

/** The user's own day or week, as moments that the tables can compare. */
function current(unit: 'day' | 'week'): [from: string, to: string] {
  // The bounds are taken in local time and converted afterwards. Two hours ahead of UTC, a week
  // from Monday 3 June starts at 22:00 UTC on 2 June; converting first would cut at UTC midnight
  // instead.
  const moment = (time: dayjs.Dayjs) => time.utc().format(SERVER_TIME_FORMAT);
  return [moment(dayjs().startOf(unit)), moment(dayjs().endOf(unit))];
}

async function getTodayTimersCount(employeeID: string): Promise<number> {
  const row = await tables.Timers.getTodaysTimerData(employeeID, ...current('day'));
  return row?.count ?? 0;
}

async function getThisWeeksTimersCount(employeeID: string): Promise<WeeklyHours> {
  const timers = await tables.Timers.getWeeklyTimersData(employeeID, ...current('week'));
  // Timers of any other status, such as unsubmitted ones, pass none of the three filters and are
  // left out of the result.
  const hours = (status: number) =>
    Number(tables.Timers.calculateHours(timers.filter((timer) => timer.status === status)));
  return { submitted: hours(SUBMITTED), approved: hours(APPROVED), rejected: hours(REJECTED) };
}

/** On the board that the maintenance tab shows. */
async function getUnfinishedWOCount(): Promise<number> {
  const board = await readMaintenanceBoard();
  // Without a board there is nothing to count in, so the card shows 0.
  if (!board?.boardID) return 0;
  const filters = overdueFilters();
  const { end } = filters.dueDate;
  const row = await tables.WorkOrders.getWorkOrderCountByAllOpen(
    board.boardID,
    '',
    end,
    board.frequencyID,
    filters,
  );
  return row?.count ?? 0;
}

/** What a card counts. Nothing for a card that says nothing of this user. */
export async function readHomeCount(
  id: HomeItemID,
  { employeeID, regionID, userID }: CurrentUser,
): Promise<number | WeeklyHours> {
  switch (id) {
    case HomeItemIDs.TODAY_SCHEDULE_ID:
      return employeeID ? getTodayTimersCount(employeeID) : 0;
    case HomeItemIDs.WEEKLY_HOURS_ID:
      return getThisWeeksTimersCount(employeeID ?? '');
    case HomeItemIDs.UNFINISHED_JOBS_ID:
      return tables.Jobs.getJobsOpen(employeeID, regionID, '', true);
    case HomeItemIDs.UNFINISHED_WORK_ORDERS_ID:
      return getUnfinishedWOCount();
    case HomeItemIDs.UNFINISHED_FORMS_ID:
      return userID ? tables.FormSubmission.countDrafts(userID) : 0;
  }
}
