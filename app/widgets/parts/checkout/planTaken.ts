import { sumOf } from '@/app/widgets/parts/quantities';
import { Filter } from '@/KorvaneLib/Database/Filter';
import type { Tables } from '@/KorvaneLib/Database/registry';
import type { AssociatedProductRow } from '@/KorvaneLib/Database/tables/inventory/AssociatedProductsTable';
import { keptOf, roundQuantity } from '@/KorvaneLib/Database/tables/inventory/checkOuts';
import { derivedUUID } from '@/platform/derivedUUID';

/** Each check-out has a planned row of its own, so two people who take the same part are both counted; see `TOTAL_PLANNED`. */
const planIDOf = ({ associatedProductID }: AssociatedProductRow): string => derivedUUID(associatedProductID!);

/** How much of a part is planned for a task, and how much it has. */
export async function planOfPart(
  { AssociatedProducts, ProductUsage }: Tables,
  taskID: string | null,
  productID: string | null,
): Promise<{ planned: number; kept: number }> {
  const checkOuts = await AssociatedProducts.db.getFilteredData<AssociatedProductRow>({
    table: AssociatedProducts,
    filter: new Filter('deleted', 0).and([
      new Filter('associationID', taskID),
      new Filter('productID', productID),
    ]),
  });
  const plans = await ProductUsage.getPlans(taskID, productID);
  return {
    planned: sumOf(plans.map(({ totalVolumeUsed }) => totalVolumeUsed)),
    kept: sumOf(checkOuts.map(keptOf)),
  };
}

/** How much more of its part the task has than it plans; below 0 where it has less. */
async function beyondPlan(tables: Tables, checkOut: AssociatedProductRow): Promise<number> {
  const { planned, kept } = await planOfPart(tables, checkOut.associationID, checkOut.productID);
  return roundQuantity(kept - planned);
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
    taskProductID: planIDOf(checkOut),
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
  const planned = await tables.ProductUsage.getEntity(planIDOf(checkOut));
  if (!planned || planned.deleted) return;
  const lacking = Math.min(returned, -(await beyondPlan(tables, checkOut)));
  if (lacking <= 0) return;
  const totalVolumeUsed = Math.max(roundQuantity((planned.totalVolumeUsed ?? 0) - lacking), 0);
  await tables.ProductUsage.changeEntity(planned.taskProductID!, {
    totalVolumeUsed,
    deleted: totalVolumeUsed === 0,
  });
}
