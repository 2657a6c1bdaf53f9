import { REJECTED, SUBMITTED, UNSUBMITTED } from '@/app/constants/timers';
import { tables } from '@/KorvaneLib/Database/registry';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import type { WeekDay } from './readWeek';

/** A timer of a week that was submitted. It may overlap one of the week before or after. */
export type WeekTimer = EditedTimer & { conflict: boolean };

/** A rejected timer that can't go again is as little with the office as one that never went. */
export const isStillToSubmit = ({ status }: EditedTimer): boolean =>
  status === UNSUBMITTED || status === REJECTED;

/** Submits what can be submitted, and gives the week's timers as they are then. Events aren't among them. */
export async function submitWeeklyTimers(days: readonly WeekDay[]): Promise<WeekTimer[]> {
  const own = days.flatMap(({ timers }) => timers).filter(({ timer }) => timer.employeeID);
  const ready = own.filter(({ conflict }) => !conflict).map(({ timer }) => timer);
  const submitted = await tables.Timers.submitUnsubmittedTimers(ready);
  const ids = new Set(submitted.map(({ timerID }) => timerID));
  return own.map(({ timer, conflict }) => ({
    ...timer,
    conflict,
    status: ids.has(timer.timerID) ? SUBMITTED : timer.status,
  }));
}
