import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { oneContains } from '@/KorvaneLib/Database/containsText';
import type { AssociatedProductRow } from '@/KorvaneLib/Database/tables/inventory/AssociatedProductsTable';
import { holdsParts } from '@/KorvaneLib/Database/tables/inventory/checkOuts';
import { empty, raw, sql, type Sql } from '@/platform/database/sql';
import type { JobSource } from './getActiveJobsQuery';
import { JOB_NAMES } from './jobNumber';
import type { JobRow } from './JobsTable';

/** A job that still holds parts, with the stock row of one of them. `patchID` and `modDate` are that row's. */
export type JobWithParts = JobRow & AssociatedProductRow & { clientName: string | null; totalValue: 1 };

/**
 * The first jobs for which more has been taken out of stock, of one product or of any, than was used or brought back, and
 * whose name or number contains the text. Those of the device aren't listed again among the lent ones.
 */
export const getJobsForInventoryCheckInQuery = (
  productID: string | null | undefined,
  source: JobSource,
  searchText: string,
): Sql => sql`
  SELECT J.*, C.name AS clientName, AP.*, 1 AS totalValue
  FROM AssociatedProducts AP
  JOIN ${raw(source)} J ON J.jobID = AP.associationID
  LEFT JOIN Client C ON C.clientID = J.clientID
  WHERE ${holdsParts}
    ${productID ? sql`AND AP.productID = ${productID}` : empty}
    ${source === 'Jobs' ? empty : raw('AND J.jobID NOT IN (SELECT jobID FROM Jobs)')}
    AND ${oneContains(JOB_NAMES, searchText)}
  GROUP BY J.jobID
  ORDER BY J.runOverEndDate
  LIMIT ${LIST_MAX_LIMIT}`;
