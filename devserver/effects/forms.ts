/*
 * Turns the answers of a submitted form into tasks on the maintenance board. Each such answer
 * yields two rows: the task itself, and a `formTasks` row that ties it to the form, the item and
 * the question. Their IDs are derived from the item, so a repeated submission finds the earlier
 * task. The form's items must be stored before the effect runs, as it reads them from the company.
 */
import { SEEDED_BOARD_ID_MAINTENANCE } from '@/app/constants/seededIDs';
import type { Company, Row } from '@/devserver/Company';
import { questionsOf } from '@/devserver/documents';
import { identifierOf } from '@/devserver/sample/Seed';
import { now, numbered, type Effect } from './Change';

/** The column of the board where new work waits to be done. */
const firstColumn = (company: Company) =>
  company
    .rows('boardColumns')
    .filter((column) => column.boardID === SEEDED_BOARD_ID_MAINTENANCE)
    .find((column) => column.order === 1)?.boardColumnID ?? null;

/** A submitted form raises a task for each answer that asks for work; once, however often it is submitted. */
export const raiseTasks: Effect = (company, { after: form, userID }) => {
  if (!form.isSubmitted) return;
  const items = company.rows('formItems').filter((item) => item.formSubmissionID === form.formSubmissionID);
  for (const item of items.filter((one) => one.shouldSendWorkOrder)) {
    // The same item gives the same ID each time. If the task exists, it is skipped and not
    // rewritten, so what people have changed in it since stays.
    const taskID = identifierOf(`task from ${String(item.formItemID)}`);
    if (company.find('tasks', taskID)) continue;
    const question = questionsOf(company, form.formTemplateID).find(
      ({ componentID }) => componentID === item.componentID,
    )?.question;
    // The asset may be the answer to another question of the form: the first item whose value is
    // the ID of an asset counts for all its tasks.
    const asset = items.map((one) => company.find('assets', one.value)).find(Boolean);
    const createdByEmployeeID = company.find('users', userID)?.employeeID ?? null;
    const stamps = { createdOn: now(), updatedOn: now(), createdByID: userID, deleted: false };
    const task: Row = {
      taskID,
      description: item.taskDesc || `${question ?? ''}: ${String(item.display || item.value)}`,
      dueOn: now(),
      createdByEmployeeID,
      estimatedTaskDurationMinutes: 0,
      assetID: asset?.assetID ?? null,
      regionID: asset?.regionID ?? null,
      boardID: SEEDED_BOARD_ID_MAINTENANCE,
      boardColumnID: firstColumn(company),
      taskSource: 'Form',
      closed: false,
      fileIDs: item.fileIDs ?? [],
      directlyResponsibleIndividualIDs: item.taskDRIs ?? [],
      ...stamps,
    };
    // The task must be stored first, because `numbered` changes the stored row. It has no number
    // yet, so it gets the highest one plus one.
    company.put('tasks', task);
    numbered('taskExternalMessagingID')(company, { list: 'tasks', before: undefined, after: task, userID });
    company.put('formTasks', {
      formTaskID: identifierOf(`form task ${taskID}`),
      formTemplateID: form.formTemplateID,
      formID: form.formSubmissionID,
      taskID,
      formItemID: item.formItemID,
      formComponentID: item.componentID,
      formField: question ?? null,
      taskReason: item.display || item.value,
      createdByEmployeeID,
      assetID: task.assetID,
      regionID: task.regionID,
      resolved: false,
      unnecessary: false,
      createNewTask: true,
      formName: form.name,
      ...stamps,
    });
  }
};
