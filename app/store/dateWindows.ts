import dayjs, { type ManipulateType } from 'dayjs';

import { CompletedDateValue, DueDateValue } from '@/app/constants/filterValues';
import { DATE_FORMAT } from '@/app/constants/formats';
import type { DateRangeChoice, SharedWorkOrderFilters } from './workOrderFilters';

type Span = readonly [count: number, unit: ManipulateType];

/** How far each choice reaches. A month keeps the day of the month, or ends with the month. */
const ahead: Readonly<Record<string, Span>> = {
  [DueDateValue.SEVEN_DAYS]: [7, 'day'],
  [DueDateValue.FOURTEEN_DAYS]: [14, 'day'],
  [DueDateValue.ONE_MONTH]: [1, 'month'],
  [DueDateValue.TWO_MONTHS]: [2, 'month'],
  [DueDateValue.THREE_MONTHS]: [3, 'month'],
  [DueDateValue.SIX_MONTHS]: [6, 'month'],
  [DueDateValue.YEAR]: [1, 'year'],
  // To begin with: the person sets the days.
  [DueDateValue.CUSTOM]: [1, 'day'],
};

const back: Readonly<Record<string, Span>> = {
  [CompletedDateValue.SEVEN_DAYS]: [7, 'day'],
  [CompletedDateValue.FOURTEEN_DAYS]: [14, 'day'],
  [CompletedDateValue.ONE_MONTH]: [1, 'month'],
  [CompletedDateValue.CUSTOM]: [1, 'day'],
};

const onlyToday: Span = [0, 'day'];

/** The days that a choice of `DueDateValue` stands for today. */
export function getDueDateFilter(value: string): DateRangeChoice {
  const today = dayjs();
  const end = today.add(...(ahead[value] ?? onlyToday));
  return { value, start: today.format(DATE_FORMAT), end: end.format(DATE_FORMAT) };
}

/** The days that a choice of `CompletedDateValue` stands for today. */
export function getCompletedDateFilter(value: string): DateRangeChoice {
  const today = dayjs();
  const start = today.subtract(...(back[value] ?? onlyToday));
  return { value, start: start.format(DATE_FORMAT), end: today.format(DATE_FORMAT) };
}

/**
 * The filters for a list that is read now. They may have been set on an earlier day, since phones keep apps alive for
 * days: "Today" is today all the same. Days that a person set stay.
 */
export function countedFromToday<Filters extends Pick<SharedWorkOrderFilters, 'dueDate' | 'completedOnDate'>>(
  filters: Filters,
): Filters {
  const { dueDate, completedOnDate } = filters;
  return {
    ...filters,
    dueDate: dueDate.value === DueDateValue.CUSTOM ? dueDate : getDueDateFilter(dueDate.value),
    completedOnDate:
      completedOnDate.value === CompletedDateValue.CUSTOM
        ? completedOnDate
        : getCompletedDateFilter(completedOnDate.value),
  };
}
