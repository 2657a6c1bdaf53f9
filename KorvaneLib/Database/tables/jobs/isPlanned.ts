import dayjs from 'dayjs';

import { isSet } from '@/KorvaneLib/Database/conversions';
import { type AssignmentCollectionRow, WEEKDAYS } from './AssignmentCollectionsTable';
import type { AssignmentRow } from './AssignmentsTable';

/** Whether the office makes this line item of a planned line: one for each of its days, or a single one without a time. */
export function isPlanned({ start }: Pick<AssignmentRow, 'start'>, plan: AssignmentCollectionRow): boolean {
  const { startDate, endDate, includeInProductionSchedule, shouldCreateAssignments } = plan;
  if (!isSet(shouldCreateAssignments)) return false;
  if (!isSet(includeInProductionSchedule) || !startDate) return !start;
  if (!start) return false;
  const day = dayjs(start).startOf('day');
  const daysIn = day.diff(dayjs(startDate).startOf('day'), 'day');
  // The morning on which a night's work ends begins no other.
  const lastDay = dayjs(endDate ?? startDate).diff(startDate, 'day');
  return daysIn >= 0 && daysIn <= lastDay && isSet(plan[WEEKDAYS[(day.day() + 6) % 7]!]);
}
