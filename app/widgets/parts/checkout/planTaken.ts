import { sumOf } from '@/app/widgets/parts/quantities';
import { Filter } from '@/KorvaneLib/Database/Filter';
import type { Tables } from '@/KorvaneLib/Database/registry';
import type { AssociatedProductRow } from '@/KorvaneLib/Database/tables/inventory/AssociatedProductsTable';
import { keptOf, roundQuantity } from '@/KorvaneLib/Database/tables/inventory/checkOuts';
import type { ProductUsageRow } from '@/KorvaneLib/Database/tables/inventory/ProductUsageTable';
import { derivedUUID } from '@/platform/derivedUUID';

/** Each check-out has a planned row of its own, so two people who take the same part are both counted. */
const planOf = ({ associatedProductID }: AssociatedProductRow): string => derivedUUID(associatedProductID!);

/** How much more of its part the task has than it plans; below 0 where it has less. */
async function beyondPlan(
  { AssociatedProducts, ProductUsage }: Tables,
  { associationID, productID }: AssociatedProductRow,
): Promise<number> {
  const ofPart = (column: 'associationID' | 'taskID') =>
    new Filter('deleted', 0).and([new Filter(column, associationID), new Filter('productID', productID)]);
  const checkOuts = await AssociatedProducts.db.getFilteredData<AssociatedProductRow>({
    table: AssociatedProducts,
    filter: ofPart('associationID'),
  });
  const planned = await ProductUsage.db.getFilteredData<ProductUsageRow>({
    table: ProductUsage,
    filter: ofPart('taskID'),
  });
  return roundQuantity(
    sumOf(checkOuts.map(keptOf)) - sumOf(planned.map(({ totalVolumeUsed }) => totalVolumeUsed)),
  );
}

/**
 * What was taken for a task by somebody who didn't see its plan is planned for it, as far as it goes beyond the plan: the
 * task lists it, and its completion uses it.
 */
export async function planTaken(
  tables: Tables,
  checkOut: AssociatedProductRow,
  taken: number,
): Promise<void> {
  const totalVolumeUsed = Math.min(taken, await beyondPlan(tables, checkOut));
  if (totalVolumeUsed <= 0) return;
  const { unitOfMeasureID, vendorID, price, number } =
    (await tables.Products.getEntity(checkOut.productID)) ?? {};
  await tables.ProductUsage.saveEntity({
    ...(await tables.ProductUsage.getNewRecord()),
    taskProductID: planOf(checkOut),
    taskID: checkOut.associationID,
    productID: checkOut.productID,
    unitOfMeasureID,
    vendorID,
    price,
    number,
    totalVolumeUsed,
  });
}

/** What comes back of that isn't planned any more, or the task's completion would ask for it. */
export async function unplanReturned(
  tables: Tables,
  checkOut: AssociatedProductRow,
  returned: number,
): Promise<void> {
  const planned = await tables.ProductUsage.getEntity(planOf(checkOut));
  if (!planned || planned.deleted) return;
  const lacking = Math.min(returned, -(await beyondPlan(tables, checkOut)));
  if (lacking <= 0) return;
  const totalVolumeUsed = Math.max(roundQuantity((planned.totalVolumeUsed ?? 0) - lacking), 0);
  await tables.ProductUsage.changeEntity(planned.taskProductID!, {
    totalVolumeUsed,
    deleted: totalVolumeUsed === 0,
  });
}
