import type { Dayjs } from 'dayjs';

import { wholeMinute } from '@/app/constants/dates';
import { BoardWorkDurationType } from '@/app/constants/inputs';
import { type DurationUnit, durationText, toMinutes, unitOf } from '@/app/kit/dates/durations';
import type { TaskToComplete } from '@/app/widgets/tasks/taskOperations';
import { isSameID, toNumber } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { METERS } from '@/KorvaneLib/Database/tables/assets/AssetTable';
import type { TaskCompletionSettingsRow } from '@/KorvaneLib/Database/tables/maintenance/TaskCompletionSettingsTable';
import type { UnsubmittedForm } from '@/KorvaneLib/Database/tables/maintenance/taskForms';
import { type SelectedStatus, shouldTaskToBePatched } from './completionDecision';

/** What an opener wants completed. */
export interface TaskCompletionRequest {
  selectedTaskList: readonly TaskToComplete[];
  /** Without one each task goes to its own `taskBoardColumnID`. */
  selectedStatus?: SelectedStatus | null;
  /**
   * Completes again the tasks that stand in another complete column. One that was open when it was picked is left as a
   * colleague has completed it since.
   */
  updateTasksWithDiffCompleteStatus?: boolean;
  /** For the analytics alone: a work order is complete when its tasks are. */
  workOrderIDsToComplete?: readonly string[];
}

export type Meter = (typeof METERS)[number];

/** What is asked of an asset, once for all of its tasks. */
export interface AssetEntry {
  assetID: string;
  /** The first task on it. */
  taskID: string;
  assetName: string;
  /** As they were read, and as they are typed. Only those that the company asks for. */
  original: Partial<Record<Meter, string>>;
  readings: Partial<Record<Meter, string>>;
  isPresent: boolean;
}

/** The evidence of a completion, as far as it has been given. */
export interface CompletionDraft {
  settings: Partial<TaskCompletionSettingsRow>;
  tasks: readonly TaskToComplete[];
  completedAt: Dayjs;
  /** Else a finished task that is moved on keeps the time that it has. */
  isTimePicked?: true;
  /** The typed texts, by task. A duration that wasn't touched stays as it is stored. */
  durations: Readonly<Record<string, string>>;
  assets: readonly AssetEntry[];
  requiredForms: readonly UnsubmittedForm[];
  /** Base64 text of a PNG image. */
  signature: string;
}

/** What is asked of the assets of these tasks. */
async function readAssets(
  tasks: readonly TaskToComplete[],
  settings: CompletionDraft['settings'],
  userID: string,
): Promise<AssetEntry[]> {
  const { assetMileage, assetHours, requireProofOfPresence } = settings;
  if (!assetMileage && !assetHours && !requireProofOfPresence) return [];
  const entries = new Map<string, AssetEntry>();
  for (const { taskID, taskDetails } of tasks) {
    const { id, unitID, name, mileage, hours } = taskDetails.asset;
    if (!id || entries.has(id)) continue;
    const original = {
      ...(assetMileage ? { mileage: mileage ?? '' } : {}),
      ...(assetHours ? { hours: hours ?? '' } : {}),
    };
    const assetName = [unitID, name].filter(Boolean).join(' - ');
    entries.set(id, {
      assetID: id,
      taskID: taskID!,
      assetName,
      original,
      readings: original,
      isPresent: false,
    });
  }
  const presences = requireProofOfPresence
    ? await tables.PresenceAction.getRecentPresenceActionsByAssets([...entries.keys()], userID)
    : [];
  const visited = new Set(presences.map(({ presentAtEntityID }) => presentAtEntityID?.toLowerCase()));
  return [...entries.values()].map((entry) => ({
    ...entry,
    isPresent: visited.has(entry.assetID.toLowerCase()),
  }));
}

/** Reads the tasks anew: the opener's list may be older than a completion, a duration or a reading. */
export async function readCompletionDraft(
  request: TaskCompletionRequest,
  userID: string,
): Promise<CompletionDraft> {
  const { selectedTaskList, selectedStatus, updateTasksWithDiffCompleteStatus = false } = request;
  const settings: CompletionDraft['settings'] =
    (await tables.TaskCompletionSettings.getTaskCompletionSettings()) ?? {};
  const views = await tables.Tasks.getTaskViewsByIDs(selectedTaskList.map(({ taskID }) => taskID));
  const stored = new Map(views.map((view) => [view.taskID, view]));
  const tasks = selectedTaskList.flatMap(({ taskID, taskBoardColumnID, completedOn }) => {
    const task = stored.get(taskID);
    const completesAgain = updateTasksWithDiffCompleteStatus && Boolean(completedOn);
    return task && shouldTaskToBePatched(task, selectedStatus, completesAgain)
      ? [{ ...task, taskBoardColumnID }]
      : [];
  });

  return {
    settings,
    tasks,
    completedAt: wholeMinute(
      tasks.every(({ completedOn }) => completedOn) ? tasks[0]?.completedOn : undefined,
    ),
    durations: {},
    assets: await readAssets(tasks, settings, userID),
    requiredForms: await tables.Tasks.getUnsubmittedRequiredFormsForTasks(tasks.map(({ taskID }) => taskID!)),
    signature: '',
  };
}

