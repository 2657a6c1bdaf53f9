import { REJECTED, SUBMITTED, UNSUBMITTED } from '@/app/constants/timers';
import { tables } from '@/KorvaneLib/Database/registry';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import { ownTimers, type WeekDay } from './readWeek';

/** A rejected timer that can't go again is as little with the office as one that never went. */
export const isStillToSubmit = ({ status }: EditedTimer): boolean =>
  status === UNSUBMITTED || status === REJECTED;

/** Submits what can be submitted, and gives the week's timers as they are then. */
export async function submitWeeklyTimers(days: readonly WeekDay[]): Promise<EditedTimer[]> {
  const timers = ownTimers(days);
  const submitted = await tables.Timers.submitUnsubmittedTimers(timers);
  const ids = new Set(submitted.map(({ timerID }) => timerID));
  return timers.map((timer) => (ids.has(timer.timerID) ? { ...timer, status: SUBMITTED } : timer));
}
