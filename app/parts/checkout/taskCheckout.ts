import { EntityTypeID } from '@/app/constants/entityTypes';
import {
  type CheckoutEntry,
  type CheckoutLine,
  type ShownPart,
  startCheckout,
} from '@/app/widgets/parts/checkout/checkout';
import { planOfPart } from '@/app/widgets/parts/checkout/planTaken';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';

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
  inTransaction(async (tables) => {
    for (const part of taskParts) {
      const { planned, kept } = await planOfPart(tables, part.taskID, part.productID);
      if (kept < planned) await tables.ProductUsage.changeTotal(part, Math.max(kept, 0));
    }
  });
