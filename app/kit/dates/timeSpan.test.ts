import dayjs from 'dayjs';

import { setDateOrTime } from './timeSpan';

const at = (time: string) => dayjs(`2024-05-${time}`);

test.each([
  ['a start date takes the end along', '14T17:00', 'start', 'date', '13T09:00', true, '13T09:00 13T10:00'],
  ['or leaves it, when asked to', '14T17:00', 'start', 'date', '13T09:00', false, '13T09:00 14T17:00'],
  ['unless it would pass it', '14T17:00', 'start', 'date', '16T09:00', false, '16T09:00 16T10:00'],
  [
    'an end date before the start is corrected',
    '14T17:00',
    'end',
    'date',
    '12T17:00',
    true,
    '14T09:00 14T10:00',
  ],
  ['a start time leaves the end', '14T17:00', 'start', 'time', '14T10:30', true, '14T10:30 14T17:00'],
  ['a start time pushes the end', '14T17:00', 'start', 'time', '14T23:30', true, '14T23:30 15T00:30'],
  ['an early end time is refused', '14T17:00', 'end', 'time', '14T08:00', true, null],
  ['but not on the next day', '15T17:00', 'end', 'time', '15T08:00', true, '14T09:00 15T08:00'],
] as const)('%s', (_, end, side, mode, picked, adjusts, expected) => {
  const span = setDateOrTime({ start: at('14T09:00'), end: at(end) }, { side, mode }, at(picked), adjusts);
  expect(span && [span.start, span.end].map((time) => time.format('DDTHH:mm')).join(' ')).toBe(expected);
});
