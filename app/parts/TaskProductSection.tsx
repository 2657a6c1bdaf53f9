/*
 * Declares what passes between a task and its section of products: edited rows go up one by one,
 * new ones together as `AddedTaskProducts`. The component itself renders `ComingSoon` and reads
 * none of its props.
 */
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ProductUsageRow } from '@/KorvaneLib/Database/tables/inventory/ProductUsageTable';
import type { PurchaseOrderRequestRow } from '@/KorvaneLib/Database/tables/inventory/PurchaseOrderRequests';
import type { TaskProductRow } from '@/KorvaneLib/Database/tables/maintenance/taskCompletionQueries';

/** `changed`: its total was edited and isn't stored yet. */
export type EditedTaskProduct = TaskProductRow & { changed?: boolean };

/** New rows, which the owner saves. */
export interface AddedTaskProducts {
  parts: readonly ProductUsageRow[];
  por: readonly PurchaseOrderRequestRow[];
}

/**
 * Only `taskProducts` and `showAddPart` may be left out; a caller must supply all four handlers.
 */
interface TaskProductSectionProps {
  taskID: string;
  taskProducts?: readonly EditedTaskProduct[];
  showAddPart?: boolean;
  onProductChangedEvent: (product: EditedTaskProduct) => void;
  onProductVolumeFocusLostEvent: (product: EditedTaskProduct) => void;
  onProductsAddedEvent: (added: AddedTaskProducts) => void;
  clearShowAddPartEvent: () => void;
}

export const TaskProductSection = (_: TaskProductSectionProps) => <ComingSoon />;
