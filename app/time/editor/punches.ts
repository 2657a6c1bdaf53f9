import dayjs from 'dayjs';

import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';

/** A running timer of an earlier day didn't end just now. Only the person knows when it did. */
export const isForgotten = ({ start }: EditedTimer): boolean => dayjs(start).isBefore(dayjs(), 'day');

/** What changes of a timer that begins now, while others run. */
export const clockedIn = (running: readonly EditedTimer[]): EditedTimer => ({
  start: serverTime(),
  stops: running.map(({ timerID }) => timerID!),
});

/** What changes of one that ends now, or as late as it can. */
export const clockedOut = ({ start }: EditedTimer): EditedTimer => ({
  end: tables.Timers.getStopTime(start!, new Date()),
});
