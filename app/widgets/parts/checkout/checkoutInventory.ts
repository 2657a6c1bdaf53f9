import { EntityTypeID } from '@/app/constants/entityTypes';
import { inTransaction, type Tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { AssociatedProductRow } from '@/KorvaneLib/Database/tables/inventory/AssociatedProductsTable';
import { roundQuantity, settledOf } from '@/KorvaneLib/Database/tables/inventory/checkOuts';
import type { CheckoutRows } from './checkout';

/** What a stored row holds of its place's stock is added, or with -1 given back. */
async function reserve({ StockroomPartTable }: Tables, row: AssociatedProductRow | null, sign: 1 | -1) {
  if (!row?.stockroomPartID || !row.taken || row.deleted) return;
  await StockroomPartTable.adjustStock(row.stockroomPartID, { reserved: sign * row.taken });
}

/**
 * What a line item takes over is no longer taken for its job as a whole. Gives how much that was: some of it may have come
 * back meanwhile.
 */
export async function takeOver(tables: Tables, associatedProductID: string, wanted: number): Promise<number> {
  const stored = await tables.AssociatedProducts.getEntity(associatedProductID);
  if (!stored || stored.deleted) return 0;
  const taken = stored.taken ?? 0;
  const quantity = Math.min(wanted, taken - settledOf(stored));
  // What the job has only asked for stays as it is.
  if (quantity <= 0) return 0;
  const rest = roundQuantity(taken - quantity);
  const updatedOn = serverTime();
  const saved = await tables.AssociatedProducts.changeEntity(
    associatedProductID,
    rest > 0 ? { taken: rest, updatedOn } : { deleted: 1, updatedOn },
  );
  await reserve(tables, stored, -1);
  await reserve(tables, saved, 1);
  return quantity;
}

/**
 * Stores a check-out whole or not at all. Stock moves by the difference to the rows as they are stored at this moment,
 * so neither a download in between nor a second try reserves anything twice. A place that isn't on the device is skipped.
 */
export function checkoutInventory(entries: readonly CheckoutRows[]): Promise<void> {
  const updatedOn = serverTime();
  return inTransaction(async (tables) => {
    const table = tables.AssociatedProducts;
    for (const { associatedProducts, deletedAssociatedProducts = [] } of entries) {
      for (const row of associatedProducts) {
        if (!row.stockroomPartID && row.isNowhere) continue;
        const { associatedProductID, stockroomPartID, base } = row;
        const stored = await table.getEntity(associatedProductID);
        // What was used or brought back was taken, whatever the person enters, who may not have seen it yet.
        const entered = roundQuantity((row.taken ?? 0) + (row.checkedIn ?? 0));
        const taken = Math.max(entered, stored ? settledOf(stored) : 0);
        if (!stored && row.type === EntityTypeID.TASKS) await tables.Tasks.refuseIfClosed(row.associationID);
        // What the person has left alone may have been changed by a colleague since.
        const isLeft = base && entered === base.taken && stockroomPartID === base.stockroomPartID;
        const saved = stored
          ? await table.changeEntity(
              associatedProductID,
              isLeft ? { updatedOn } : { stockroomPartID, taken, updatedOn },
            )
          : await table.saveEdited(null, { ...row, taken, updatedOn });
        await reserve(tables, stored, -1);
        await reserve(tables, saved, 1);
        if (!stored && row.takenOver) {
          const { associatedProductID: source, quantity } = row.takenOver;
          await takeOver(tables, source, Math.min(taken, quantity));
        }
      }
      for (const { associatedProductID } of deletedAssociatedProducts) {
        const stored = await table.getEntity(associatedProductID);
        if (!stored) continue;
        await table.changeEntity(associatedProductID, { deleted: 1, updatedOn });
        await reserve(tables, stored, -1);
      }
    }
  });
}
