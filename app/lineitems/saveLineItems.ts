import { ImageType } from '@/app/constants/seededIDs';
import { asRow, type LineItem } from '@/app/widgets/lineitems/records';
import { idsOf } from '@/KorvaneLib/Database/conversions';
import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import { inTransaction, type Tables } from '@/KorvaneLib/Database/registry';
import type { PurchaseOrderRequestRow } from '@/KorvaneLib/Database/tables/inventory/PurchaseOrderRequests';
import type { AssignmentRow } from '@/KorvaneLib/Database/tables/jobs/AssignmentsTable';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';

/** Saves a new line item after all that it points to: its collection, the stock taken for it, its receipts. */
export async function saveNewLineItem(within: Tables, item: LineItem): Promise<AssignmentRow> {
  const { newAssignmentCollection: collection, associatedProducts = [], images = [] } = item;
  const assignmentCollectionID = (collection ?? item).assignmentCollectionID;
  if (collection) {
    await within.AssignmentCollections.saveEntity({
      ...(await within.AssignmentCollections.getNewRecord()),
      ...collection,
    });
    for (const product of associatedProducts) {
      await within.AssociatedProducts.saveEntity({
        ...(await within.AssociatedProducts.getNewRecord()),
        ...product,
        assignmentCollectionID: assignmentCollectionID!,
      });
      // Billing gives the reservation back, so what is added as taken must hold one.
      const { stockroomPartID, taken } = product;
      if (stockroomPartID && taken)
        await within.StockroomPartTable.adjustStock(stockroomPartID, { reserved: taken });
    }
  }
  if (images.length > 0)
    await within.File.saveNewFiles(
      images.map((image) => ({ ...image, imageTypeID: ImageType.nodeImage.id })),
    );
  return within.Assignments.saveEdited(null, {
    ...(await within.Assignments.getNewRecord()),
    ...asRow(item),
    assignmentCollectionID: assignmentCollectionID ?? null,
    fileIDs: [...idsOf(item.fileIDs), ...images.map(({ fileID }) => fileID!)],
  });
}

export type PurchaseRequest = Entity<PurchaseOrderRequestRow>;

export async function savePurchaseOrderRequests(
  within: Tables,
  requests: readonly PurchaseRequest[],
): Promise<void> {
  for (const request of requests)
    await within.PurchaseOrderRequests.saveEntity({
      ...(await within.PurchaseOrderRequests.getNewRecord()),
      ...request,
    });
}

/**
 * Adds line items to a job, with the requests for what isn't in stock: all of it, or nothing. A cancelled job takes only
 * what was bought for it: that has happened.
 */
export function addToJob(
  { jobID, clientID }: JobRow,
  items: readonly LineItem[],
  { requests = [], isBought = false }: { requests?: readonly PurchaseRequest[]; isBought?: boolean } = {},
): Promise<AssignmentRow[]> {
  return inTransaction(async (within) => {
    if (!isBought) await within.Jobs.refuseIfClosed(jobID);
    const saved: AssignmentRow[] = [];
    for (const item of items) {
      const images = item.images?.map((image) => ({ ...image, assignmentID: item.assignmentID }));
      saved.push(await saveNewLineItem(within, { ...item, jobID, clientID, images }));
    }
    await savePurchaseOrderRequests(within, requests);
    return saved;
  });
}
