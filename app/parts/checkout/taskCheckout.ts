import { EntityTypeID } from '@/app/constants/entityTypes';
import {
  type CheckoutEntry,
  type CheckoutLine,
  type ShownPart,
  startCheckout,
} from '@/app/widgets/parts/checkout/checkout';
import { tables } from '@/KorvaneLib/Database/registry';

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
