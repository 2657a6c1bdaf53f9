import type { AssociatedProductRow } from '@/KorvaneLib/Database/tables/inventory/AssociatedProductsTable';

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
  'productID' | 'associationID' | 'assignmentCollectionID' | 'taken'
>;

/** Sums of decimals differ in their last digits, which mustn't count. */
const TOLERANCE = 1e-6;

/** Whether enough was taken out of stock for each request. Every request counts all records that match it. */
export function validateCheckoutQuantities(
  requests: readonly CheckoutRequest[] | null | undefined,
  records: readonly CheckoutRecord[],
): boolean {
  return (requests ?? []).every(({ productID, associationID, assignmentCollectionID, requestedQuantity }) => {
    const taken = records
      .filter((record) => record.productID === productID && record.associationID === associationID)
      .filter((record) => !assignmentCollectionID || record.assignmentCollectionID === assignmentCollectionID)
      .reduce((sum, record) => sum + (record.taken ?? 0), 0);
    return taken + TOLERANCE >= (requestedQuantity ?? 0);
  });
}
