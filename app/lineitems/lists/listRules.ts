import { BILL_AS_TYPE_ID_ON_SITE_PURCHASE } from '@/app/constants/seededIDs';
import { byDay, type Day, newestFirst } from '@/app/kit/lists/days';
import { entryOf, partOf, toHundredths } from '@/app/widgets/lineitems/records';
import { toNumber } from '@/KorvaneLib/Database/conversions';
import type { PreworkAuthorizationView } from '@/KorvaneLib/Database/tables/jobs/getListOfPreworkAuthorizations';
import type { LineItemListRow } from '@/KorvaneLib/Database/tables/jobs/lineItemAndPartsFilterQuery';

export type LaborListRow = LineItemListRow | PreworkAuthorizationView;

export const isPreworkAuth = (row: LaborListRow): row is PreworkAuthorizationView => 'preworkAuthItem' in row;

export const idOfRow = (row: LaborListRow): string =>
  (isPreworkAuth(row) ? row.preworkAuthorizationID : row.assignmentID)!;

/** Blanks count, but a search for nothing else is none. */
function search<Item>(
  rows: readonly Item[],
  searchText: string,
  textsIn: (row: Item) => (string | null | undefined)[],
): readonly Item[] {
  if (!searchText.trim()) return rows;
  const wanted = searchText.toLowerCase();
  return rows.filter((row) => textsIn(row).some((text) => text?.toLowerCase().includes(wanted)));
}

/** Within a day the authorisations come first. No search finds them. */
export function laborDays(
  lineItems: readonly LineItemListRow[],
  authorizations: readonly PreworkAuthorizationView[],
  searchText: string,
): Day<LaborListRow>[] {
  const rows = search<LaborListRow>([...authorizations, ...lineItems], searchText, (row) => {
    if (isPreworkAuth(row)) return [];
    const { billAsType, employee, asset } = entryOf(row);
    return [billAsType.name, employee.name, asset.name, asset.unitID];
  });
  return newestFirst(byDay(rows, (row) => row.lineItemDate));
}

export const searchParts = (
  rows: readonly LineItemListRow[],
  searchText: string,
): readonly LineItemListRow[] =>
  search(rows, searchText, (row) => {
    const { name, number } = partOf(row);
    const { employee, asset } = entryOf(row);
    return [name, number, asset.name, asset.unitID, employee.name];
  });

/** It comes out of stock, and not all of it has been taken. */
export function canCheckOut(row: LineItemListRow): boolean {
  const { productID, totalTaken = 0, quantity } = partOf(row);
  return (
    row.billAsTypeID !== BILL_AS_TYPE_ID_ON_SITE_PURCHASE &&
    Boolean(productID) &&
    toHundredths(totalTaken) < toHundredths(toNumber(quantity) ?? 0)
  );
}
