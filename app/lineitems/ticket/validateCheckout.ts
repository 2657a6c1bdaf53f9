import { updatePartCheckOutsActionCreator } from '@/app/store/serviceTicketActions';
import { store } from '@/app/store/store';
import { type LineItem, partOf } from '@/app/widgets/lineitems/records';
import type { CheckoutEntry } from '@/app/widgets/parts/checkout/checkout';
import { checkoutInventory } from '@/app/widgets/parts/checkout/checkoutInventory';
import { sumOf } from '@/app/widgets/parts/quantities';
import { validateCheckoutQuantities } from '@/app/widgets/parts/validateCheckoutQuantities';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssociatedProductRow } from '@/KorvaneLib/Database/tables/inventory/AssociatedProductsTable';
import { currentDraft, type TicketDraft } from './draft';

export interface PartRequest {
  assignmentID: string;
  assignmentCollectionID: string | null;
  jobID: string;
  productID: string;
  /** All that must have left the stock for it. */
  quantity: number;
  part: string;
  /** Those of a part that is new on the ticket. */
  associatedProducts: AssociatedProductRow[];
}

const collectionOf = ({ newAssignmentCollection, assignmentCollectionID }: LineItem): string | null =>
  newAssignmentCollection?.assignmentCollectionID ?? assignmentCollectionID ?? null;

/** Line items of one collection draw on the same rows, so they make one request. */
function requestsOf({ partsAssignment, job }: TicketDraft): PartRequest[] {
  const requests = new Map<string, PartRequest>();
  for (const item of partsAssignment) {
    const { productID } = partOf(item);
    if (!productID) continue;
    const { assignmentID, part } = item;
    const assignmentCollectionID = collectionOf(item);
    const key = `${assignmentCollectionID ?? assignmentID} ${productID}`;
    const request = requests.get(key) ?? {
      assignmentID: assignmentID!,
      assignmentCollectionID,
      jobID: job.jobID!,
      productID,
      quantity: 0,
      part: part!,
      associatedProducts: (item.associatedProducts ?? []).map((row) => ({
        ...(row as AssociatedProductRow),
        assignmentCollectionID,
      })),
    };
    requests.set(key, {
      ...request,
      quantity: sumOf([request.quantity, item.quantity]),
    });
  }
  return [...requests.values()];
}

/** The parts to check out before the ticket is saved; null when all that it bills has left the stock. */
export async function validateCheckout(draft: TicketDraft): Promise<PartRequest[] | null> {
  const all = requestsOf(draft);
  const stocked = await tables.StockroomPartTable.whichAreStocked(all.map(({ productID }) => productID));
  const rows = await tables.AssociatedProducts.getAssociatedProductsForAssignmentIDs(
    all.map(({ assignmentID }) => assignmentID),
  );
  const taken = [...new Map(rows.map((row) => [row.associatedProductID, row])).values()];
  // What another ticket has billed of a collection must have been taken as well.
  const billedBefore = (request: PartRequest) =>
    sumOf(
      taken
        .filter((row) => row.assignmentCollectionID === request.assignmentCollectionID)
        .filter((row) => row.productID === request.productID)
        .map((row) => row.billed),
    );
  const requests = all
    .filter(({ productID }) => stocked.has(productID))
    .map((request) => ({ ...request, quantity: sumOf([request.quantity, billedBefore(request)]) }));
  const asked = requests.map((request) => ({
    ...request,
    associationID: request.jobID,
    requestedQuantity: request.quantity,
  }));
  const added = requests.flatMap(({ associatedProducts }) => associatedProducts);
  return validateCheckoutQuantities(asked, [...taken, ...added]) ? null : requests;
}

/** Stores what was taken for the ticket. Rows of a part that is new on it wait in the draft, to be stored with its line item. */
export async function checkOutForTicket(entries: readonly CheckoutEntry[]): Promise<void> {
  const parts = currentDraft().partsAssignment;
  const newIndexOf = ({ target }: CheckoutEntry) =>
    parts.findIndex(
      (item) => item.newAssignmentCollection && collectionOf(item) === target.assignmentCollectionID,
    );
  await checkoutInventory(entries.filter((entry) => newIndexOf(entry) < 0));
  for (const entry of entries)
    store.dispatch(updatePartCheckOutsActionCreator(newIndexOf(entry), [...entry.associatedProducts]));
}
