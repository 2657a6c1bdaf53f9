import { EntityTypeID } from '@/app/constants/entityTypes';
import { inTransaction, type Tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { AssociatedProductRow } from '@/KorvaneLib/Database/tables/inventory/AssociatedProductsTable';
import { roundQuantity, settledOf } from '@/KorvaneLib/Database/tables/inventory/checkOuts';
import type { CheckoutRow, CheckoutRows } from './checkout';

/** What a stored row holds of its place's stock is added, or with -1 given back. */
async function reserve({ StockroomPartTable }: Tables, row: AssociatedProductRow | null, sign: 1 | -1) {
  if (!row?.stockroomPartID || !row.taken || row.deleted) return;
  await StockroomPartTable.adjustStock(row.stockroomPartID, { reserved: sign * row.taken });
}

/** What a line item takes over is no longer taken for its job as a whole. Some of that may have come back meanwhile. */
async function takeOver(tables: Tables, { takenOver, taken }: CheckoutRow, updatedOn: string): Promise<void> {
  const stored = takenOver && (await tables.AssociatedProducts.getEntity(takenOver.associatedProductID));
  if (!stored || stored.deleted) return;
  const held = Math.max((stored.taken ?? 0) - settledOf(stored), 0);
  const rest = roundQuantity((stored.taken ?? 0) - Math.min(taken ?? 0, takenOver.quantity, held));
  const saved = await tables.AssociatedProducts.changeEntity(
    takenOver.associatedProductID,
    rest > 0 ? { taken: rest, updatedOn } : { deleted: 1, updatedOn },
  );
  await reserve(tables, stored, -1);
  await reserve(tables, saved, 1);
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
        if (!stored) await takeOver(tables, row, updatedOn);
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