const isSameAsset =
  (one: AssetEntry) =>
  (other: AssetEntry): boolean =>
    isSameID(one.assetID, other.assetID);

/** Something is asked of an asset that the person hasn't seen here. */
export const isOnOtherAsset = (before: CompletionDraft, now: CompletionDraft): boolean =>
  now.assets.some((entry) => !before.assets.some(isSameAsset(entry)));

const isSameForm = (one: UnsubmittedForm, other: UnsubmittedForm): boolean =>
  isSameID(one.Task.taskID, other.Task.taskID) &&
  isSameID(one.FormTemplate.formTemplateID, other.FormTemplate.formTemplateID);

/** Whether a form is asked for that nobody has begun. Of one that was begun twice, a draft can go without another. */
export async function isFormMissing(form: UnsubmittedForm): Promise<boolean> {
  const unsubmitted = await tables.Tasks.getUnsubmittedRequiredFormsForTasks([form.Task.taskID]);
  return unsubmitted.some((other) => isSameForm(other, form) && !other.formSubmissionID);
}

export const durationUnitOf = (task: TaskToComplete): DurationUnit =>
  unitOf(task.isWorkedDurationMinutes, BoardWorkDurationType.MINUTES);

export function shownDuration(task: TaskToComplete, typed: string | undefined): string {
  const stored = task.actualTaskDurationMinutes;
  return typed ?? (stored === null ? '' : durationText(stored, durationUnitOf(task)));
}

/** Null as long as there is none, or a text that is no number. Minutes have no fractions. */
export function minutesOf(task: TaskToComplete, typed: string | undefined): number | null {
  if (typed === undefined) return task.actualTaskDurationMinutes;
  const [number, unit] = [toNumber(typed), durationUnitOf(task)];
  const isReadable = number !== null && (unit === BoardWorkDurationType.HOURS || Number.isInteger(number));
  return isReadable ? toMinutes(typed, unit) : null;
}

/**
 * Without the tasks and forms that colleagues have done since, or deleted: nothing more is asked for those. A task may have
 * got another asset, too, and what was read on that isn't known yet.
 */
export async function withNewsOfTasks(draft: CompletionDraft, userID: string): Promise<CompletionDraft> {
  const views = await tables.Tasks.getTaskViewsByIDs(draft.tasks.map(({ taskID }) => taskID));
  const stored = new Map(views.map((view) => [view.taskID, view]));
  const tasks = draft.tasks.flatMap((task) => {
    const now = stored.get(task.taskID);
    return now && (task.completedOn || !now.completedOn) ? [{ ...task, taskDetails: now.taskDetails }] : [];
  });
  const assets = await readAssets(tasks, draft.settings, userID);
  const unsubmitted = await tables.Tasks.getUnsubmittedRequiredFormsForTasks(
    tasks.map(({ taskID }) => taskID!),
  );
  return {
    ...draft,
    tasks,
    assets: assets.map((entry) => draft.assets.find(isSameAsset(entry)) ?? entry),
    // What the person has submitted here stays to be looked at.
    requiredForms: draft.requiredForms.filter(
      (form) => form.isSubmitted || unsubmitted.some((other) => isSameForm(other, form)),
    ),
  };
}

/** Whether anything that the company asks for is missing. */
export function errorsExist({
  settings,
  tasks,
  durations,
  assets,
  requiredForms,
  signature,
}: CompletionDraft): boolean {
  const lacksSomething = ({ readings, isPresent }: AssetEntry) =>
    Object.values(readings).some((text) => toNumber(text) === null) ||
    (settings.requireProofOfPresence && !isPresent);
  return Boolean(
    (settings.confirmationSignature && !signature && tasks.length > 0) ||
    assets.some(lacksSomething) ||
    (settings.taskDuration && tasks.some((task) => minutesOf(task, durations[task.taskID!]) === null)) ||
    requiredForms.some(({ isSubmitted }) => !isSubmitted),
  );
}
