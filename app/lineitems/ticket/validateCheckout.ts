import { partOf } from '@/app/widgets/lineitems/records';
import { validateCheckoutQuantities } from '@/app/widgets/parts/validateCheckoutQuantities';
import { toNumber } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import { roundQuantity } from '@/KorvaneLib/Database/tables/inventory/checkOuts';
import type { TicketDraft } from './draft';

export interface PartRequest {
  assignmentID: string;
  assignmentCollectionID: string | null;
  jobID: string;
  productID: string;
  quantity: number;
  part: string;
}

/** Line items of one collection draw on the same rows, so they make one request. Parts added to the ticket bring their own. */
function requestsOf({ partsAssignment, job }: TicketDraft): PartRequest[] {
  const requests = new Map<string, PartRequest>();
  for (const item of partsAssignment) {
    const { productID } = partOf(item);
    if (!productID || item.associatedProducts) continue;
    const { assignmentID, assignmentCollectionID = null, part } = item;
    const key = `${assignmentCollectionID ?? assignmentID} ${productID}`;
    const request = requests.get(key) ?? {
      assignmentID: assignmentID!,
      assignmentCollectionID,
      jobID: job.jobID!,
      productID,
      quantity: 0,
      part: part!,
    };
    requests.set(key, {
      ...request,
      quantity: roundQuantity(request.quantity + (toNumber(item.quantity) ?? 0)),
    });
  }
  return [...requests.values()];
}

/** The parts to check out before the ticket is saved; null when all that it bills has been taken. */
export async function validateCheckout(draft: TicketDraft): Promise<PartRequest[] | null> {
  const requests = requestsOf(draft);
  const taken = await tables.AssociatedProducts.getAssociatedProductsForAssignmentIDs(
    requests.map(({ assignmentID }) => assignmentID),
  );
  const asked = requests.map((request) => ({
    ...request,
    associationID: request.jobID,
    requestedQuantity: request.quantity,
  }));
  return validateCheckoutQuantities(asked, taken) ? null : requests;
}
