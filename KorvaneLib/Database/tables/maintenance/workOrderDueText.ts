import dayjs from 'dayjs';

import { DATE_FORMAT } from '@/app/constants/formats';

const OFFSET = /(Z|[+-]\d\d:?\d\d)$/i;
const DAY = /^\d{4}-\d\d-\d\d/;
const MILLISECONDS_PER_DAY = 24 * 60 * 60 * 1000;

/**
 * The calendar day on which something falls due, as the lists' statements see it: of a time with an offset the day in
 * UTC, otherwise the day as it is written. Null when there is none.
 */
function dueDay(nextDue: string | null | undefined): string | null {
  const written = DAY.exec(nextDue ?? '')?.[0];
  if (!written || Number.isNaN(Date.parse(written))) return null;
  const time = OFFSET.test(nextDue!) ? Date.parse(nextDue!) : NaN;
  return Number.isNaN(time) ? written : new Date(time).toISOString().slice(0, written.length);
}

/** Whole days from today's local date to the due day; negative when overdue, null without a due day. */
export function daysUntilDue(nextDue: string | null | undefined): number | null {
  const day = dueDay(nextDue);
  if (!day) return null;
  return (Date.parse(day) - Date.parse(dayjs().format(DATE_FORMAT))) / MILLISECONDS_PER_DAY;
}

/** The short text under a work order in pickers. It is English in every language. */
export function generateWorkOrderDurationString(nextDue: string | null | undefined): string {
  const days = daysUntilDue(nextDue);
  if (days === null) return '';
  if (days === 0) return 'Due Today';
  return days > 0 ? `${days} days till due` : `${-days} days overdue`;
}
