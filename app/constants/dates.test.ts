/*
 * Checks formatDate on one fixed moment in each listed format, then on input that holds no date.
 */
import { formatDate } from './dates';

test.each([
  ['slash', '03/05/2024'],
  ['dayDate', 'Tue, Mar 5'],
  ['date@time', 'Mar 5 @ 2:07 pm'],
  ['shortdateshorttime', 'Mar 5, 2:07 PM'],
  ['datetime', 'Mar 5, 2024 2:07 PM'],
  ['MDY', 'Mar 5, 2024'],
  ['longdatetime', 'Tuesday, March 5, 2024 2:07 PM'],
] as const)('%s', (format, text) => {
  // Without a zone the text means local time, as does the Date below, whose month 2 is March.
  expect(formatDate('2024-03-05T14:07:00', format)).toBe(text);
  expect(formatDate(new Date(2024, 2, 5, 14, 7).getTime(), format)).toBe(text);
});

test('a missing or unreadable date is not taken for today', () => {
  expect([null, undefined, '', 'soon'].map((date) => formatDate(date, 'slash'))).toEqual(['', '', '', '']);
});
