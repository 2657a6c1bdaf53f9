/*
 * Holds the rules for what the lists show and which parts can be checked out, as functions without
 * state. The labour list mixes authorisations with line items, so its rows are searched together,
 * grouped by date and put newest day first. Parts are searched in the same way but stay one flat
 * list.
 */
import { BILL_AS_TYPE_ID_ON_SITE_PURCHASE } from '@/app/constants/seededIDs';
import { toHundredths } from '@/app/kit/inputs/numbers';
import { newestFirst } from '@/app/kit/lists/days';
import { groupBy, type Group } from '@/app/kit/lists/groupBy';
import { searchRows } from '@/app/kit/lists/searchData';
import { entryOf, partOf } from '@/app/widgets/lineitems/records';
import { toNumber } from '@/KorvaneLib/Database/conversions';
import type { PreworkAuthorizationView } from '@/KorvaneLib/Database/tables/jobs/getListOfPreworkAuthorizations';
import type {
  LaborCardRow,
  LineItemListRow,
} from '@/KorvaneLib/Database/tables/jobs/lineItemAndPartsFilterQuery';

export type LaborListRow = LaborCardRow | PreworkAuthorizationView;

/**
 * The presence of the key decides, whatever its value, so a labour card must not carry a
 * `preworkAuthItem` of its own.
 */
export const isPreworkAuth = (row: LaborListRow): row is PreworkAuthorizationView => 'preworkAuthItem' in row;

export const idOfRow = (row: LaborListRow): string =>
  (isPreworkAuth(row) ? row.preworkAuthorizationID : row.assignmentID)!;

/** Within a day the authorisations come first. No search finds them. */
export function laborDays(
  lineItems: readonly LaborCardRow[],
  authorizations: readonly PreworkAuthorizationView[],
  searchText: string,
): Group<LaborListRow>[] {
  // The order of this spread is what puts authorisations ahead of line items within a day.
  const rows = searchRows<LaborListRow>([...authorizations, ...lineItems], searchText, (row) => {
    // No words to match, so text in the search drops the row, while a blank search keeps it.
    if (isPreworkAuth(row)) return [];
    const { billAsType, employee, asset } = entryOf(row);
    return [billAsType.name, employee.name, asset.name, asset.unitID];
  });
  return newestFirst(groupBy(rows, (row) => row.lineItemDate));
}

export const searchParts = (
  rows: readonly LineItemListRow[],
  searchText: string,
): readonly LineItemListRow[] =>
  searchRows(rows, searchText, (row) => {
    const { name, number } = partOf(row);
    const { employee, asset } = entryOf(row);
    return [name, number, asset.name, asset.unitID, employee.name];
  });

/** It comes out of stock, and not all of it has been taken. */
export function canCheckOut(row: LineItemListRow): boolean {
  // A quantity without a number counts as 0, so such a row is refused. With 5 planned, 4.99 taken
  // still passes and 5 doesn't.
  const { productID, totalTaken = 0, quantity } = partOf(row);
  return (
    row.billAsTypeID !== BILL_AS_TYPE_ID_ON_SITE_PURCHASE &&
    Boolean(productID) &&
    toHundredths(totalTaken) < toHundredths(toNumber(quantity) ?? 0)
  );
}
