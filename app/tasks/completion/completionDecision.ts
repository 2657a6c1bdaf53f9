import { GlobalSettings } from '@/app/constants/seededIDs';
import { DatabaseBase } from '@/KorvaneLib/Database/DatabaseBase';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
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

/** Whether less of some planned part has left the stock than these tasks need. */
export async function arePartsLacking(tasks: readonly Pick<TaskRow, 'taskID'>[]): Promise<boolean> {
  const checkOuts = await tables.Tasks.getTaskCheckout(tasks.map(({ taskID }) => taskID!));
  return checkOuts.some(({ requiresCheckout }) => requiresCheckout);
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

  return (await isCheckoutRequired()) && (await arePartsLacking(tasks))
    ? SHOW_CHECKOUT_MODAL
    : QUICK_COMPLETE;
}
