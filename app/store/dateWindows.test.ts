/*
 * Checks the date windows against a faked clock, which makes the expected days fixed ones. The
 * tables cover ends of months, a leap year and the turn of the year; the last test moves the clock
 * between choosing a filter and reading it.
 */
import { CompletedDateValue, DueDateValue } from '@/app/constants/filterValues';
import { countedFromToday, getCompletedDateFilter, getDueDateFilter } from './dateWindows';

/**
 * Without a zone the time is local. So late in the day, a window counted in UTC would start a day
 * too late anywhere west of Greenwich.
 */
const on = (day: string) => jest.useFakeTimers({ now: new Date(`${day}T23:30:00`) });
afterEach(() => jest.useRealTimers());

test.each([
  ['2027-01-31', DueDateValue.ONE_MONTH, '2027-02-28'],
  ['2028-01-31', DueDateValue.ONE_MONTH, '2028-02-29'],
  ['2027-12-30', DueDateValue.SEVEN_DAYS, '2028-01-06'],
  ['2027-03-27', DueDateValue.CUSTOM, '2027-03-28'],
])('on %s, the window of %s ends on %s', (today, value, end) => {
  on(today);
  expect(getDueDateFilter(value)).toEqual({ value, start: today, end });
});

test.each([
  ['2027-03-31', CompletedDateValue.ONE_MONTH, '2027-02-28'],
  ['2027-01-03', CompletedDateValue.FOURTEEN_DAYS, '2026-12-20'],
])('on %s, the completed window of %s starts on %s', (today, value, start) => {
  on(today);
  expect(getCompletedDateFilter(value)).toEqual({ value, start, end: today });
});

test('a list that is read on a later day counts from that day; chosen days stay', () => {
  on('2027-05-09');
  const dueDate = getDueDateFilter(DueDateValue.TODAY);
  const completedOnDate = getCompletedDateFilter(CompletedDateValue.CUSTOM);
  on('2027-05-10');
  expect(countedFromToday({ dueDate, completedOnDate })).toEqual({
    dueDate: { value: DueDateValue.TODAY, start: '2027-05-10', end: '2027-05-10' },
    completedOnDate,
  });
});
