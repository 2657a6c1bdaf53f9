import { isSameID } from '@/KorvaneLib/Database/conversions';
import { inTransaction } from '@/KorvaneLib/Database/registry';
import type { AssociatedProductView } from '@/KorvaneLib/Database/tables/inventory/associatedProductQueries';
import { roundQuantity } from '@/KorvaneLib/Database/tables/inventory/checkOuts';
import type { CheckinCounts } from './ProductCheckinItem';

/**
 * Stores what became of the parts that were out, by the ids of their check-out rows: what was counted here is added to
 * what colleagues have brought back meanwhile. A row that the office has deleted holds up none of the others; what comes
 * back tells of it.
 */
export async function saveCheckIn(
  rows: readonly AssociatedProductView[],
  counted: Readonly<Record<string, CheckinCounts>>,
): Promise<string[]> {
  const edited = rows.filter((row) => counted[row.associatedProductID!]);
  const refused = await inTransaction(async (tables) => {
    const { AssociatedProducts } = tables;
    const refusals: string[] = [];
    for (const row of edited) {
      const counts = counted[row.associatedProductID!]!;
      const refusal = await AssociatedProducts.whyClosed(row.associatedProductID);
      if (refusal) {
        refusals.push(`${row.name ?? ''}: ${refusal.message}`);
        continue;
      }
      await AssociatedProducts.changeEntity(row.associatedProductID!, (stored) => {
        const withAdded = (column: 'consumed' | 'checkedIn') => {
          const added = (counts[column] ?? row[column] ?? 0) - (row[column] ?? 0);
          return Math.max(roundQuantity((stored[column] ?? 0) + added), 0);
        };
        return { consumed: withAdded('consumed'), checkedIn: withAdded('checkedIn') };
      });
    }
    // The task may have been completed with what comes back.
    await AssociatedProducts.updateConsumedValue(
      edited.map(({ associationID: taskID, productID }) => ({
        taskID,
        productID,
        isCounted: edited.some(
          (row) =>
            isSameID(row.productID, productID) && counted[row.associatedProductID!]!.consumed !== undefined,
        ),
      })),
    );
    return refusals;
  });
  // A second submit finds nothing left to do.
  for (const row of edited) Object.assign(row, counted[row.associatedProductID!]);
  return refused;
}
