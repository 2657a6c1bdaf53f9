import { REJECTED, SUBMITTED, UNSUBMITTED } from '@/app/constants/timers';
import { tables } from '@/KorvaneLib/Database/registry';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import { sendRows } from '@/KorvaneLib/server/uploadLoop';
import type { WeekDay } from './readWeek';

/** A timer of a week that was submitted. It may overlap one of the week before or after. */
export type WeekTimer = EditedTimer & {
  conflict: boolean;
  /** Why the office hasn't taken it. */
  refusal?: string | null;
};

/** A rejected timer that can't go again is as little with the office as one that never went, or was refused. */
export const isStillToSubmit = ({ status, refusal }: WeekTimer): boolean =>
  status === UNSUBMITTED || status === REJECTED || Boolean(refusal);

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

/** Sends the week's timers, and gives them with what was refused, and whether the office has all others. */
export async function sendWeek(
  timers: readonly WeekTimer[],
): Promise<{ timers: WeekTimer[]; hasArrived: boolean }> {
  const unsent = await sendRows(timers.map(({ timerID }) => ({ tableName: 'Timers', id: timerID! })));
  return {
    timers: timers.map((timer) => ({ ...timer, refusal: unsent.get(timer.timerID!) })),
    hasArrived: ![...unsent.values()].includes(null),
  };
}
