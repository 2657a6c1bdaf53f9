import { ColumnDefinition, ColumnType, type RowOf } from '../../columns';
import { Table } from '../../Table';
import { types } from '../../types';

export const taskLayoutColumns = [
  new ColumnDefinition('taskLayoutID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('taskLayoutElementID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('row', ColumnType.INTEGER, true),
  new ColumnDefinition('rowOrder', ColumnType.INTEGER, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type TaskLayoutRow = RowOf<typeof taskLayoutColumns>;

export class TaskLayoutsTable extends Table<TaskLayoutRow> {
  constructor() {
    super('TaskLayouts', types.TaskLayouts, taskLayoutColumns, 'taskLayouts', null, null);
  }
}
