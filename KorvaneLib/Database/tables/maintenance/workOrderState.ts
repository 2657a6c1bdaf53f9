import { sql } from '@/platform/database/sql';

// Conditions and values of a work order, which the statements know as W. What its tasks say is read from the index
// on `Tasks` alone, where open tasks come first.

/** Closed work orders appear in no list and no count. */
export const isOpen = sql`W.closed = 0 AND W.closedDate IS NULL`;

/** When the last of its live tasks was completed; null while one of them is open, and without tasks. */
export const completedByTasks = sql`(
  SELECT CASE WHEN COUNT(*) = COUNT(completedOn) THEN MAX(completedOn) END
  FROM Tasks WHERE workOrderID = W.workOrderID AND deleted = 0)`;

/** The same as `completedByTasks IS NULL`, in one step into the index. */
export const isUnfinished = sql`(
  SELECT completedOn FROM Tasks WHERE workOrderID = W.workOrderID AND deleted = 0
  ORDER BY completedOn LIMIT 1) IS NULL`;
