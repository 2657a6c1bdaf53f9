/*
 * Declares the tags of tasks, one row for a tag on a task, with the tag's name held in the row
 * itself. There is no `deleted` column here, so queries must not filter on one.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';

export const taskTagColumns = [
  new ColumnDefinition('tagID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('taskID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('tagName', ColumnType.TEXT, true),
] as const;

export type TaskTagRow = PatchableRowOf<typeof taskTagColumns>;

export class TaskTagsTable extends PatchableTable<TaskTagRow> {
  /**
   * Serves looking up the tags of a given task.
   */
  override readonly indexes = [['taskID']];

  constructor() {
    super('TaskTags', types.TaskTags, taskTagColumns, 'taskTags', null, null);
  }
}
