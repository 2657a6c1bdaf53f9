/*
 * Stores the tasks that answers on forms have raised, and reads those linked to one task together
 * with the name of whoever filled the form. The column list feeds both the row type and the table
 * definition given to PatchableTable, so the two can't drift apart. The one query adds the user
 * and the employee to each row and returns the result as FormTaskView.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';

export const formTaskColumns = [
  new ColumnDefinition('formTaskID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('formTemplateID', ColumnType.UNIQUEIDENTIFIER, false),
  /** The submission whose answer raised the task. */
  new ColumnDefinition('formID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('taskID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('formItemID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('formComponentID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('formField', ColumnType.TEXT, true),
  new ColumnDefinition('taskReason', ColumnType.TEXT, true),
  new ColumnDefinition('createdByEmployeeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assetID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('regionID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, false),
  new ColumnDefinition('resolved', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('resolvedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('unnecessary', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('createNewTask', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('createdByID', ColumnType.TEXT, true),
  new ColumnDefinition('formName', ColumnType.TEXT, true),
] as const;

export type FormTaskRow = PatchableRowOf<typeof formTaskColumns>;

/** A task that an answer has raised, with the form and who filled it. */
export interface FormTaskView extends FormTaskRow {
  /**
   * Taken from the row's own formName, so it doesn't depend on the template being stored.
   */
  formTemplateName: string | null;
  /**
   * Comes from the joined user and not from createdByID, so it is null when that user isn't
   * stored.
   */
  userID: string | null;
  firstName: string | null;
  lastName: string | null;
}

export class FormTasksTable extends PatchableTable<FormTaskRow> {
  /**
   * Serves the lookup in getFormTaskViewsByTaskID.
   */
  override readonly indexes = [['taskID']];

  constructor() {
    super('FormTasks', types.FormTasks, formTaskColumns, 'formTasks', null, null);
  }

  getFormTaskViewsByTaskID(taskID: string): Promise<FormTaskView[]> {
    // Left joins keep a row even when neither person is stored. Each name falls back by itself: an
    // employee with the first name Zoé and no last name, beside the user Zoë User, gives Zoé User.
    return this.db.getData2(
      this.tableName,
      sql`SELECT T.*, T.formName AS formTemplateName, U.userID,
          IFNULL(E.firstName, U.firstName) AS firstName, IFNULL(E.lastName, U.lastName) AS lastName
        FROM FormTasks T
        LEFT JOIN User U ON U.userID = T.createdByID
        LEFT JOIN Employee E ON E.employeeID = T.createdByEmployeeID
        WHERE T.taskID = ${taskID} AND T.deleted = 0`,
    );
  }
}
