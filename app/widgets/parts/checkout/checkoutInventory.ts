import { EntityTypeID } from '@/app/constants/entityTypes';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { inTransaction, type Tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { AssociatedProductRow } from '@/KorvaneLib/Database/tables/inventory/AssociatedProductsTable';
import { heldOf, roundQuantity, takenWith } from '@/KorvaneLib/Database/tables/inventory/checkOuts';
import type { CheckoutRow, CheckoutRows } from './checkout';
import { planTaken } from './planTaken';

/** What a stored row holds of its place's stock is added, or with -1 given back. */
async function reserve({ StockroomPartTable }: Tables, row: AssociatedProductRow | null, sign: 1 | -1) {
  if (!row?.stockroomPartID || row.deleted) return;
  const held = heldOf(row);
  if (held > 0) await StockroomPartTable.adjustStock(row.stockroomPartID, { reserved: sign * held });
}

/** What the person has done to a row, done to it as it is stored by now. */
async function checkOut(
  tables: Tables,
  row: CheckoutRow,
  updatedOn: string,
  isPlanInView: boolean,
): Promise<void> {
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
  if (!isPlanInView && row.type === EntityTypeID.TASKS) await planTaken(tables, saved, added);
}

/**
 * Stores a check-out whole or not at all. Quantities are counted: what was added or taken away here is done to the rows as
 * they are stored at this moment, and a second submit finds nothing left to do. A place that isn't on the device is skipped.
 * What somebody takes beyond a plan that he sees are spares, and stay out until they are brought back.
 */
export async function checkoutInventory(
  entries: readonly CheckoutRows[],
  { isPlanInView = true } = {},
): Promise<void> {
  const updatedOn = serverTime();
  const rows = entries
    .flatMap(({ associatedProducts }) => associatedProducts)
    .filter((row) => row.stockroomPartID || !row.isNowhere);
  const ofTasks = rows.filter(({ type }) => type === EntityTypeID.TASKS);
  await inTransaction(async (tables) => {
    for (const row of rows) await checkOut(tables, row, updatedOn, isPlanInView);
    await tables.AssociatedProducts.updateConsumedValue(
      ofTasks.map((row) => ({ taskID: row.associationID })),
    );
  });
  for (const { base, taken, stockroomPartID } of rows)
    Object.assign(base, { taken: taken ?? 0, stockroomPartID });
}
