import { useEffect, useRef, useState } from 'react';

import { attempt } from '@/app/kit/hooks/useAction';
import { usePendingWrite } from '@/app/kit/hooks/usePendingWrite';
import { useKept } from '@/app/kit/windows/useKept';
import {
  type AddedTaskProducts,
  type EditedTaskProduct,
  TaskProductSection,
} from '@/app/parts/planning/TaskProductSection';
import { inTransaction } from '@/KorvaneLib/Database/registry';
import type { TaskProductRow } from '@/KorvaneLib/Database/tables/maintenance/taskCompletionQueries';
import { UNTIL_LEFT } from './TaskDetailsTimeSection';

interface TaskPartsProps {
  taskID: string;
  products: readonly TaskProductRow[];
  isAdding: boolean;
  onAdded: () => void;
}

type Quantities = ReadonlyMap<string, number | null>;

const saveQuantities = (quantities: Quantities) =>
  inTransaction(async ({ ProductUsage }) => {
    for (const [id, totalVolumeUsed] of quantities) await ProductUsage.changeEntity(id, { totalVolumeUsed });
  });

const saveAdded = ({ parts, por }: AddedTaskProducts) =>
  inTransaction(async ({ ProductUsage, PurchaseOrderRequests }) => {
    for (const part of parts) await ProductUsage.saveEntity({ ...part });
    for (const request of por)
      await PurchaseOrderRequests.saveEntity({ ...(await PurchaseOrderRequests.getNewRecord()), ...request });
  });

/** The parts that are planned for a task. A quantity is stored when its field or the screen is left. */
export function TaskParts({ taskID, products: stored, isAdding, onAdded }: TaskPartsProps) {
  const products = useKept(stored);
  const [typed, setTyped] = useState<Quantities>(new Map());
  const unsaved = useRef(new Map<string, number | null>());
  const pending = usePendingWrite(() => {
    const quantities = unsaved.current;
    unsaved.current = new Map();
    return attempt('TaskDetails.quantity', () => saveQuantities(quantities));
  }, UNTIL_LEFT);

  // A field hands on its last value when it goes, which is after this section has.
  const isGone = useRef(false);
  useEffect(() => {
    isGone.current = false;
    return () => void (isGone.current = true);
  }, []);

  const changed = ({ taskProductID, totalVolumeUsed = null }: EditedTaskProduct) => {
    unsaved.current.set(taskProductID, totalVolumeUsed);
    setTyped((now) => new Map(now).set(taskProductID, totalVolumeUsed));
    pending.change(undefined);
    if (isGone.current) void pending.flush();
  };
  const shown = products.map((product) =>
    typed.has(product.taskProductID)
      ? { ...product, totalVolumeUsed: typed.get(product.taskProductID) ?? null }
      : product,
  );
  return products.length > 0 || isAdding ? (
    <TaskProductSection
      taskID={taskID}
      taskProducts={shown}
      showAddPart={isAdding}
      onProductChangedEvent={changed}
      onProductVolumeFocusLostEvent={() => void pending.flush()}
      onProductsAddedEvent={saveAdded}
      clearShowAddPartEvent={onAdded}
    />
  ) : null;
}
