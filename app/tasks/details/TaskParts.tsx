/*
 * Connects the planned parts of a task to the database. TaskProductSection does the drawing and
 * reports back: a new quantity goes to saveQuantity, and added parts and purchase requests go to
 * saveAdded. The parent owns isAdding and is told through onAdded when to clear it.
 */
import { attempt } from '@/app/kit/hooks/useAction';
import { useLasting } from '@/app/kit/windows/useLasting';
import { type AddedTaskProducts, TaskProductSection } from '@/app/parts/planning/TaskProductSection';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import type { TaskProductRow } from '@/KorvaneLib/Database/tables/maintenance/taskCompletionQueries';

interface TaskPartsProps {
  taskID: string;
  products: readonly TaskProductRow[];
  isAdding: boolean;
  onAdded: () => void;
}

const saveQuantity = (part: TaskProductRow, quantity: number | null) =>
  attempt('TaskDetails.quantity', () => tables.ProductUsage.changeTotal(part, quantity));

/**
 * Parts and requests share one transaction, so a failure in any of them keeps none of the
 * additions.
 */
const saveAdded = ({ parts, por }: AddedTaskProducts) =>
  inTransaction(async ({ ProductUsage, PurchaseOrderRequests }) => {
    for (const part of parts) await ProductUsage.savePlanned(part);
    // The new record supplies the defaults and the request is spread last, so its own fields win.
    for (const request of por)
      await PurchaseOrderRequests.saveEntity({ ...(await PurchaseOrderRequests.getNewRecord()), ...request });
  });

/** The parts that are planned for a task. */
export function TaskParts({ taskID, products: stored, isAdding, onAdded }: TaskPartsProps) {
  const products = useLasting(stored);
  // While adding, the section is shown even for a task without parts; otherwise there would be no
  // place to add the first one.
  return products.length > 0 || isAdding ? (
    <TaskProductSection
      taskID={taskID}
      taskProducts={products}
      showAddPart={isAdding}
      onQuantityChanged={saveQuantity}
      onProductsAddedEvent={saveAdded}
      clearShowAddPartEvent={onAdded}
    />
  ) : null;
}
