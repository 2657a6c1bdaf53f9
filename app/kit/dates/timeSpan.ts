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

/** A time on a day. One that lies past its latest moment means the day before. */
export function atTimeOf(day: Dayjs, time: Dayjs, latest?: dayjs.ConfigType): Dayjs {
  const date = day.hour(time.hour()).minute(time.minute()).startOf('minute').toDate();
  const moment = dayjs(inOffsetOf(time.toDate(), date));
  return latest && moment.isAfter(latest) ? atTimeOf(day.subtract(1, 'day'), time) : moment;
}

/** An end that nobody has picked: an hour later, and still on the same day. */
export function endAfter(start: Dayjs): Dayjs {
  const later = start.add(1, 'hour');
  return later.isSame(start, 'day') ? later : start.endOf('day');
}

/** The span after a pick, its other end moved out of the way. Null for an end time before the start on the same day. */
export function setDateOrTime(
  { start, end }: TimeSpan,
  { side, mode }: SpanField,
  picked: Dayjs,
  adjustEndFromStart = true,
  latestEnd?: dayjs.ConfigType,
): TimeSpan | null {
  if (side === 'start') {
    const next = mode === 'date' ? picked : atTimeOf(start, picked);
    const movesEnd = next.isAfter(end) || (mode === 'date' && adjustEndFromStart);
    return { start: next, end: movesEnd ? endAfter(next) : end };
  }
  const next = mode === 'date' ? picked : atTimeOf(end, picked, latestEnd);
  if (!next.isBefore(start)) return { start, end: next };
  if (mode === 'date') return { start, end: endAfter(start) };
  return start.isSame(end, 'day') ? null : { start: next.subtract(1, 'hour'), end: next };
}
