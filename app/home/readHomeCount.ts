import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';

import { DATE_FORMAT, SERVER_TIME_FORMAT } from '@/app/constants/formats';
import { APPROVED, REJECTED, SUBMITTED } from '@/app/constants/timers';
import type { CurrentUser } from '@/app/store/currentUser';
import { tables } from '@/KorvaneLib/Database/registry';
import { readMaintenanceBoard } from '@/KorvaneLib/server/maintenanceBoard';
import { HomeItemIDs, type HomeItemID } from './getHomeScreenData';

dayjs.extend(utc);

export interface WeeklyHours {
  submitted: number;
  approved: number;
  rejected: number;
}

/** The user's own day or week, as moments that the tables can compare. */
function current(unit: 'day' | 'week'): [from: string, to: string] {
  const moment = (time: dayjs.Dayjs) => time.utc().format(SERVER_TIME_FORMAT);
  return [moment(dayjs().startOf(unit)), moment(dayjs().endOf(unit))];
}

async function getTodayTimersCount(employeeID: string): Promise<number> {
  const row = await tables.Timers.getTodaysTimerData(employeeID, ...current('day'));
  return row?.count ?? 0;
}

async function getThisWeeksTimersCount(employeeID: string): Promise<WeeklyHours> {
  const timers = await tables.Timers.getWeeklyTimersData(employeeID, ...current('week'));
  const hours = (status: number) =>
    Number(tables.Timers.calculateHours(timers.filter((timer) => timer.status === status)));
  return { submitted: hours(SUBMITTED), approved: hours(APPROVED), rejected: hours(REJECTED) };
}

/** Whatever was due by yesterday, on the board that the maintenance tab shows. */
async function getUnfinishedWOCount(): Promise<number> {
  const board = await readMaintenanceBoard();
  if (!board?.boardID) return 0;
  const yesterday = dayjs().subtract(1, 'day').format(DATE_FORMAT);
  const overdue = { value: '', filterValue: -1 };
  const row = await tables.WorkOrders.getWorkOrderCountByAllOpen(
    board.boardID,
    '',
    yesterday,
    board.frequencyID,
    {
      dueHrs: overdue,
      dueMilesKm: overdue,
      showMissingHrsDue: false,
      showOverDueHrs: true,
      showMissigMilesKmDue: false,
      showOverDueMiles: true,
    },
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
