/*
 * Checks that the day worked out in code and the one worked out in SQL agree, for Berlin time.
 */
import { wholeMinute } from '@/app/constants/dates';
import { openDatabase } from '@/platform/database';
import { dayIn, dayOf, lastDayIn } from './days';

const read = async (expression: string) => {
  const database = await openDatabase('days.db');
  const [row] = await database.execute({ sql: `SELECT ${expression} AS day` });
  return row!.day;
};

test.each([
  ['2024-03-10', '2024-03-10'],
  ['2024-03-10T00:00:00Z', '2024-03-10'],
  ['2024-03-10T22:59:00Z', '2024-03-10'],
  ['2024-03-10T23:30:00Z', '2024-03-11'],
])('in Berlin, %s lies on %s', async (stored, day) => {
  expect(dayOf(stored)!.format('YYYY-MM-DD')).toBe(day);
  expect(await read(dayIn(`'${stored}'`))).toBe(day);
});

// In winter 23:00Z is midnight in Berlin. Less one second, that end falls on the 10th; where start
// and end coincide, the later start wins and gives the 11th.
test.each([
  ['2024-03-10T15:00:00Z', '2024-03-10T23:00:00Z', '2024-03-10'],
  ['2024-03-10T15:00:00Z', '2024-03-11T00:30:00Z', '2024-03-11'],
  ['2024-03-10T23:00:00Z', '2024-03-10T23:00:00Z', '2024-03-11'],
])('what goes from %s to %s ends on %s', async (start, end, day) => {
  expect(await read(lastDayIn(`'${start}'`, `'${end}'`).sql)).toBe(day);
});

// Both moments read 02:30 in Berlin, so going through local time could merge them.
test('in the hour that comes twice, a moment without its seconds stays in its own', () => {
  for (const hour of ['00', '01'])
    expect(wholeMinute(`2024-10-27T${hour}:30:45Z`).toISOString()).toBe(`2024-10-27T${hour}:30:00.000Z`);
});
