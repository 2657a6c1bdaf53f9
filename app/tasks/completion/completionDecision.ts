import { GlobalSettings } from '@/app/constants/seededIDs';
import { reaches, sumOf } from '@/app/widgets/parts/quantities';
import { DatabaseBase } from '@/KorvaneLib/Database/DatabaseBase';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssociatedProductRow } from '@/KorvaneLib/Database/tables/inventory/AssociatedProductsTable';
import { keptOf } from '@/KorvaneLib/Database/tables/inventory/checkOuts';
import type { TaskProductRow } from '@/KorvaneLib/Database/tables/maintenance/taskCompletionQueries';
import type { TaskRow } from '@/KorvaneLib/Database/tables/maintenance/TasksTable';

export const TaskCompletionTypes = {
  NO_TASKS: 'notasks',
  SHOW_COMPLETION_MODAL: 'showcompletionmodal',
  SHOW_CHECKOUT_MODAL: 'showcheckoutmodal',
  QUICK_COMPLETE: 'quickcomplete',
} as const;

export type TaskCompletionType = (typeof TaskCompletionTypes)[keyof typeof TaskCompletionTypes];

/** The column in which tasks are completed. A board may lack one. */
export interface SelectedStatus {
  boardColumnID: string | null;
  boardStatusID: string | null;
}

/** A completed task is completed again only to move it to another complete column, and only when that was asked for. */
export function shouldTaskToBePatched(
  task: Pick<TaskRow, 'completedOn' | 'boardColumnID'>,
  status: SelectedStatus | null | undefined,
  completesAgain: boolean,
): boolean {
  return (
    !task.completedOn ||
    Boolean(status && completesAgain && !isSameID(task.boardColumnID, status.boardColumnID))
  );
}

/** Only this very text counts here, where the store takes it in any letter case. */
async function isCheckoutRequired(): Promise<boolean> {
  const [setting] = await DatabaseBase.getFilteredData<{ value: string | null }>({
    table: tables.GlobalSettings,
    filter: new Filter('settingID', GlobalSettings.REQUIRE_PART_CHECKOUT_SETTING_ID).and([
      new Filter('deleted', 0),
    ]),
  });
  return setting?.value === 'true';
}

/** What completing these tasks needs of the person: inputs, the check-out of parts, or nothing. */
export async function getTaskCompletionType(
  tasks: readonly Pick<TaskRow, 'taskID'>[],
  userID: string,
): Promise<TaskCompletionType> {
  const { NO_TASKS, SHOW_COMPLETION_MODAL, SHOW_CHECKOUT_MODAL, QUICK_COMPLETE } = TaskCompletionTypes;
  if (tasks.length === 0) return NO_TASKS;
  const settings = await tables.TaskCompletionSettings.getTaskCompletionSettings();
  if (settings?.completedDate || settings?.taskDuration || settings?.confirmationSignature)
    return SHOW_COMPLETION_MODAL;

  const taskIDs = tasks.map(({ taskID }) => taskID!);
  const details = await tables.Tasks.getTasksCompletionDetails(taskIDs, userID);
  const asksForReadings = settings?.assetHours || settings?.assetMileage;
  const needsInput = details.some(
    ({ hasAsset, missingScan, missingForm }) =>
      missingForm || (hasAsset && (asksForReadings || (settings?.requireProofOfPresence && missingScan))),
  );
  if (needsInput) return SHOW_COMPLETION_MODAL;

  if (!(await isCheckoutRequired())) return QUICK_COMPLETE;
  const checkOuts = await tables.Tasks.getTaskCheckout(taskIDs);
  return checkOuts.some(({ requiresCheckout }) => requiresCheckout) ? SHOW_CHECKOUT_MODAL : QUICK_COMPLETE;
}

interface CheckoutRequest {
  productID: string | null;
  /** The task that the part is for. */
  associationID: string | null;
  requestedQuantity: number;
}

/** Whether enough has left the stock for each request: what came back doesn't count. */
const validateCheckoutQuantities = (
  requests: readonly CheckoutRequest[],
  records: readonly AssociatedProductRow[],
): boolean =>
  requests.every(({ productID, associationID, requestedQuantity }) => {
    const taken = records.filter(
      (record) => isSameID(record.productID, productID) && isSameID(record.associationID, associationID),
    );
    return reaches(sumOf(taken.map(keptOf)), requestedQuantity);
  });

/** Whether all that is planned was taken out of stock. A part that a task plans twice is needed twice. */
export async function validateProductCheckedOut(parts: readonly TaskProductRow[]): Promise<boolean> {
  const requests = new Map<string, CheckoutRequest>();
  for (const { taskID, productID, totalVolumeUsed } of parts) {
    const key = `${taskID} ${productID}`.toLowerCase();
    const requestedQuantity = (requests.get(key)?.requestedQuantity ?? 0) + (totalVolumeUsed ?? 0);
    requests.set(key, { productID, associationID: taskID, requestedQuantity });
  }
  const rows = await tables.AssociatedProducts.getAssociatedProductsForTaskProducts(
    parts.map(({ taskProductID }) => taskProductID),
  );
  const records = new Map(rows.map((row) => [row.associatedProductID, row]));
  return validateCheckoutQuantities([...requests.values()], [...records.values()]);
}
