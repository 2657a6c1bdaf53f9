/*
 * Checks the span rules without rendering anything. Each row of the table sends one pick through
 * `setDateOrTime` and then `inOrder`, the same order in which `TimerDuration` uses them. The last
 * test covers the hour that comes twice, and needs a local time zone that goes from +02:00 back to
 * +01:00 that night.
 */
import dayjs from 'dayjs';

import { pickedDateTime } from './pickedDateTime';
import { inOrder, setDateOrTime } from './timeSpan';

const at = (time: string) => dayjs(`2024-05-${time}`);

/** The span goes from the 14th at 9 AM to `end`. */
test.each([
  ['a start date takes the end along', '15T07:00', 'start', 'date', '10T09:00', true, '10T09:00 11T07:00'],
  ['or leaves it, when asked to', '14T17:00', 'start', 'date', '13T09:00', false, '13T09:00 14T17:00'],
  ['unless it would pass it', '14T17:00', 'start', 'date', '16T09:00', false, '16T09:00 16T10:00'],
  ['an end date before the start', '14T17:00', 'end', 'date', '12T17:00', true, '14T09:00 14T10:00'],
  ['a start time leaves the end', '14T17:00', 'start', 'time', '14T10:30', true, '14T10:30 14T17:00'],
  ['a start time pushes the end', '14T17:00', 'start', 'time', '14T18:30', true, '14T18:30 14T19:30'],
  ['but not into the next day', '14T17:00', 'start', 'time', '14T23:30', true, '14T23:30 14T23:59'],
  ['an early end time is refused', '14T17:00', 'end', 'time', '14T08:00', true, null],
  ['but not on the next day', '15T07:00', 'end', 'time', '15T08:00', true, '14T09:00 15T08:00'],
  ['a time past a whole day', '15T07:00', 'end', 'time', '15T17:00', true, '14T09:00 14T17:00'],
  ['an end on an earlier day', '13T17:00', 'end', 'time', '13T17:30', true, '14T09:00 14T17:30'],
] as const)('%s', (_, end, side, mode, picked, adjusts, expected) => {
  // The latest end is a whole day after the start. An end at 17:00 on the 15th lies past it, so it
  // becomes 17:00 on the 14th.
  const meant = setDateOrTime(
    { start: at('14T09:00'), end: at(end) },
    { side, mode },
    at(picked),
    adjusts,
    at('15T09:00'),
  );
  // A refused pick is null and must skip `inOrder`, which reads the span's ends.
  const span = meant && inOrder(meant);
  expect(span && [span.start, span.end].map((time) => time.format('DDTHH:mm')).join(' ')).toBe(expected);
});

test.each(['+02:00', '+01:00'])('in the hour that comes twice, a time stays at %s', (offset) => {
  const [start, end] = [dayjs('2024-10-27T00:30:00+02:00'), dayjs(`2024-10-27T02:15:00${offset}`)];
  // The dialog knows the time of day alone.
  const answer = pickedDateTime(end.toDate(), new Date(2024, 9, 27, 2, 20), 'time');
  const span = setDateOrTime({ start, end }, { side: 'end', mode: 'time' }, dayjs(answer));
  // From 02:15 to 02:20. In the wrong offset it would be 65 or -55 minutes.
  expect(span?.end.diff(end, 'minute')).toBe(5);
});
