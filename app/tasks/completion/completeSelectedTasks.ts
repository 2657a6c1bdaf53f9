import { TrackEvent } from '@/app/constants/events';
import { SERVER_TIME_FORMAT } from '@/app/constants/formats';
import { isSet, toNumber } from '@/KorvaneLib/Database/conversions';
import { inTransaction, type Tables, tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import { trackEvent } from '@/platform/analytics';
import { openTasks } from '@/app/widgets/tasks/taskOperations';
import { shouldTaskToBePatched } from './completionDecision';
import {
  type AssetEntry,
  type CompletionDraft,
  type Meter,
  minutesOf,
  type TaskCompletionRequest,
} from './completionDraft';

/** Only readings that the person changed: an untouched one must not undo a newer one from elsewhere. */
async function assetPatch({ assetID, original, readings }: AssetEntry, { Asset }: Tables): Promise<void> {
  const changes: Partial<Record<Meter, string>> = {};
  for (const meter of ['mileage', 'hours'] as const) {
    const reading = toNumber(readings[meter]);
    if (reading !== null && reading !== toNumber(original[meter])) changes[meter] = String(reading);
  }
  const stored = await Asset.getEntity(assetID);
  if (stored && !isSet(stored.deleted)) await Asset.changeEntity(assetID, changes);
}

/** Stores a completion with all its evidence, and what follows from it, in one transaction: all of it or nothing. */
export async function completeSelectedTasks(
  draft: CompletionDraft,
  request: Omit<TaskCompletionRequest, 'selectedTaskList'>,
  employeeID: string | null | undefined,
): Promise<void> {
  const { settings, tasks, durations } = draft;
  const { selectedStatus, updateTasksWithDiffCompleteStatus = false, workOrderIDsToComplete = [] } = request;
  const completedOn = settings.completedDate ? draft.completedAt.format(SERVER_TIME_FORMAT) : serverTime();
  const signature = settings.confirmationSignature
    ? await tables.File.getNewSignatureFile(draft.signature)
    : null;

  const taskIDs = await inTransaction(async (within) => {
    const { Tasks, File, WorkOrders, AssociatedProducts } = within;
    const open = await openTasks(tasks, within);
    for (const entry of draft.assets) await assetPatch(entry, within);
    if (signature) await File.saveEntity(signature);

    const written: string[] = [];
    const wereOpen: { taskID: string }[] = [];
    const workOrderIDs = new Set<string>();
    for (const task of open) {
      const taskID = task.taskID!;
      const stored = await Tasks.getEntity(taskID);
      // A download may have completed it while the screen was open.
      const completesAgain = updateTasksWithDiffCompleteStatus && Boolean(task.completedOn);
      if (!stored || !shouldTaskToBePatched(stored, selectedStatus, completesAgain)) continue;
      await Tasks.saveEntity({
        ...stored,
        completedOn: (!draft.isTimePicked && stored.completedOn) || completedOn,
        completedByEmployeeID: stored.completedOn ? stored.completedByEmployeeID : (employeeID ?? null),
        // Without a column it would fall off its board.
        ...(await Tasks.placeInColumn(
          stored.workOrderID,
          selectedStatus?.boardColumnID || task.taskBoardColumnID || stored.boardColumnID,
        )),
        ...(signature && { signatureFileID: signature.fileID }),
        ...(taskID in durations && { actualTaskDurationMinutes: minutesOf(task, durations[taskID]) }),
      });
      written.push(taskID);
      if (!stored.completedOn) wereOpen.push({ taskID });
      if (stored.workOrderID) workOrderIDs.add(stored.workOrderID);
    }
    for (const workOrderID of workOrderIDs) await WorkOrders.completeWorkOrderIfNeeded(workOrderID);
    await AssociatedProducts.updateConsumedValue(wereOpen);
    return written;
  });

  trackEvent(TrackEvent.TASKS_COMPLETED, { completedCount: taskIDs.length, taskIDs: taskIDs.join() });
  if (workOrderIDsToComplete.length > 0) {
    trackEvent(TrackEvent.WORK_ORDERS_COMPLETE, {
      completedCount: workOrderIDsToComplete.length,
      workOrderIDs: workOrderIDsToComplete.join(),
    });
  }
}
