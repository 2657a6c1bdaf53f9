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

/** The span with an end that doesn't lie before its start. */
export const inOrder = (span: TimeSpan): TimeSpan =>
  span.end.isBefore(span.start) ? { ...span, end: endAfter(span.start) } : span;

/** By the calendar, whatever the clocks do in between. */
export const daysBetween = (from: Dayjs, to: Dayjs): number =>
  to.startOf('day').diff(from.startOf('day'), 'day');

/**
 * The span as a pick means it: see `inOrder`. An end time that lies half a day or more before the start is the next
 * morning's. Null for one less far back: whoever picks that has mixed up morning and afternoon.
 */
export function setDateOrTime(
  { start, end }: TimeSpan,
  field: SpanField,
  picked: Dayjs,
  adjustEndFromStart = true,
  latestEnd?: dayjs.ConfigType,
): TimeSpan | null {
  const { side, mode } = field;
  if (side === 'start') {
    if (mode === 'time') return { start: atTimeOf(start, picked), end };
    return { start: picked, end: adjustEndFromStart ? end.add(daysBetween(start, picked), 'day') : end };
  }
  if (mode === 'date') return { start, end: picked };
  const next = atTimeOf(end, picked, latestEnd);
  if (!next.isBefore(start)) return { start, end: next };
  return start.diff(next, 'day', true) < 0.5
    ? null
    : setDateOrTime({ start, end: next.add(1, 'day') }, field, picked);
}
