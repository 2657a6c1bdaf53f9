/*
 * Stores a finished completion draft and reports what could no longer be completed. The signature
 * row and the shared completion time are made first; one transaction then reads the picked tasks
 * afresh, chooses those to write, and saves meter readings, signature and tasks in that order.
 * Work orders and consumed parts follow from the saved tasks, so they come after them. Analytics
 * wait until the transaction has succeeded.
 */
import { TrackEvent } from '@/app/constants/events';
import { SERVER_TIME_FORMAT } from '@/app/constants/formats';
import { translator } from '@/app/strings/translator';
import { completionLine } from '@/app/widgets/tasks/completionLine';
import { openTasks, type TaskToComplete } from '@/app/widgets/tasks/taskOperations';
import { holdsID, isSameID, isSet, toNumber } from '@/KorvaneLib/Database/conversions';
import { inTransaction, type Tables, tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import { METERS } from '@/KorvaneLib/Database/tables/assets/AssetTable';
import type { TaskRow } from '@/KorvaneLib/Database/tables/maintenance/TasksTable';
import { trackEvent } from '@/platform/analytics';
import { wordsOf } from '@/platform/wordsOf';
import { shouldTaskToBePatched } from './completionDecision';
import {
  type AssetEntry,
  type CompletionDraft,
  type Meter,
  minutesOf,
  type TaskCompletionRequest,
} from './completionDraft';

/** Only readings that the person changed, and that a higher one from elsewhere hasn't overtaken. */
async function assetPatch({ assetID, original, readings }: AssetEntry, { Asset }: Tables): Promise<void> {
  // The row is read inside the transaction, so the typed readings are compared with today's values
  // and not with those the draft was opened on.
  const stored = await Asset.getEntity(assetID);
  if (!stored || isSet(stored.deleted)) return;
  const changes: Partial<Record<Meter, string>> = {};
  for (const meter of METERS) {
    const reading = toNumber(readings[meter]);
    const before = toNumber(original[meter]);
    if (reading === null || reading === before) continue;
    // Say the draft opened at 3000 and the store now holds 3130. A typed 3080 is overtaken and
    // dropped, while a typed 300 lies below 3000, counts as a correction and is written.
    const isOvertaken = reading > (before ?? 0) && reading < (toNumber(stored[meter]) ?? 0);
    if (!isOvertaken) changes[meter] = String(reading);
  }
  await Asset.changeEntity(assetID, changes);
}

/** Of the open tasks that were picked, what has become of those that aren't written: who has completed them since. */
async function readDoneElsewhere(
  { selectedTaskList }: TaskCompletionRequest,
  written: readonly (string | null)[],
  { Tasks }: Tables,
): Promise<string[]> {
  // Tasks that were already completed when they were picked get no line, since nothing happened to
  // them meanwhile.
  const left = selectedTaskList.filter(
    ({ taskID, completedOn }) => !completedOn && !holdsID(written, taskID),
  );
  const views = await Tasks.getTaskViewsByIDs(left.map(({ taskID }) => taskID));
  return left.map(({ taskID, description }) => {
    const view = views.find((other) => isSameID(other.taskID, taskID));
    // A view that is gone or has no completion time is told as a deletion.
    const fate = view?.completedOn ? completionLine(view) : translator('utils.alerts.messages.deletion');
    return `${wordsOf(description ?? '').trim()}: ${fate}`;
  });
}

/**
 * Stores a completion with all its evidence, and what follows from it, in one transaction: all of it or nothing. A task
 * that somebody else has completed meanwhile stays as it is: a line for each of those is returned.
 */
export async function completeSelectedTasks(
  draft: CompletionDraft,
  request: TaskCompletionRequest,
  employeeID: string | null | undefined,
): Promise<string[]> {
  const { settings, durations } = draft;
  const { selectedStatus, updateTasksWithDiffCompleteStatus = false, workOrderIDsToComplete = [] } = request;
  const completedOn = settings.completedDate ? draft.completedAt.format(SERVER_TIME_FORMAT) : serverTime();
  const signature =
    settings.confirmationSignature && draft.signature
      ? await tables.File.getNewSignatureFile(draft.signature)
      : null;

  const { taskIDs, doneElsewhere } = await inTransaction(async (within) => {
    const { Tasks, File, WorkOrders, AssociatedProducts } = within;
    // Tasks may have changed while the draft stood open, so the open ones are looked up again
    // here. Only IDs in this answer can be written.
    const live = (await openTasks(request.selectedTaskList, within)).map(({ taskID }) => taskID);
    const written: { task: TaskToComplete; stored: TaskRow }[] = [];
    for (const task of draft.tasks) {
      const stored = holdsID(live, task.taskID) ? await Tasks.getEntity(task.taskID) : null;
      // Both are needed: the request allows it, and the task was complete when picked. One that a
      // colleague finished since then gets false and stays untouched.
      const completesAgain = updateTasksWithDiffCompleteStatus && Boolean(task.completedOn);
      if (stored && shouldTaskToBePatched(stored, selectedStatus, completesAgain))
        written.push({ task, stored });
    }

    // Whoever has completed the tasks, the person has read the meters.
    for (const entry of draft.assets) await assetPatch(entry, within);
    if (signature && written.length > 0) await File.saveEntity(signature);
    for (const { task, stored } of written) {
      const taskID = task.taskID!;
      // The fresh row is the base, so other people's edits survive. A finished task keeps its time
      // unless one was picked, and always keeps who completed it.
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
    }
    // Tasks without a work order drop out through the empty array, and the set has each order
    // handled once.
    const workOrderIDs = new Set(written.flatMap(({ stored }) => stored.workOrderID || []));
    for (const workOrderID of workOrderIDs) await WorkOrders.completeWorkOrderIfNeeded(workOrderID);
    // These rows were read before the save, so an empty time means the task was open until now. A
    // finished task that only changes column consumes nothing again.
    await AssociatedProducts.updateConsumedValue(
      written.filter(({ stored }) => !stored.completedOn).map(({ stored: { taskID } }) => ({ taskID })),
    );
    const taskIDs = written.map(({ task }) => task.taskID);
    return { taskIDs, doneElsewhere: await readDoneElsewhere(request, taskIDs, within) };
  });

  trackEvent(TrackEvent.TASKS_COMPLETED, { completedCount: taskIDs.length, taskIDs: taskIDs.join() });
  if (workOrderIDsToComplete.length > 0) {
    trackEvent(TrackEvent.WORK_ORDERS_COMPLETE, {
      completedCount: workOrderIDsToComplete.length,
      workOrderIDs: workOrderIDsToComplete.join(),
    });
  }
  return doneElsewhere;
}
