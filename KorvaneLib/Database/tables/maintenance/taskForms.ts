import { containsID, inList, jsonList, JSONQUERY } from '@/KorvaneLib/Database/fragments';
import type { FormSubmissionRow } from '@/KorvaneLib/Database/tables/forms/FormSubmissionTable';
import type { StoredRow } from '@/platform/database/contract';
import { raw, sql, type Sql } from '@/platform/database/sql';

/** A form template of a task, with one of its submissions for that task if there is any. */
export interface TaskForm {
  formTemplateID: string;
  name: string | null;
  title: string | null;
  description: string | null;
  isSubmitted: number;
  formSubmissionID: string | null;
  createdOn: string | null;
  updatedOn: string | null;
  /** Who edited the submission last. */
  userID: string | null;
  firstName: string | null;
  lastName: string | null;
}

/**
 * The templates that a column of task T lists, each with its live submissions for the task. Of one that the office has
 * withdrawn, only what was submitted. The plus sign keeps the
 * engine to the index on the task: a template may have thousands of submissions.
 */
export const formsOfTask = (column: 'requiredFormTemplateIDs' | 'optionalFormTemplateIDs'): Sql => sql`
  FormTemplate F
  LEFT JOIN FormSubmission S ON S.taskID = T.taskID AND +S.formTemplateID = F.formTemplateID AND S.deleted = 0
  LEFT JOIN User U ON U.userID = IFNULL(S.updatedByUserID, S.createdByUserID)
  WHERE ${containsID(`T.${column}`, raw('F.formTemplateID'))} AND (F.deleted = 0 OR S.isSubmitted = 1)`;

const form = JSONQUERY([
  { key: 'formTemplateID', column: 'F.formTemplateID' },
  { key: 'name', column: 'F.name' },
  { key: 'title', column: 'F.title' },
  { key: 'description', column: 'F.description' },
  { key: 'isSubmitted', column: 'S.isSubmitted', isString: false, default: 0 },
  { key: 'formSubmissionID', column: 'S.formSubmissionID' },
  { key: 'createdOn', column: 'S.createdOn' },
  { key: 'updatedOn', column: 'S.updatedOn' },
  { key: 'userID', column: 'U.userID' },
  { key: 'firstName', column: 'U.firstName' },
  { key: 'lastName', column: 'U.lastName' },
]);

/** The forms of all given tasks: one row for each task, with two lists as text. */
export function getAssociatedFormsForTasks(tasks: readonly { taskID?: unknown }[]): Sql {
  return sql`
    SELECT T.taskID,
      (SELECT ${jsonList(form)} FROM ${formsOfTask('requiredFormTemplateIDs')}) AS requiredForms,
      (SELECT ${jsonList(form)} FROM ${formsOfTask('optionalFormTemplateIDs')}) AS optionalForms
    FROM Tasks T
    WHERE T.taskID IN (${inList(tasks.map((task) => task.taskID))})`;
}

/** A required form that is still to be submitted, with its draft if there is one. */
export type UnsubmittedForm = { [Column in keyof FormSubmissionRow]: FormSubmissionRow[Column] | null } & {
  Task: { taskID: string };
  FormTemplate: { formTemplateID: string; name: string | null; title: string | null };
  userID: string | null;
  firstName: string | null;
  lastName: string | null;
};

export function getUnsubmittedRequiredFormsForTasksQuery(taskIDs: readonly unknown[]): Sql {
  const task = JSONQUERY([{ key: 'taskID', column: 'T.taskID' }]);
  const template = JSONQUERY([
    { key: 'formTemplateID', column: 'F.formTemplateID' },
    { key: 'name', column: 'F.name' },
    { key: 'title', column: 'F.title' },
  ]);
  return sql`
    SELECT ${task} AS Task, ${template} AS FormTemplate, S.*, U.userID, U.firstName, U.lastName
    FROM Tasks T JOIN ${formsOfTask('requiredFormTemplateIDs')}
      AND T.taskID IN (${inList(taskIDs)}) AND T.deleted = 0 AND IFNULL(S.isSubmitted, 0) = 0`;
}

export function readUnsubmittedForm(row: StoredRow): UnsubmittedForm {
  return {
    ...row,
    Task: JSON.parse(String(row.Task)),
    FormTemplate: JSON.parse(String(row.FormTemplate)),
  } as UnsubmittedForm;
}
