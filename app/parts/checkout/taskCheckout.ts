import { EntityTypeID } from '@/app/constants/entityTypes';
import {
  type CheckoutEntry,
  type CheckoutLine,
  getTotalCheckout,
  type ShownPart,
  startCheckout,
} from '@/app/widgets/parts/checkout/checkout';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import { roundQuantity } from '@/KorvaneLib/Database/tables/inventory/checkOuts';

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

/** The tasks plan what was taken for them from now on. It has to come before their completion, which books what is planned. */
export const planAsTaken = (
  taskParts: readonly TaskPart[],
  entries: readonly CheckoutEntry[],
): Promise<void> =>
  inTransaction(async ({ ProductUsage }) => {
    for (const { target, associatedProducts } of entries) {
      let left = getTotalCheckout(associatedProducts);
      for (const { taskProductID, taskID, productID } of taskParts) {
        if (!isSameID(taskID, target.associationID) || !isSameID(productID, target.productID)) continue;
        const planned = (await ProductUsage.getEntity(taskProductID))?.totalVolumeUsed ?? 0;
        const needed = Math.min(planned, left);
        left = roundQuantity(left - needed);
        if (needed < planned) await ProductUsage.changeEntity(taskProductID, { totalVolumeUsed: needed });
      }
    }
  });
