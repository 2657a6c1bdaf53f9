/*
 * Turns task rows into task views by parsing their JSON text columns and adding the forms, which a
 * second statement fetches for the rows found. The list version reports a row that can't be read
 * and goes on without it, while the single version lets the failure reach its caller.
 */
import type { QueryOperations } from '@/KorvaneLib/Database/DatabaseBase';
import { messageOf, reportDatabaseError } from '@/KorvaneLib/Database/failures';
import type { StoredRow } from '@/platform/database/contract';
import type { Sql } from '@/platform/database/sql';
import { getAssociatedFormsForTasks, type TaskForm } from './taskForms';
import type { TaskDetails, TaskProduct, TaskTag, TaskView } from './taskView';

/**
 * Only null and undefined become an empty list; empty text makes JSON.parse throw.
 */
const parse = (text: unknown): unknown => JSON.parse(String(text ?? '[]'));

/** A view from its row and the row of the task's forms, whose nested records arrive as text. */
function parseTask(row: StoredRow | null, forms?: StoredRow | null): TaskView | null {
  if (!row) return null;
  // In brackets, since the text may hold several records; the first one counts.
  const [taskDetails] = JSON.parse(`[${row.taskDetails}]`) as TaskDetails[];
  // Entries without a template ID are dropped, and a task without a forms row gets two empty
  // lists.
  const formsOf = (text: unknown) => (parse(text) as TaskForm[]).filter((form) => form.formTemplateID);
  return {
    ...row,
    taskDetails,
    products: (parse(row.products) as TaskProduct[]).filter((product) => product.id),
    tags: (parse(row.tags) as TaskTag[]).filter((tag) => tag.name),
    requiredForms: formsOf(forms?.requiredForms),
    optionalForms: formsOf(forms?.optionalForms),
  } as unknown as TaskView;
}

/** Two statements, however long the list is. */
export async function convertToTaskViews(db: QueryOperations, statement: Sql): Promise<TaskView[]> {
  const rows = await db.getData2('Tasks', statement);
  if (rows.length === 0) return [];
  const forms = await db.getData2('Tasks', getAssociatedFormsForTasks(rows));
  // Keyed by task, so the forms may arrive in any order.
  const formsByTask = new Map(forms.map((row) => [row.taskID, row]));
  return rows.flatMap((row) => {
    // Caught per row, so one malformed text costs one task and not the whole list.
    try {
      return parseTask(row, formsByTask.get(row.taskID)) ?? [];
    } catch (failure) {
      const message = `Task ${row.taskID} can't be read: ${messageOf(failure, 'readTaskViews')}`;
      reportDatabaseError(message, '6f0c1f0e-3d0b-4a55-9a0e-5b7a54f5a8c1');
      return [];
    }
  });
}

export async function convertToTaskView(db: QueryOperations, statement: Sql): Promise<TaskView | null> {
  const row = await db.getItemByQuery2('Tasks', statement);
  // Without a task the forms are never queried.
  return row && parseTask(row, await db.getItemByQuery2('Tasks', getAssociatedFormsForTasks([row])));
}
