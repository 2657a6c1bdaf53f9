import { EntityTypeID } from '@/app/constants/entityTypes';
import {
  type CheckoutEntry,
  type CheckoutLine,
  type ShownPart,
  startCheckout,
} from '@/app/widgets/parts/checkout/checkout';
import { sumOf } from '@/app/widgets/parts/quantities';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { inTransaction, type Tables, tables } from '@/KorvaneLib/Database/registry';
import type { AssociatedProductRow } from '@/KorvaneLib/Database/tables/inventory/AssociatedProductsTable';
import { keptOf } from '@/KorvaneLib/Database/tables/inventory/checkOuts';

/** A part as it is planned for a task. */
export interface TaskPart extends ShownPart {
  taskProductID: string;
  taskID: string;
  productID: string | null;
  totalVolumeUsed: number | null;
  unitOfMeasureName: string | null;
}

/** What the check-out of the planned parts of tasks opens with. */
export async function openTaskCheckout(taskParts: readonly TaskPart[]): Promise<CheckoutEntry[]> {
  const ids = taskParts.map(({ taskProductID }) => taskProductID);
  const lines = taskParts.map((part): CheckoutLine => ({
    target: { type: EntityTypeID.TASKS, associationID: part.taskID, productID: part.productID! },
    product: part,
    unitOfMeasureName: part.unitOfMeasureName,
    quantity: part.totalVolumeUsed,
  }));
  return startCheckout(lines, await tables.AssociatedProducts.getAssociatedProductsForTaskProducts(ids));
}

/** How much of a part is planned for a task, and how much it has. */
async function readPlanOf({ AssociatedProducts, ProductUsage }: Tables, { taskID, productID }: TaskPart) {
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

/**
 * From now on the tasks plan no more of their parts than was taken for them, by whomever. It has to come before their
 * completion, which books as used what is planned.
 */
export const planAsTaken = (taskParts: readonly TaskPart[]): Promise<void> =>
  inTransaction(async (tables) => {
    for (const part of taskParts) {
      const { planned, kept } = await readPlanOf(tables, part);
      if (kept < planned) await tables.ProductUsage.changeTotal(part, Math.max(kept, 0));
    }
  });
