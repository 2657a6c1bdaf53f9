import { type CheckoutLine, checkoutKey } from '@/app/widgets/parts/checkout/checkout';
import type { AssociatedProductRow } from '@/KorvaneLib/Database/tables/inventory/AssociatedProductsTable';
import { keptOf, roundQuantity } from '@/KorvaneLib/Database/tables/inventory/checkOuts';

/**
 * What was taken for a job as a whole serves its line items that lack the part, or they would have it taken a second
 * time. Each such row goes to one line item. One of which something was used is accounted for otherwise.
 */
export function serveLines(
  lines: readonly CheckoutLine[],
  ofLines: readonly AssociatedProductRow[],
  ofJob: readonly AssociatedProductRow[],
): AssociatedProductRow[] {
  const lacking = new Map<string, number>();
  const take = (key: string, quantity: number) =>
    lacking.set(key, roundQuantity((lacking.get(key) ?? 0) - quantity));
  for (const { target, quantity } of lines) take(checkoutKey(target), -(quantity ?? 0));
  for (const row of new Map(ofLines.map((each) => [each.associatedProductID, each])).values())
    take(checkoutKey(row), keptOf(row));

  return ofJob.map((row) => {
    const line = lines.find(
      ({ target }) =>
        target.assignmentCollectionID &&
        checkoutKey({ ...target, assignmentCollectionID: null }) === checkoutKey(row) &&
        lacking.get(checkoutKey(target))! > 0,
    );
    if (!line || keptOf(row) <= 0 || row.consumed || row.billed) return row;
    const { assignmentCollectionID = null, billingUnitOfMeasureID = null } = line.target;
    take(checkoutKey(line.target), keptOf(row));
    return { ...row, assignmentCollectionID, billingUnitOfMeasureID };
  });
}
