import { DueDateValue } from '@/app/constants/filterValues';
import type { SharedWorkOrderFilters } from '@/app/store/workOrderFilters';
import { sql, type Sql } from '@/platform/database/sql';

/** The due date lies in the chosen window, by the day that it has in UTC. With overdue work shown, it has no start. */
export function isDueInWindow(
  dueOn: Sql,
  { value, start, end }: SharedWorkOrderFilters['dueDate'],
  showOverDue: boolean | undefined,
): Sql {
  const day = sql`date(${dueOn})`;
  const last = value === DueDateValue.TODAY ? start : end;
  return showOverDue ? sql`${day} <= ${last}` : sql`${day} BETWEEN ${start} AND ${last}`;
}
