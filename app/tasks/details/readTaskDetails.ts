import { EntityTypeID } from '@/app/constants/entityTypes';
import { BoardStatuses } from '@/app/constants/seededIDs';
import type { FormTemplateSubmissionObject } from '@/app/forms/FormTemplateCell';
import { fullName } from '@/app/widgets/people/names';
import { holdsID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { FormSubmissionView } from '@/KorvaneLib/Database/tables/forms/formSubmissionQueries';
import type { TaskView } from '@/KorvaneLib/Database/tables/maintenance/taskView';

/** A completed task can only go to a complete column, wherever it stands. */
async function getBoardColumns({ workOrderOrTaskBoardID, boardStatusID, completedOn }: TaskView) {
  const columns = workOrderOrTaskBoardID
    ? await tables.BoardColumns.getBoardColumnsNotPending(workOrderOrTaskBoardID)
    : [];
  return completedOn || boardStatusID === BoardStatuses.COMPLETE
    ? columns.filter((column) => column.boardStatusID === BoardStatuses.COMPLETE)
    : columns;
}

/**
 * The templates that nobody has begun, then the forms of the task. A task may ask for one that the office has withdrawn
 * since: no list of forms holds what was made of that, but the task itself knows it.
 */
function inspectionsOf(
  task: TaskView,
  submissions: readonly FormSubmissionView[],
): FormTemplateSubmissionObject[] {
  const begun = submissions.map(({ formTemplateID }) => formTemplateID);
  const templates = new Map(
    [...task.optionalForms, ...task.requiredForms].map((form) => [form.formTemplateID, form]),
  );
  return [
    ...[...templates.values()]
      .filter(({ formTemplateID }) => !holdsID(begun, formTemplateID))
      .map((form) => ({ formTemplate: form, formSubmission: form })),
    ...submissions.map((formSubmission) => ({
      formTemplate: JSON.parse(formSubmission.FormTemplate) as FormTemplateSubmissionObject['formTemplate'],
      formSubmission,
    })),
  ];
}

/** What else the task's messages are about: its work order, and its asset or else the work order's. */
export async function relatedEntities({ workOrderID, assetID: own }: TaskView) {
  const assetID = own ?? (workOrderID && (await tables.Asset.getAssetByWorkOrder(workOrderID))?.assetID);
  return [
    ...(workOrderID ? [{ entityTypeID: EntityTypeID.WORK_ORDER, entityID: workOrderID }] : []),
    ...(assetID ? [{ entityTypeID: EntityTypeID.assets, entityID: assetID }] : []),
  ];
}

/** All that the details of a task show. One that was deleted meanwhile stays as its opener knew it. */
export async function readTaskDetails(opened: TaskView) {
  const taskID = opened.taskID!;
  const [task = opened] = await tables.Tasks.getTaskViewsByIDs([taskID]);
  const [employees, submissions, planned, unplanned, timers, files, customFields, boardColumns] =
    await Promise.all([
      tables.Employee.getEmployeesDirectlyResponsibleByTask(taskID),
      tables.FormSubmission.getFormSubmissionViewsByTask(taskID),
      tables.Tasks.getTaskProductList([taskID]),
      tables.Tasks.getUnplannedParts(taskID),
      tables.Timers.getTimersByTask(taskID),
      tables.File.getFilesForTask(taskID),
      tables.CustomFields.getCustomFieldViewWithValuesByTask(task),
      getBoardColumns(task),
    ]);
  const dri = employees.map(({ employeeID, firstName, lastName }) => ({
    id: employeeID,
    name: fullName({ firstName, lastName }),
  }));
  return {
    task,
    dri,
    inspections: inspectionsOf(task, submissions),
    products: [...planned, ...unplanned],
    timers,
    files,
    customFields,
    boardColumns,
  };
}

export type TaskDetailsData = Awaited<ReturnType<typeof readTaskDetails>>;
