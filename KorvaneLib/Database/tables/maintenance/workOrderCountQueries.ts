import { containsID, inList } from '@/KorvaneLib/Database/fragments';
import { empty, sql, type Sql } from '@/platform/database/sql';
import { type DueClauses, getWODueAtQueryClauses, type ReadingFilters } from './workOrderDueConditions';
import { completedByTasks, isOpen, isUnfinished } from './workOrderState';

/** When the counted work is due. An empty `start` takes overdue work along. */
export interface CountedDueTime {
  start: string;
  end: string;
  frequencyID: string | null | undefined;
  /** For boards that go by a reading. */
  filter: ReadingFilters;
}

function dueClauses({ frequencyID, filter, end, start }: CountedDueTime): DueClauses {
  const clauses = getWODueAtQueryClauses(frequencyID, filter, end, start);
  // Stored times are in order to within two days, so an index leaves out what is due later.
  return clauses.dueAtData
    ? clauses
    : { ...clauses, condition: sql`W.nextDue < date(${end}, '+2 days') AND ${clauses.condition}` };
}

const count = (boardID: string, condition: Sql, assetJoin: Sql = empty): Sql => sql`
  SELECT COUNT(*) AS count FROM WorkOrders W ${assetJoin}
  WHERE W.boardID = ${boardID} AND ${isOpen} AND ${condition}`;

/** A deleted asset gives no reading here. */
export function getWorkOrderCountByAllOpenQuery(boardID: string, dueTime: CountedDueTime): Sql {
  const { condition, dueAtData, assetJoin } = dueClauses(dueTime);
  return count(
    boardID,
    sql`W.completedOn IS NULL AND ${condition} AND ${isUnfinished}`,
    dueAtData ? sql`${assetJoin} AND woAsset.deleted = 0` : empty,
  );
}

/** Work orders with a task, be it a deleted one, that names the employee. */
export function getWorkOrderCountbyEmployeeQuery(
  boardID: string,
  employeeID: string,
  dueTime: CountedDueTime,
): Sql {
  const { condition, assetJoin } = dueClauses(dueTime);
  return count(
    boardID,
    sql`${condition} AND ${isUnfinished} AND EXISTS (
      SELECT 1 FROM Tasks
      WHERE workOrderID = W.workOrderID AND ${containsID('directlyResponsibleIndividualIDs', employeeID)})`,
    assetJoin,
  );
}

export function getWorkOrderCountbyEmployeeRoleQuery(
  boardID: string,
  roleIDs: readonly string[],
  dueTime: CountedDueTime,
): Sql {
  const { condition, assetJoin } = dueClauses(dueTime);
  return count(
    boardID,
    sql`W.recommendedRoleID IN (${inList(roleIDs)}) AND ${condition} AND ${isUnfinished}`,
    assetJoin,
  );
}

/** Completed on the given local day or later. Stored times are in order to within two days, so an index tells which may. */
export const getWorkOrderCountbyCompletedQuery = (boardID: string, since: string): Sql =>
  count(
    boardID,
    sql`W.workOrderID IN (SELECT workOrderID FROM Tasks WHERE completedOn >= date(${since}, '-2 days'))
      AND date(${completedByTasks}, 'localtime') >= ${since}`,
  );
