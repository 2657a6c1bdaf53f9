import {
  addCheckoutLocation,
  type CheckoutLine,
  checkoutKey,
  type OpeningRow,
} from '@/app/widgets/parts/checkout/checkout';
import type { AssociatedProductRow } from '@/KorvaneLib/Database/tables/inventory/AssociatedProductsTable';
import { keptOf, roundQuantity, settledOf } from '@/KorvaneLib/Database/tables/inventory/checkOuts';

/**
 * What was taken for a job as a whole serves its line items that lack the part, or they would have it taken a second
 * time. A row goes to the first of them, and what that one doesn't need, to the others. What was lost, used without being
 * billed, or billed already serves none.
 */
export async function serveLines(
  lines: readonly CheckoutLine[],
  ofLines: readonly AssociatedProductRow[],
  ofJob: readonly AssociatedProductRow[],
): Promise<OpeningRow[]> {
  const lacking = new Map<string, number>();
  const lacks = ({ target }: CheckoutLine) => lacking.get(checkoutKey(target)) ?? 0;
  const take = (key: string, quantity: number) =>
    lacking.set(key, roundQuantity((lacking.get(key) ?? 0) - quantity));
  for (const { target, quantity } of lines) take(checkoutKey(target), -(quantity ?? 0));
  for (const row of new Map(ofLines.map((each) => [each.associatedProductID, each])).values())
    take(checkoutKey(row), keptOf(row));
  const collections = [...new Map(lines.map((line) => [checkoutKey(line.target), line])).values()];

  const serving: OpeningRow[] = [];
  for (const row of ofJob) {
    const [first, ...others] = collections.filter(
      (line) =>
        line.target.assignmentCollectionID &&
        checkoutKey({ ...line.target, assignmentCollectionID: null }) === checkoutKey(row) &&
        lacks(line) > 0,
    );
    const taken = row.taken ?? 0;
    const held = roundQuantity(taken - settledOf(row));
    if (!first || held <= 0 || row.billed) {
      serving.push(row);
      continue;
    }
    let left = held;
    for (const line of others) {
      const given = roundQuantity(Math.min(lacks(line), left - lacks(first)));
      if (given <= 0) break;
      const { stockroomPartID } = row;
      serving.push({ ...(await addCheckoutLocation(line.target)), stockroomPartID, taken: given });
      take(checkoutKey(line.target), given);
      left = roundQuantity(left - given);
    }
    take(checkoutKey(first.target), left);
    const { assignmentCollectionID = null, billingUnitOfMeasureID = null } = first.target;
    const rest = { taken: roundQuantity(taken - held + left), base: row };
    serving.push({ ...row, assignmentCollectionID, billingUnitOfMeasureID, ...rest });
  }
  return serving;
}
