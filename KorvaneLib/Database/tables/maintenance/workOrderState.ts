import { sql, type Sql } from '@/platform/database/sql';

// Conditions and values of a work order, which the statements know as W. What its tasks say is read from the index
// on `Tasks` alone, where open tasks come first.

/** What is closed, or deleted by the office, appears in no list and no count. */
export const isOpen = sql`W.deleted = 0 AND W.closed = 0 AND W.closedDate IS NULL`;

/**
 * When the last of its live tasks was completed; null while one of them is open. Its own stamp counts only without
 * tasks: the office may have added one since, and the server doesn't send the work order again for that.
 */
export const completedTime = sql`(
  SELECT CASE COUNT(*) WHEN 0 THEN W.completedOn WHEN COUNT(completedOn) THEN MAX(completedOn) END
  FROM Tasks WHERE workOrderID = W.workOrderID AND deleted = 0)`;

/** The same as `completedTime IS NULL`, in one step into the index. */
export const isUnfinished = sql`IFNULL((
  SELECT IFNULL(completedOn, '') FROM Tasks WHERE workOrderID = W.workOrderID AND deleted = 0
  ORDER BY completedOn LIMIT 1), IFNULL(W.completedOn, '')) = ''`;

/**
 * Completed on the given local day or later. Stored times are in order to within two days, so indexes tell which may be.
 */
export const isCompletedSince = (day: string): Sql => sql`(
    W.workOrderID IN (SELECT workOrderID FROM Tasks WHERE completedOn >= date(${day}, '-2 days'))
    OR W.completedOn >= date(${day}, '-2 days'))
  AND date(${completedTime}, 'localtime') >= ${day}`;
