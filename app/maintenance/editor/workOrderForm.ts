import dayjs from 'dayjs';

import { DATE_FORMAT } from '@/app/constants/formats';
import { translator } from '@/app/strings/translator';
import { SelectionListItem } from '@/app/widgets/pickers/SelectionListItem';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import type { CustomFieldView } from '@/KorvaneLib/Database/tables/forms/CustomFieldsTable';
import type { WorkOrderRow } from '@/KorvaneLib/Database/tables/maintenance/WorkOrdersTable';
import type { UserRow } from '@/KorvaneLib/Database/tables/people/UserTable';
import { openBoardID } from '@/KorvaneLib/server/maintenanceBoard';

/** The rows that a work order points to, by the column that does. */
export const references = {
  board: { column: 'boardID', table: 'Boards' },
  asset: { column: 'assetID', table: 'Asset' },
  role: { column: 'recommendedRoleID', table: 'EmployeeRole' },
  region: { column: 'regionID', table: 'Region' },
  location: { column: 'locationID', table: 'Location' },
} as const;

export type Reference = keyof typeof references;

/** A row that isn't on the device has no name. It stays chosen until the person picks another. */
type Choice = { id: string; name: string } | null;

export type WorkOrderFormState = Record<Reference, Choice> & {
  name: string;
  /** A day in `DATE_FORMAT`. */
  dueDate: string | null;
  priority: number | null;
  notes: string;
  customFields: readonly CustomFieldView[];
};

export interface OpenedWorkOrder extends WorkOrderFormState {
  /** Null for a new one. */
  row: WorkOrderRow | null;
  creator: UserRow | null;
  requiresAsset: boolean;
}

/** Which tasks take a work order's new due date. */
export const TaskDueDateUpdate = { DO_NOT_EDIT: 0, UPDATE_INCOMPLETE: 1, UPDATE_ALL: 2 } as const;
export type TaskDueDateAnswer = (typeof TaskDueDateUpdate)[keyof typeof TaskDueDateUpdate];

type Preset = Partial<Pick<WorkOrderRow, 'boardID' | 'assetID'>>;

/** `preset` is for a new work order, which has no id. */
export async function openWorkOrder(
  workOrderID: string | null | undefined,
  preset: Preset = {},
): Promise<OpenedWorkOrder> {
  const row = workOrderID ? await tables.WorkOrders.getEntity(workOrderID) : null;
  if (workOrderID && !row) throw new Error(`There is no work order ${workOrderID}`);
  const given: Partial<WorkOrderRow> = row ?? { ...preset, boardID: await openBoardID(preset.boardID) };
  const lookUp = async (reference: Reference): Promise<Choice> => {
    const id = given[references[reference].column];
    if (!id) return null;
    const table = tables[references[reference].table];
    const found = await table.getEntity(id);
    return { id, name: (found && SelectionListItem.listItemMapper(found, table).name) ?? '' };
  };
  const settings = await tables.TaskCompletionSettings.getTaskCompletionSettings();
  return {
    row,
    creator: row?.createdByID ? await tables.User.getEntity(row.createdByID) : null,
    requiresAsset: Boolean(settings?.workOrderRequiresAsset),
    name: given.name ?? '',
    dueDate: row ? row.nextDue?.slice(0, DATE_FORMAT.length) || null : dayjs().format(DATE_FORMAT),
    priority: given.priority || null,
    notes: given.notes ?? '',
    board: await lookUp('board'),
    asset: await lookUp('asset'),
    role: await lookUp('role'),
    region: await lookUp('region'),
    location: await lookUp('location'),
    customFields: await tables.CustomFields.getCustomFieldViewWithValuesByWorkorder(row),
  };
}

export const dueDateText = (day: string | null): string | null =>
  day && dayjs(day).format(translator('global.datetime.workorderduedate'));

const columnsOf = (form: WorkOrderFormState) => ({
  name: form.name,
  priority: form.priority,
  notes: form.notes,
  boardID: form.board?.id ?? null,
  assetID: form.asset?.id ?? null,
  recommendedRoleID: form.role?.id ?? null,
  regionID: form.region?.id ?? null,
  locationID: form.location?.id ?? null,
});

/** A stored time stays where the day wasn't touched, and where it falls on the chosen day in UTC. */
function nextDueOf(stored: string | null, shownDay: string | null, day: string | null): string | null {
  return day === shownDay || (stored && dayjs.utc(stored).format(DATE_FORMAT) === day) ? stored : day;
}

/** The work order, its custom fields and its tasks' due dates: all or nothing. Of a stored one only what was changed. */
export function saveWorkOrder(
  opened: OpenedWorkOrder,
  form: WorkOrderFormState,
  answer: TaskDueDateAnswer,
): Promise<WorkOrderRow> {
  const { row } = opened;
  return inTransaction(async ({ WorkOrders, CustomFields, Tasks }) => {
    const saved = row
      ? await WorkOrders.saveEdited(
          { ...row, ...columnsOf(opened) },
          { ...row, ...columnsOf(form), nextDue: nextDueOf(row.nextDue, opened.dueDate, form.dueDate) },
        )
      : await WorkOrders.saveWODetailsToDatabase({ ...form, dueDate: dueDateText(form.dueDate) });
    const workOrderID = saved.workOrderID!;
    // Copies: the save writes the id into them, and after a failure the next try has another.
    const fields = form.customFields.map((field) => ({ ...field, fieldValue: { ...field.fieldValue } }));
    await CustomFields.saveCustomFieldViewsWithValues(fields, workOrderID, WorkOrders);
    if (answer === TaskDueDateUpdate.UPDATE_ALL)
      await Tasks.updateAllTaskDueDatesByWorkOrder(workOrderID, saved.nextDue);
    if (answer === TaskDueDateUpdate.UPDATE_INCOMPLETE)
      await Tasks.updateIncompleteTaskDueDatesByWorkOrder(workOrderID, saved.nextDue);
    return saved;
  });
}
