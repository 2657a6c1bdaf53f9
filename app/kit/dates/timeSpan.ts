import dayjs, { type Dayjs } from 'dayjs';

import { inOffsetOf, type PickerMode } from './pickedDateTime';

export interface TimeSpan {
  start: Dayjs;
  end: Dayjs;
}

/** One of the four fields of a span. */
export interface SpanField {
  side: keyof TimeSpan;
  mode: PickerMode;
}

export const atTimeOf = (day: Dayjs, time: Dayjs) => {
  const date = day.hour(time.hour()).minute(time.minute()).startOf('minute').toDate();
  return dayjs(inOffsetOf(time.toDate(), date));
};
const anHourFrom = (start: Dayjs): TimeSpan => ({ start, end: start.add(1, 'hour') });

/** The span after a pick, its other end moved out of the way. Null for an end time before the start on the same day. */
export function setDateOrTime(
  { start, end }: TimeSpan,
  { side, mode }: SpanField,
  picked: Dayjs,
  adjustEndFromStart = true,
): TimeSpan | null {
  if (side === 'start') {
    const next = mode === 'date' ? picked : atTimeOf(start, picked);
    const movesEnd = next.isAfter(end) || (mode === 'date' && adjustEndFromStart);
    return movesEnd ? anHourFrom(next) : { start: next, end };
  }
  const next = mode === 'date' ? picked : atTimeOf(end, picked);
  if (!next.isBefore(start)) return { start, end: next };
  if (mode === 'date') return anHourFrom(start);
  return start.isSame(end, 'day') ? null : { start: next.subtract(1, 'hour'), end: next };
}
