import { DueDateValue } from '@/app/constants/filterValues';
import type { SharedWorkOrderFilters } from '@/app/store/workOrderFilters';
import { sql, type Sql } from '@/platform/database/sql';

/**
 * The due date lies in the chosen window, by the day that it has in UTC. With overdue work shown, a custom window takes
 * every date.
 */
export function isDueInWindow(
  dueOn: Sql,
  { value, start, end }: SharedWorkOrderFilters['dueDate'],
  showOverDue: boolean | undefined,
): Sql {
  const day = sql`date(${dueOn})`;
  const last = value === DueDateValue.TODAY ? start : end;
  if (!showOverDue) return sql`${day} BETWEEN ${start} AND ${last}`;
  return value === DueDateValue.CUSTOM
    ? sql`(${day} >= ${start} OR ${day} <= ${end})`
    : sql`${day} <= ${last}`;
}
