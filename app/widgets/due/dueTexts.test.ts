/*
 * Pins the wording of due dates, meter readings and durations. Dates are checked on both sides of
 * local midnight under a fixed clock, and each meter reading both as an object and as JSON text.
 */
import { FrequencyIDs } from '@/app/constants/seededIDs';
import { translator } from '@/app/strings/translator';
import { generateDurationString } from './generateDurationString';
import { getDueOnTypeString } from './getDueOnTypeString';
import { secondsToHm, secondsToHms } from '@/app/kit/dates/secondsToHms';

// A test above switches to a fixed clock, which would otherwise stay in place for the tests after
// it.
afterEach(() => jest.useRealTimers());

// The tests run in Berlin, where a day begins before it does in UTC.
test.each([
  ['23:30 on the 5th', '2024-03-05T22:30:00Z', ['Yesterday', 'Today', 'Tomorrow', '2 days']],
  ['00:30 on the 6th', '2024-03-05T23:30:00Z', ['2 days ago', 'Yesterday', 'Today', 'Tomorrow']],
])('at %s local time, what falls due around midnight', (_, now, expected) => {
  jest.useFakeTimers({ now: new Date(now) });
  // The third date is 01:30 UTC on the 6th and so 02:30 in Berlin, which makes it due on the 6th
  // despite its written day.
  const due = ['2024-03-04', '2024-03-05T00:00:00', '2024-03-05T23:30:00-02:00', '2024-03-07T00:00:00Z'];
  expect(due.map((date) => generateDurationString(date, translator).duration)).toEqual(expected);
});

// The meter is taken from the due value: 1000 - 950 leaves 50 hrs, and 900 - 950 is 50 hrs ago. A
// due value of 0 counts for hours but means nothing due for miles.
test.each([
  ['hours', { hours: 950 }, 1000, '50 hrs'],
  ['hours', { hours: '950.1' }, 1000.3, '50.2 hrs'],
  ['hours', { hours: 950 }, '900', '50 hrs ago'],
  ['hours', { hours: 950 }, 0, '950 hrs ago'],
  ['hours', { hours: 0 }, 1000, 'No due hours'],
  ['hours', { hours: 950 }, null, 'No due hours'],
  ['miles', { mileage: 100 }, 112.5, '12.50 mi/km'],
  ['miles', { mileage: '100' }, 87.5, '12.5 mi/km ago'],
  ['miles', { mileage: 100 }, 100.001, 'Now'],
  ['miles', { mileage: 100 }, 0, 'No due miles/km'],
  ['other', { mileage: 100 }, 200, undefined],
] as const)('due by %s: the meter at %j, due at %j', (unit, meter, dueAt, expected) => {
  const frequency = { hours: FrequencyIDs.FrequencyHours, miles: FrequencyIDs.FrequencyMilesKm, other: 'x' };
  const text = (reading: object | string) =>
    getDueOnTypeString(frequency[unit], reading, null, dueAt, translator).duration;
  expect(text({ id: 'pump', ...meter })).toBe(expected);
  expect(text(JSON.stringify({ id: 'pump', ...meter }))).toBe(expected);
});

test('durations in hours, minutes and seconds', () => {
  expect([3661, '359999', 0, -5, NaN].map(secondsToHms)).toEqual([
    '01:01:01',
    '99:59:59',
    '00:00:00',
    '00:00:00',
    '00:00:00',
  ]);
  // Started minutes round up here: 5401 seconds are 90 minutes and 1 second, so 01:31.
  expect([secondsToHm(5400, true), secondsToHm(5401, true), secondsToHm(3599, true)]).toEqual([
    '01:30',
    '01:31',
    '01:00',
  ]);
  // With `false` the rest is dropped: 90 minutes and 59 seconds stay at 30 mins.
  expect(secondsToHm(5459, false, true)).toBe('01 hrs 30 mins');
});
