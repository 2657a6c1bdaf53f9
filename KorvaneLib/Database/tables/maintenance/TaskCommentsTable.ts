/*
 * Declares the comments on tasks, each tied to its task by taskID. The table is called
 * TaskComments, but its key, its collection name and its create request all speak of task notes,
 * so keep both spellings when changing either side.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

export const taskCommentColumns = [
  new ColumnDefinition('taskNoteID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('taskID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdByEmployeeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdByUserName', ColumnType.TEXT, true),
  new ColumnDefinition('text', ColumnType.TEXT, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type TaskCommentRow = RowOf<typeof taskCommentColumns>;

export class TaskCommentsTable extends Table<TaskCommentRow> {
  /**
   * Finds the comments of one task without reading through those of all the others.
   */
  override readonly indexes = [['taskID']];

  constructor() {
    super('TaskComments', types.TaskComments, taskCommentColumns, 'taskNotes', 'create-tasknote', null);
  }
}
