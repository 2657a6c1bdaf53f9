import { inTransaction } from '@/KorvaneLib/Database/registry';
import type { AssociatedProductView } from '@/KorvaneLib/Database/tables/inventory/associatedProductQueries';
import type { CheckinCounts } from './ProductCheckinItem';

/**
 * Stores what became of the parts that were out, by the ids of their check-out rows. One that the office has deleted
 * meanwhile holds up none of the others; what comes back tells of it.
 */
export function saveCheckIn(
  rows: readonly AssociatedProductView[],
  counted: Readonly<Record<string, CheckinCounts>>,
): Promise<string[]> {
  return inTransaction(async ({ AssociatedProducts }) => {
    const refused: string[] = [];
    for (const row of rows) {
      const counts = counted[row.associatedProductID!];
      if (!counts) continue;
      const refusal = await AssociatedProducts.whyClosed(row.associatedProductID);
      if (refusal) refused.push(`${row.name ?? ''}: ${refusal.message}`);
      else await AssociatedProducts.saveEdited(row, { ...row, ...counts });
    }
    return refused;
  });
}
