import {
  addCheckoutLocation,
  type CheckoutLine,
  type CheckoutRow,
  checkoutKey,
} from '@/app/widgets/parts/checkout/checkout';
import type { AssociatedProductRow } from '@/KorvaneLib/Database/tables/inventory/AssociatedProductsTable';
import { keptOf, roundQuantity, settledOf } from '@/KorvaneLib/Database/tables/inventory/checkOuts';

/**
 * What was taken for a job as a whole serves its line items that lack the part, or they would have it taken a second
 * time. Gives a new row for each line item and place, which takes over as much as is lacking and still held.
 */
export async function serveLines(
  lines: readonly CheckoutLine[],
  ofLines: readonly AssociatedProductRow[],
  ofJob: readonly AssociatedProductRow[],
): Promise<CheckoutRow[]> {
  const lacking = new Map<string, number>();
  const add = (key: string, quantity: number) =>
    lacking.set(key, roundQuantity((lacking.get(key) ?? 0) + quantity));
  for (const { target, quantity } of lines) add(checkoutKey(target), quantity ?? 0);
  for (const row of new Map(ofLines.map((each) => [each.associatedProductID, each])).values())
    add(checkoutKey(row), -keptOf(row));

  const serving: CheckoutRow[] = [];
  for (const row of ofJob) {
    let held = roundQuantity((row.taken ?? 0) - settledOf(row));
    for (const { target } of lines) {
      const key = checkoutKey(target);
      const quantity = Math.min(lacking.get(key) ?? 0, held);
      if (quantity <= 0 || !target.assignmentCollectionID) continue;
      if (checkoutKey({ ...target, assignmentCollectionID: null }) !== checkoutKey(row)) continue;
      add(key, -quantity);
      held = roundQuantity(held - quantity);
      const { associatedProductID, stockroomPartID } = row;
      serving.push({
        ...(await addCheckoutLocation(target)),
        stockroomPartID,
        taken: quantity,
        takenOver: { associatedProductID: associatedProductID!, quantity },
      });
    }
  }
  return serving;
}
