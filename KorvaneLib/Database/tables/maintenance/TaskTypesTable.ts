/*
 * Declares the task types that tasks and task templates refer to through taskTypeID, and names
 * requests for creating and updating them. The readable text of a type is in `description`; there
 * is no name column.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';

export const taskTypeColumns = [
  new ColumnDefinition('taskTypeID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type TaskTypeRow = PatchableRowOf<typeof taskTypeColumns>;

export class TaskTypesTable extends PatchableTable<TaskTypeRow> {
  constructor() {
    super('TaskTypes', types.TaskTypes, taskTypeColumns, 'taskTypes', 'create-tasktype', 'update-tasktype');
  }
}
