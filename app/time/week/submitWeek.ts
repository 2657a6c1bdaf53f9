import { REJECTED, UNSUBMITTED } from '@/app/constants/timers';
import { tables } from '@/KorvaneLib/Database/registry';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import { sendRows } from '@/KorvaneLib/server/uploadLoop';
import type { WeekDay } from './readWeek';

/** A timer of a week that was submitted. */
export type WeekTimer = EditedTimer & {
  /** Why it stayed behind. */
  reason?: string | null;
  /** Why the office hasn't taken it. */
  refusal?: string | null;
};

/** A rejected timer that can't go again is as little with the office as one that never went, or was refused. */
export const isStillToSubmit = ({ status, refusal }: WeekTimer): boolean =>
  status === UNSUBMITTED || status === REJECTED || Boolean(refusal);

/** Submits what can be submitted, and gives the week's timers as they are then. Events aren't among them. */
export const submitWeeklyTimers = (days: readonly WeekDay[]): Promise<WeekTimer[]> =>
  tables.Timers.submitUnsubmittedTimers(
    days.flatMap(({ timers }) => timers.map(({ timer }) => timer)).filter(({ employeeID }) => employeeID),
  );

export interface SentWeek {
  timers: WeekTimer[];
  /** Whether the office has all that were submitted, but for those that it has refused. */
  hasArrived: boolean;
}

/** Sends the week's timers. */
export async function sendWeek(submitted: readonly WeekTimer[]): Promise<SentWeek> {
  const unsent = await sendRows(submitted.map(({ timerID }) => ({ tableName: 'Timers', id: timerID! })));
  const timers = submitted.map((timer) => ({ ...timer, refusal: unsent.get(timer.timerID!) }));
  return { timers, hasArrived: !timers.some((timer) => timer.refusal === null && !isStillToSubmit(timer)) };
}
