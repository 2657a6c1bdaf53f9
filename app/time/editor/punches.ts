import dayjs from 'dayjs';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { textsOf, translator } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import { MAX_TIMER_TIME_IN_SECONDS } from '@/KorvaneLib/Database/tables/time/TimersTable';

const messages = textsOf('utils.alerts.messages');

const mayCorrect = (): boolean => tables.Timers.timerConfigurationModalHelper.isEditable();

/** The phone's clock was fast at the start, and has been put right since. */
const beganWrong = ({ start }: EditedTimer): boolean => dayjs(start).diff(dayjs(), 'minute') > 0;

/** Nobody has a use for it. A start that lies ahead is another matter. */
export const isTooShort = ({ start }: EditedTimer): boolean =>
  Math.abs(dayjs().diff(start, 'minute', true)) < 1;

/** A running timer of an earlier day didn't end just now. Only the person knows its right times, and may say so. */
export const isForgotten = (timer: EditedTimer): boolean =>
  mayCorrect() && (dayjs(timer.start).isBefore(dayjs(), 'day') || beganWrong(timer));

export const runningSince = (timers: readonly EditedTimer[]): string =>
  messages('runningsince', {
    start: timers.map((timer) => tables.Timers.getDateFormatted(timer)).join('; '),
  });

/** What changes of a timer that begins now, while others run. */
export const clockedIn = (running: readonly EditedTimer[]): EditedTimer => ({
  start: serverTime(),
  stops: running.map(({ timerID }) => timerID!),
});

/** What changes of one that ends now, or as late as it can. Before a wrong start it isn't saved until that is corrected. */
export const clockedOut = (timer: EditedTimer): EditedTimer => ({
  end: mayCorrect() && beganWrong(timer) ? serverTime() : tables.Timers.getStopTime(timer.start!, new Date()),
});

export function tellWrongStart(timer: EditedTimer): void {
  if (!beganWrong(timer)) return;
  showAutoDismissAlert(
    translator('utils.alerts.title.wrongclock'),
    `${runningSince([timer])} ${messages('clockwasfast')}`,
  );
}

/** Nobody has worked until the clock stopped by itself. Whoever may correct such an end is asked for the right one. */
export function asksForEnd(timer: EditedTimer): boolean {
  const isCutOff = dayjs(timer.end).diff(timer.start, 'second') === MAX_TIMER_TIME_IN_SECONDS;
  if (!isCutOff || !mayCorrect()) return false;
  showAutoDismissAlert(
    translator('scenes.reliability.taskdetails.addtimercard.invalidtime'),
    `${runningSince([timer])} ${messages('enteritsend')}`,
  );
  return true;
}
