/*
 * Counts the work orders of a board for each kind of list, and builds the filters with which the
 * same lists are read. `countWorkOrders` and `listFilters` have to agree on what a kind means, or
 * a number would differ from the rows behind it; both take a user's roles through `rolesOf` for
 * that reason. `overdueFilters` makes a complete set of filters of its own from the initial state.
 */
import dayjs from 'dayjs';

import { DueDateValue, WOListType } from '@/app/constants/filterValues';
import { DATE_FORMAT } from '@/app/constants/formats';
import type { CurrentUser } from '@/app/store/currentUser';
import { ofRoles } from '@/app/store/workOrderFilters';
import { getWorkOrderFiltersInitialState, type WorkOrderFilters } from '@/app/store/workOrderFiltersReducer';
import { idsOf } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { BoardRow } from '@/KorvaneLib/Database/tables/maintenance/BoardsTable';

export type WOListKind = (typeof WOListType)[keyof typeof WOListType];

const rolesOf = ({ employeeRoles }: CurrentUser) => idsOf(employeeRoles);

/** How many work orders of a board are listed for each kind of list. */
export async function countWorkOrders(
  { boardID, frequencyID }: BoardRow,
  user: CurrentUser,
  filters: WorkOrderFilters,
): Promise<Record<WOListKind, number>> {
  const { WorkOrders } = tables;
  const { dueDate, showOverDue, completedOnDate } = filters;
  // `dueDate.start` counts only while `showOverDue` is off. The tuple type lets the three counts
  // of open work take these as their last arguments.
  const due = [showOverDue ? '' : dueDate.start, dueDate.end, frequencyID, filters] as const;
  // The order here must match the names destructured below. A user without an employee ID gets
  // null instead of a query, which ends up as 0.
  const counts = await Promise.all([
    user.employeeID ? WorkOrders.getWorkOrderCountByEmployee(boardID!, user.employeeID, ...due) : null,
    WorkOrders.getWorkOrderCountByEmployeeRole(boardID!, rolesOf(user), ...due),
    WorkOrders.getWorkOrderCountByAllOpen(boardID!, ...due),
    WorkOrders.getWorkOrderCountbyCompleted(boardID!, completedOnDate.start),
  ]);
  const [ofUser, ofRoles, all, completed] = counts.map((row) => row?.count ?? 0) as [
    number,
    number,
    number,
    number,
  ];
  return {
    [WOListType.ASSIGN_TO_ME]: ofUser,
    [WOListType.ASSIGN_TO_MY_ROLE]: ofRoles,
    [WOListType.ALL]: all,
    [WOListType.COMPLETED]: completed,
  };
}

/** All that was due by yesterday, or whose reading has passed: what the home screen counts, and lists at a press. */
export function overdueFilters(): WorkOrderFilters {
  // Start and end are the same day: on the 10th both are the 9th.
  const yesterday = dayjs().subtract(1, 'day').format(DATE_FORMAT);
  const passed = { value: 'scenes.reliability.workordersfilters.showoverdue', filterValue: -1 };
  return {
    ...getWorkOrderFiltersInitialState(),
    dueDate: { value: DueDateValue.CUSTOM, start: yesterday, end: yesterday },
    dueHrs: passed,
    dueMilesKm: passed,
    showMissingHrsDue: false,
    showMissigMilesKmDue: false,
  };
}

/** What a kind of list shows, beyond the filters that hold for all. */
export function listFilters(kind: WOListKind, user: CurrentUser): Partial<WorkOrderFilters> {
  // There is no default, so a kind added to `WOListType` needs a case here as well as a count
  // above.
  switch (kind) {
    case WOListType.ASSIGN_TO_ME:
      // Expects a user with an employee ID.
      return { assignees: [{ id: user.employeeID! }] };
    case WOListType.ASSIGN_TO_MY_ROLE:
      return { role: ofRoles(rolesOf(user)) };
    case WOListType.COMPLETED:
      return { completed: true };
    case WOListType.ALL:
      return {};
  }
}
