import { EntityTypeID } from '@/app/constants/entityTypes';
import {
  type CheckoutEntry,
  type CheckoutLine,
  type ShownPart,
  startCheckout,
} from '@/app/widgets/parts/checkout/checkout';
import { sumOf } from '@/app/widgets/parts/quantities';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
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

/**
 * From now on the tasks plan no more of their parts than was taken for them, by whomever. It has to come before their
 * completion, which books as used what is planned.
 */
export const planAsTaken = (taskParts: readonly TaskPart[]): Promise<void> =>
  inTransaction(async ({ AssociatedProducts, ProductUsage }) => {
    for (const part of taskParts) {
      const { taskID, productID } = part;
      const checkOuts = await AssociatedProducts.getCheckOuts(taskID);
      const kept = sumOf(checkOuts.filter((row) => isSameID(row.productID, productID)).map(keptOf));
      const plans = await ProductUsage.getPlans(taskID, productID);
      if (kept < sumOf(plans.map(({ totalVolumeUsed }) => totalVolumeUsed)))
        await ProductUsage.changeTotal(part, Math.max(kept, 0));
    }
  });
