/*
 * Turns a task's row into the form that the editor works on, and the form back into columns.
 * openTask gathers the row, the names of what it refers to and the custom fields; for a new task
 * it builds a row that isn't stored yet. saveTask later takes that opened task as its base and
 * writes the edits in one transaction.
 */
import { BoardWorkDurationType } from '@/app/constants/inputs';
import { type DurationInput, type DurationUnit, toMinutes, unitOf } from '@/app/kit/dates/durations';
import { assetTitle } from '@/app/widgets/assets/assetTitle';
import { currentSession } from '@/KorvaneLib/Database/currentSession';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import type { CustomFieldView } from '@/KorvaneLib/Database/tables/forms/CustomFieldsTable';
import type { TaskRow } from '@/KorvaneLib/Database/tables/maintenance/TasksTable';
import type { TaskDetails } from '@/KorvaneLib/Database/tables/maintenance/taskView';
import { daysUntilDue } from '@/KorvaneLib/Database/tables/maintenance/workOrderDueText';

/** A chosen row. One that isn't on the device has an id and no name. */
export interface Choice {
  id: string;
  name: string;
}

export interface TaskForm {
  description: string;
  /**
   * A number is the stored count of minutes, whatever the unit; a string is what the person typed,
   * in the chosen unit.
   */
  estimate: DurationInput;
  unit: DurationUnit;
  /** With its region, which the task follows unless it has one of its own. */
  asset: (Choice & { region: Choice | null }) | null;
  section: Choice | null;
  component: Choice | null;
  explicitRegion: Choice | null;
  assignees: readonly string[];
  customFields: readonly CustomFieldView[];
}

/** Which task is edited, or where a new one goes. */
export type TaskTarget =
  | { taskID: string }
  | { taskID?: undefined; workOrderID: string; boardID?: string | null; boardColumnID?: string | null };

/**
 * The form as it was opened, with the row it came from. It must be kept unchanged until the save,
 * which compares with it.
 */
export interface OpenedTask extends TaskForm {
  row: TaskRow;
  isNew: boolean;
}

const { HOURS, MINUTES } = BoardWorkDurationType;

/**
 * An id that is missing or blank means no choice. An id without a known name is kept with an empty
 * one, so that saving doesn't drop a reference whose row is absent.
 */
const choice = (id: string | null | undefined, name: string | null | undefined): Choice | null =>
  id?.trim() ? { id, name: name ?? '' } : null;

/**
 * A component without a name is shown by its application type, with name and description joined by
 * a dash. A new task has no details yet, so only ids from its row can count here.
 */
function references(row: TaskRow, details: TaskDetails | undefined) {
  const asset = choice(row.assetID, details?.asset.name);
  const type = [details?.applicationType.name, details?.applicationType.desc].filter(Boolean).join(' - ');
  return {
    asset: asset && { ...asset, region: choice(details?.assetRegion.id, details?.assetRegion.name) },
    // A task on a component lies in the component's section.
    section: choice(row.assetSectionID ?? details?.assetSection.id, details?.assetSection.name),
    component: choice(row.componentID, details?.component.name || type),
    explicitRegion: choice(row.regionID, details?.taskRegion.name),
  };
}

/** Null for one that is deleted or unknown. */
export async function readAsset(assetID: string | null | undefined): Promise<TaskForm['asset']> {
  const asset = assetID ? await tables.Asset.getAssetView(assetID) : null;
  return (
    asset && {
      id: asset.assetID!,
      name: assetTitle(asset),
      region: choice(asset.regionID, asset.regionName),
    }
  );
}

export async function openTask(
  target: TaskTarget,
  employeeID: string | null | undefined,
): Promise<OpenedTask> {
  const { Tasks, WorkOrders, CustomFields } = tables;
  const { taskID, ...place } = target;
  const workOrder = target.taskID === undefined ? await WorkOrders.getEntity(target.workOrderID) : null;
  // Only a due date after today is taken over. For one that is today, past or not set, the new
  // record's own date stays.
  const isDueLater = (daysUntilDue(workOrder?.nextDue) ?? 0) > 0;
  // Later spreads win: the work order's due date and the given place on the board replace what the
  // new record came with.
  const row = taskID
    ? await Tasks.getEntity(taskID)
    : {
        ...(await Tasks.getNewRecord(currentSession()?.userID)),
        ...(isDueLater && { dueOn: workOrder!.nextDue }),
        ...place,
        createdByEmployeeID: employeeID ?? null,
      };
  if (!row) throw new Error(`There is no task ${taskID}`);
  const [view] = taskID ? await Tasks.getTaskViewsByIDs([taskID]) : [];
  // A new task starts with an empty estimate even if its record has one, while a stored 0 stays 0.
  // The asset comes after the references because it has to replace the null that they give for a
  // new task.
  return {
    row,
    isNew: !taskID,
    description: row.description ?? '',
    estimate: (taskID && row.estimatedTaskDurationMinutes) ?? '',
    unit: unitOf(view?.isWorkedDurationMinutes, MINUTES),
    ...references(row, view?.taskDetails),
    // Work is added for the machine that the work order is about.
    ...(!taskID && { asset: await readAsset(workOrder?.assetID) }),
    assignees: (row.directlyResponsibleIndividualIDs as string[]).filter((id) => id?.trim()),
    customFields: await CustomFields.getCustomFieldViewWithValuesByTask(row),
  };
}

type Estimate = Pick<TaskForm, 'estimate' | 'unit'>;

/**
 * Rounding happens in the text alone: 20 minutes show as 0.33 hours, and the estimate itself
 * remains 20. What was typed is shown as it is.
 */
export const estimateText = ({ estimate, unit }: Estimate): string =>
  typeof estimate === 'number' && unit === HOURS ? (estimate / 60).toFixed(2) : String(estimate);

/** Null when it can't be read. Minutes have no fractions. */
export const estimatedMinutes = ({ estimate, unit }: Estimate): number | null =>
  unit === MINUTES && String(estimate).includes('.') ? null : toMinutes(estimate || '0', unit);

/** What would be stored. */
export const columnsOf = (form: TaskForm) => ({
  description: form.description,
  assetID: form.asset?.id ?? null,
  assetSectionID: form.section?.id ?? null,
  componentID: form.component?.id ?? null,
  regionID: form.explicitRegion?.id ?? null,
  estimatedTaskDurationMinutes: estimatedMinutes(form),
  directlyResponsibleIndividualIDs: [...form.assignees],
});

/** Of a stored task only what differs from the form as it opened is written. */
export function saveTask(opened: OpenedTask, form: TaskForm): Promise<void> {
  const { row, isNew } = opened;
  // The opened form goes through the same conversion as the edited one, so a difference comes from
  // an edit and not from the conversion.
  const base = { ...row, ...columnsOf(opened) };
  return inTransaction(async ({ Tasks, CustomFields }) => {
    // Only a new task is given a place in its column; an edit leaves the place of a stored one
    // alone.
    const place = isNew ? await Tasks.placeInColumn(row.workOrderID, row.boardColumnID) : {};
    // A null base means that there is no earlier state to compare with. The form's columns are
    // spread last and so win over the row.
    await Tasks.saveEdited(isNew ? null : base, { ...row, ...place, ...columnsOf(form) });
    // A new task has its id from the record that openTask made, so its custom values can be saved
    // along with it.
    await CustomFields.saveCustomFieldViewsWithValues(form.customFields, row.taskID!, Tasks);
  });
}
