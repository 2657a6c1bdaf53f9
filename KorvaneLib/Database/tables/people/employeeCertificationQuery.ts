/*
 * Builds the statement that lists employees with their certification counts. A subquery from the
 * certification code yields one set of counts per holder, which is left-joined so that employees
 * without certifications stay in the list with zeros. Each picked filter then adds its own AND
 * condition, and an absent one adds nothing.
 */
import { type ListPage, oneContains } from '@/KorvaneLib/Database/containsText';
import { getFilterQuery, type SelectedItems } from '@/KorvaneLib/Database/fragments';
import {
  filterCertificationStatus,
  getCertificationSummaryBaseQuery,
  type CertificationFilter,
} from '@/KorvaneLib/Database/tables/certifications/certificationQueries';
import { empty, raw, sql, type Sql } from '@/platform/database/sql';
import type { EmployeeRow } from './EmployeeTable';

export interface EmployeeCertificationFilter extends CertificationFilter {
  /** One item, "active" or "all". */
  employeeType?: SelectedItems;
  roles?: SelectedItems;
  regions?: SelectedItems;
}

/** An employee with the number of certifications that it holds. */
export interface EmployeeCertificationSummary extends EmployeeRow {
  totalCount: number;
  expiredCount: number;
  expiringSoonCount: number;
}

/**
 * The default limit of -1 means no limit in SQLite.
 */
export function getEmployeeCertificationSummariesQuery(
  filter: EmployeeCertificationFilter,
  { searchText, limit = -1 }: ListPage = {},
): Sql {
  // Only the first item counts. "all", an empty list or no list leaves inactive employees in.
  const onlyActive = filter.employeeType?.[0]?.id === 'active';
  // Employees without certifications have NULL in S, so the condition built from this drops them.
  const onlyHolders = (filter.certifications?.length ?? 0) > 0;
  // The search condition must stay first, because the conditions after it begin with AND.
  return sql`
    SELECT E.*, IFNULL(S.totalCount, 0) AS totalCount, IFNULL(S.expiredCount, 0) AS expiredCount,
      IFNULL(S.expiringSoonCount, 0) AS expiringSoonCount
    FROM Employee E
    LEFT JOIN (${getCertificationSummaryBaseQuery(filter)}) S ON S.entityID = E.employeeID
    WHERE ${oneContains(["IFNULL(E.firstName, '') || ' ' || IFNULL(E.lastName, '')"], searchText)} ${onlyActive ? raw('AND E.active = 1') : empty}
      ${filterCertificationStatus(filter)}
      ${onlyHolders ? raw('AND S.hasFilteredCertification = 1') : empty}
      ${getFilterQuery(filter.roles, 'E.employeeRoles', false)}
      ${getFilterQuery(filter.regions, 'E.regionID')}
    ORDER BY E.firstName COLLATE NOCASE, E.lastName COLLATE NOCASE
    LIMIT ${limit}`;
}
