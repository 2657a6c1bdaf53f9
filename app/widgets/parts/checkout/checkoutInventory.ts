import { EntityTypeID } from '@/app/constants/entityTypes';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { inTransaction, type Tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { AssociatedProductRow } from '@/KorvaneLib/Database/tables/inventory/AssociatedProductsTable';
import { heldOf, roundQuantity, takenWith } from '@/KorvaneLib/Database/tables/inventory/checkOuts';
import type { CheckoutRow, CheckoutRows } from './checkout';

/** What a stored row holds of its place's stock is added, or with -1 given back. */
async function reserve({ StockroomPartTable }: Tables, row: AssociatedProductRow | null, sign: 1 | -1) {
  if (!row?.stockroomPartID || row.deleted) return;
  const held = heldOf(row);
  if (held > 0) await StockroomPartTable.adjustStock(row.stockroomPartID, { reserved: sign * held });
}

/** What the person has done to a row, done to it as it is stored by now. */
async function checkOut(tables: Tables, row: CheckoutRow, updatedOn: string): Promise<void> {
  const { associatedProductID, stockroomPartID, base } = row;
  const table = tables.AssociatedProducts;
  const added = roundQuantity((row.taken ?? 0) - base.taken);
  const isMoved = !isSameID(stockroomPartID, base.stockroomPartID);
  const stored = await table.getEntity(associatedProductID);
  // A row of which nothing was taken would be an empty one at the office.
  if (added === 0 && !(stored && isMoved)) return;
  if (!stored && row.type === EntityTypeID.TASKS) await tables.Tasks.refuseIfClosed(row.associationID);
  if (added > 0 && row.type === EntityTypeID.JOBS) await tables.Jobs.refuseIfClosed(row.associationID);
  const saved = stored
    ? await table.changeEntity(associatedProductID, {
        ...(added !== 0 && { taken: takenWith(stored, added) }),
        ...(isMoved && { stockroomPartID }),
        updatedOn,
      })
    : await table.saveEdited(null, { ...row, taken: added, updatedOn });
  await reserve(tables, stored, -1);
  await reserve(tables, saved, 1);
}

/**
 * Stores a check-out whole or not at all. Quantities are counted: what was added or taken away here is done to the rows as
 * they are stored at this moment, and a second submit finds nothing left to do. A place that isn't on the device is skipped.
 * What finished work has needed is used at once; spares stay out until they are brought back.
 */
export async function checkoutInventory(entries: readonly CheckoutRows[]): Promise<void> {
  const updatedOn = serverTime();
  const rows = entries
    .flatMap(({ associatedProducts }) => associatedProducts)
    .filter((row) => row.stockroomPartID || !row.isNowhere);
  const idsOf = (workType: number) => [
    ...new Set(rows.flatMap(({ type, associationID }) => (type === workType ? associationID! : []))),
  ];
  await inTransaction(async (tables) => {
    for (const row of rows) await checkOut(tables, row, updatedOn);
    await tables.AssociatedProducts.updateConsumedValue(
      idsOf(EntityTypeID.TASKS).map((taskID) => ({ taskID, unplanned: 0 })),
    );
    await tables.AssociatedProducts.billSigned(idsOf(EntityTypeID.JOBS));
  });
  for (const { base, taken, stockroomPartID } of rows)
    Object.assign(base, { taken: taken ?? 0, stockroomPartID });
}
