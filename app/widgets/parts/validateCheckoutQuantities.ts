import type { AssociatedProductRow } from '@/KorvaneLib/Database/tables/inventory/AssociatedProductsTable';
import { keptOf } from '@/KorvaneLib/Database/tables/inventory/checkOuts';

export interface CheckoutRequest {
  productID: string | null;
  /** The task or the job that the part is for. */
  associationID: string | null;
  requestedQuantity?: number | null;
  /** Without one, what was taken for any line item counts. */
  assignmentCollectionID?: string | null;
}

type CheckoutRecord = Pick<
  AssociatedProductRow,
  'productID' | 'associationID' | 'assignmentCollectionID' | 'taken' | 'checkedIn'
>;

/** Sums of decimals differ in their last digits, which mustn't count. */
const TOLERANCE = 1e-6;

/** Whether enough has left the stock for each request: what came back doesn't count. Every request counts all records that match it. */
export function validateCheckoutQuantities(
  requests: readonly CheckoutRequest[] | null | undefined,
  records: readonly CheckoutRecord[],
): boolean {
  return (requests ?? []).every(({ productID, associationID, assignmentCollectionID, requestedQuantity }) => {
    const taken = records
      .filter((record) => record.productID === productID && record.associationID === associationID)
      .filter((record) => !assignmentCollectionID || record.assignmentCollectionID === assignmentCollectionID)
      .reduce((sum, record) => sum + keptOf(record), 0);
    return taken + TOLERANCE >= (requestedQuantity ?? 0);
  });
}
