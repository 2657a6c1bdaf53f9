/*
 * Builds the SELECTs that return line items with the names of their bill-as type and employee,
 * looked up by id or offered in a picker. They share one base that ends in its WHERE clause, which
 * lets the picker append its own order and limit. Its joins are LEFT joins, so a line item without
 * a type or an employee still comes back, with null names.
 */
import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { lastDayIn } from '@/KorvaneLib/Database/days';
import type { AnyFilter } from '@/KorvaneLib/Database/Filter';
import { getSearchStringQuery, inList } from '@/KorvaneLib/Database/fragments';
import type { SelectionListRequest } from '@/KorvaneLib/Database/SelectableTable';
import { empty, join, raw, sql, type Sql } from '@/platform/database/sql';
import type { AssignmentRow } from './AssignmentsTable';
import { localDate } from './timeFrameCondition';

export type LineItemView = AssignmentRow & {
  billAsTypeName: string | null;
  employeeFirstName: string | null;
  employeeLastName: string | null;
};

export interface LineItemPickerFilters {
  /** Only line items of which a day falls in this range. */
  dateFilter?: { startDate?: string | null; endDate?: string | null } | null;
}

export interface LineItemPickerRequest extends Omit<SelectionListRequest, 'filters'> {
  jobID?: string | null;
  filters?: LineItemPickerFilters | AnyFilter | null;
}

const getAssignmentListViewBaseQuery = (condition: Sql): Sql => sql`
  SELECT A.*, BAT.name AS billAsTypeName, E.firstName AS employeeFirstName, E.lastName AS employeeLastName
  FROM Assignments A
  LEFT JOIN BillAsTypes BAT ON BAT.billAsTypeID = A.billAsTypeID
  LEFT JOIN Employee E ON E.employeeID = A.employeeID
  WHERE ${condition}`;

export const getAssignmentListViewQuery = (assignmentID: string): Sql =>
  getAssignmentListViewBaseQuery(sql`A.assignmentID = ${assignmentID} COLLATE NOCASE`);

export const getAssignmentListViewsQuery = (assignmentIDs: readonly unknown[]): Sql =>
  getAssignmentListViewBaseQuery(sql`A.assignmentID IN (${inList(assignmentIDs)})`);

/** The labour of a job that has begun or begins by tomorrow. */
export function getLineItemPickerQuery({
  jobID,
  searchString,
  selectedIDs,
  filters,
}: LineItemPickerRequest): Sql {
  const { startDate, endDate } = (filters as LineItemPickerFilters | null | undefined)?.dateFilter ?? {};
  // The two optional date conditions test for overlap, not containment: the last day may not lie
  // before `startDate`, nor the first day after `endDate`. Labour from today 22:00 to tomorrow
  // 06:00 therefore matches a range that starts tomorrow.
  const conditions = [
    sql`A.jobID = ${jobID ?? null}`,
    raw('A.includeInProductionSchedule = 1'),
    raw('IFNULL(A.cancelled, 0) = 0'),
    sql`${localDate('A.start')} <= date('now', 'localtime', '+1 day')`,
    getSearchStringQuery(searchString, '', ['BAT.name']),
    startDate ? sql`${localDate(sql`${startDate}`)} <= ${lastDayIn('A.start', 'A."end"')}` : empty,
    endDate ? sql`${localDate(sql`${endDate}`)} >= ${localDate('A.start')}` : empty,
  ].filter((condition) => condition !== empty);
  // `NOT IN` gives 0 for selected rows, which puts them ahead of newer ones and so keeps them from
  // being cut off by the limit first. They still have to meet the conditions above.
  return sql`
    ${getAssignmentListViewBaseQuery(join(conditions, ' AND '))}
    ORDER BY A.assignmentID NOT IN (${inList(selectedIDs ?? [])}), A.start DESC
    LIMIT ${LIST_MAX_LIMIT}`;
}
