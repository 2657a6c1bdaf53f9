import { EntityTypeID } from '@/app/constants/entityTypes';
import {
  type CheckoutEntry,
  checkoutKey,
  type CheckoutLine,
  type ShownPart,
  startCheckout,
} from '@/app/widgets/parts/checkout/checkout';
import { sumOf } from '@/app/widgets/parts/quantities';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import { keptOf, roundQuantity } from '@/KorvaneLib/Database/tables/inventory/checkOuts';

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
  inTransaction(async ({ ProductUsage, AssociatedProducts }) => {
    const ids = taskParts.map(({ taskProductID }) => taskProductID);
    const rows = await AssociatedProducts.getAssociatedProductsForTaskProducts(ids);
    const left = new Map<string, number>();
    // Those of a part that is planned twice come twice.
    for (const row of new Map(rows.map((one) => [one.associatedProductID, one])).values())
      left.set(checkoutKey(row), sumOf([left.get(checkoutKey(row)), keptOf(row)]));
    for (const { taskProductID, taskID, productID } of taskParts) {
      const key = checkoutKey({ associationID: taskID, productID });
      const planned = (await ProductUsage.getEntity(taskProductID))?.totalVolumeUsed ?? 0;
      const needed = Math.min(planned, left.get(key) ?? 0);
      left.set(key, roundQuantity((left.get(key) ?? 0) - needed));
      if (needed < planned) await ProductUsage.changeEntity(taskProductID, { totalVolumeUsed: needed });
    }
  });
