/*
 * Makes a check-out entry with one place for a part, and merges such entries into a list with one
 * entry for each target.
 */
import { associationOf, type FlowPart, type Work } from '@/app/inventory/InventoryFlow';
import { addCheckoutLocation, type CheckoutEntry, checkoutKey } from '@/app/widgets/parts/checkout/checkout';

export async function newEntry(work: Work, product: FlowPart): Promise<CheckoutEntry> {
  const target = { ...associationOf(work), productID: product.productID! };
  const associatedProducts = [await addCheckoutLocation(target)];
  return {
    target,
    product,
    unitOfMeasureName: product.unitOfMeasureName,
    quantity: null,
    associatedProducts,
  };
}

/** The newest part stands first. One that is there already gets one more place. */
export function withEntry(entries: readonly CheckoutEntry[], added: CheckoutEntry): CheckoutEntry[] {
  const known = entries.find(({ target }) => checkoutKey(target) === checkoutKey(added.target));
  const first = known
    ? { ...known, associatedProducts: [...known.associatedProducts, ...added.associatedProducts] }
    : added;
  // `known` is left out by identity, since its extended copy already stands first. Without a match
  // nothing is left out.
  return [first, ...entries.filter((entry) => entry !== known)];
}
