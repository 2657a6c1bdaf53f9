import { EntityTypeID } from '@/app/constants/entityTypes';
import { type LineItem, partOf } from '@/app/widgets/lineitems/records';
import { type CheckoutEntry, type CheckoutLine, startCheckout } from '@/app/widgets/parts/checkout/checkout';
import { sumOf } from '@/app/widgets/parts/quantities';
import { toNumber } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssociatedProductRow } from '@/KorvaneLib/Database/tables/inventory/AssociatedProductsTable';
import type { PartNeed, ServedNeed } from '@/KorvaneLib/Database/tables/inventory/checkOuts';

export const needOf = (item: LineItem): PartNeed => ({
  jobID: item.jobID,
  assignmentCollectionID: (item.newAssignmentCollection ?? item).assignmentCollectionID,
  productID: partOf(item).productID,
  quantity: item.quantity,
  isSigned: Boolean(item.serviceTicketID),
  typed: item.associatedProducts as AssociatedProductRow[] | undefined,
});

/** None for a fee, which isn't taken out of any stock. */
function lineOf(item: LineItem, served: ServedNeed | undefined): CheckoutLine[] {
  const { jobID, assignmentCollectionID = null, billingUnitOfMeasureID } = item;
  const part = partOf(item);
  if (!part.productID || !jobID) return [];
  const target = {
    type: EntityTypeID.JOBS,
    associationID: jobID,
    productID: part.productID,
    // What is taken for a line item that isn't stored yet is taken for its job: it may never be stored.
    assignmentCollectionID: item.newAssignmentCollection ? null : assignmentCollectionID,
    billingUnitOfMeasureID,
  };
  const { pooled = [], typed } = served ?? {};
  const quantity = toNumber(item.quantity);
  const line = { target, product: part, unitOfMeasureName: part.unit, typed };
  // What was billed of the pool is settled, and only what is taken for the line item itself is billed now.
  return item.serviceTicketID
    ? [{ ...line, isSigned: true, quantity: sumOf([quantity, ...pooled.map((share) => -share.quantity)]) }]
    : [{ ...line, quantity, pooled }];
}

type Served = Map<string | null | undefined, ServedNeed>;

/** What each of these line items has of its part, by their ids. The first are served first. */
export async function serve(items: readonly LineItem[], { AssociatedProducts } = tables): Promise<Served> {
  const served = await AssociatedProducts.getServedLineItems(items.map(needOf));
  return new Map(items.map(({ assignmentID }, index) => [assignmentID, served[index]!]));
}

/** What was taken for a job as a whole serves all its line items in the order of their list, also those that are billed. */
export async function serveJob(jobID: string): Promise<Served> {
  const pool = await tables.AssociatedProducts.getPool([jobID]);
  if (pool.length === 0) return new Map();
  return serve(await tables.Assignments.getAssignments(jobID, { includeInProductionSchedule: 0 }));
}

/** What the check-out of a job's line items opens with. */
export async function openJobCheckout(items: readonly LineItem[], served: Served): Promise<CheckoutEntry[]> {
  const ids = items.flatMap(({ assignmentID }) => assignmentID ?? []);
  const stored = await tables.AssociatedProducts.getAssociatedProductsForAssignmentIDs(ids);
  return startCheckout(
    items.flatMap((item) => lineOf(item, served.get(item.assignmentID))),
    stored,
  );
}
