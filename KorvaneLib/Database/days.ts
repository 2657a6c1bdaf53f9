import dayjs, { type Dayjs } from 'dayjs';
import utc from 'dayjs/plugin/utc';

import { raw, type Sql } from '@/platform/database/sql';

dayjs.extend(utc);

// A stored time is a moment, and falls on a day of the person who looks at it. One at midnight in Greenwich, or without a
// time, is a day by itself, and stays it everywhere.

/** The day, at its beginning here; null for what is no time. */
export function dayOf(stored: string | null | undefined): Dayjs | null {
  const moment = dayjs.utc(stored || null);
  if (!moment.isValid()) return null;
  return moment.isSame(moment.startOf('day'))
    ? dayjs(moment.format('YYYY-MM-DD'))
    : dayjs(moment.toDate()).startOf('day');
}

/** The same of a column, as SQL. */
export const dayIn = (column: string): string =>
  `(CASE WHEN time(${column}) = '00:00:00' THEN date(${column}) ELSE date(${column}, 'localtime') END)`;

/** The last day of something that begins and ends at these times: what ends at midnight doesn't touch the next one. */
export const lastDayIn = (start: string, end: string): Sql =>
  raw(`date(max(IFNULL(datetime(${start}), ''), datetime(${end}, '-1 second')), 'localtime')`);
