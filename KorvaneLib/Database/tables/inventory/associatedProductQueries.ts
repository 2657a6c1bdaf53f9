import dayjs from 'dayjs';

import { inList } from '@/KorvaneLib/Database/fragments';
import { raw, sql, type Sql } from '@/platform/database/sql';
import type { AssociatedProductRow } from './AssociatedProductsTable';
import { canBeCounted, countsTwice, holdsParts, SETTLED_AFTER } from './checkOuts';
import type { ProductRow } from './ProductsTable';

/**
 * A check-out row with its part and its place. Where both have a column of one name, the row's own counts. The part may
 * have gone out of use since.
 */
export type AssociatedProductView = AssociatedProductRow &
  Omit<ProductRow, keyof AssociatedProductRow> & {
    totalValue: 1;
    stockroomName: string | null;
    stockroomID: string | null;
  };

export const getAssociatedProductViewsQuery = (associationID: string): Sql => sql`
  SELECT P.*, AP.*, 1 AS totalValue, S.name AS stockroomName, S.stockroomID
  FROM AssociatedProducts AP
  LEFT JOIN Products P ON P.productID = AP.productID
  LEFT JOIN StockroomPart SP ON SP.stockroomPartID = AP.stockroomPartID
  LEFT JOIN Stockroom S ON S.stockroomID = SP.stockroomID
  LEFT JOIN Tasks T ON T.taskID = AP.associationID
  WHERE AP.associationID = ${associationID} AND ${canBeCounted}
  ORDER BY ${holdsParts} DESC, P.name`;

/** What was taken out for planned parts. A row comes once for each of them that it matches. */
export const getAssociatedProductsForTaskProductsQuery = (taskProductIDs: readonly string[]): Sql => sql`
  SELECT AP.*
  FROM ProductUsage PU
  JOIN AssociatedProducts AP
    ON AP.associationID = PU.taskID AND AP.productID = PU.productID AND AP.deleted = 0
  WHERE PU.taskProductID IN (${inList(taskProductIDs)}) AND PU.deleted = 0`;

/** What was taken out for line items. A row comes once for each of them that it matches. */
export const getAssociatedProductsForAssignmentsQuery = (assignmentIDs: readonly string[]): Sql => sql`
  SELECT AP.*
  FROM Assignments A
  JOIN AssociatedProducts AP ON AP.assignmentCollectionID = A.assignmentCollectionID AND AP.deleted = 0
  WHERE A.assignmentID IN (${inList(assignmentIDs)})`;

/**
 * What was taken out for these tasks or jobs, or for the line items of these collections. Its order is the same on all
 * phones: two that book the same use, neither knowing of the other, book it on the same rows.
 */
export const getCheckOutsQuery = (
  column: 'associationID' | 'assignmentCollectionID',
  ids: readonly unknown[],
): Sql => sql`
  SELECT * FROM AssociatedProducts WHERE ${raw(column)} COLLATE NOCASE IN (${inList(ids)}) AND deleted = 0
  ORDER BY associatedProductID`;

/**
 * What was taken out for jobs as a whole, and serves all their line items: it was taken for none of them, or for one that
 * was cancelled since.
 */
export const getPoolQuery = (jobIDs: readonly unknown[]): Sql => sql`
  SELECT AP.* FROM AssociatedProducts AP
  WHERE AP.associationID COLLATE NOCASE IN (${inList(jobIDs)}) AND AP.taken > 0 AND AP.deleted = 0 AND (
    IFNULL(AP.assignmentCollectionID, '') = '' OR (
      SELECT MIN(IFNULL(A.cancelled, 0)) FROM Assignments A WHERE A.assignmentCollectionID = AP.assignmentCollectionID
    ) = 1
  )`;

/**
 * The parts of which lately completed tasks may have used more, or less, than is booked, as far as this phone has changed
 * their check-outs itself: a download writes no `modDate`. An index finds what is still out; all check-outs are looked through
 * for what counts twice, but only those that were changed lately.
 */
export function getUnbookedTasksQuery(): Sql {
  const since = dayjs().subtract(SETTLED_AFTER, 'day');
  return sql`
    SELECT DISTINCT T.taskID, U.productID FROM (
      SELECT AP.associationID, AP.productID FROM AssociatedProducts AP WHERE ${holdsParts} AND AP.modDate IS NOT NULL
      UNION ALL
      SELECT AP.associationID, AP.productID FROM AssociatedProducts AP
      WHERE AP.modDate > ${since.valueOf()} AND ${countsTwice}
    ) U JOIN Tasks T ON T.taskID = U.associationID
    WHERE datetime(T.completedOn) > datetime(${since.toISOString()})`;
}
