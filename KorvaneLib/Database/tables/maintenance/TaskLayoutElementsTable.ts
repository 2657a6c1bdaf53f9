import { ColumnDefinition, ColumnType, type RowOf } from '../../columns';
import { Table } from '../../Table';
import { types } from '../../types';

export const taskLayoutElementColumns = [
  new ColumnDefinition('taskLayoutElementID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('keyName', ColumnType.TEXT, true),
  new ColumnDefinition('tableName', ColumnType.TEXT, true),
  new ColumnDefinition('columnName', ColumnType.TEXT, true),
  new ColumnDefinition('demoValue', ColumnType.TEXT, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type TaskLayoutElementRow = RowOf<typeof taskLayoutElementColumns>;

export class TaskLayoutElementsTable extends Table<TaskLayoutElementRow> {
  constructor() {
    super(
      'TaskLayoutElements',
      types.TaskLayoutElements,
      taskLayoutElementColumns,
      'taskLayoutElements',
      null,
      null,
    );
  }

  override handleModelObjectSaveComplete(): Promise<void> {
    return this.tables.TaskLayouts.handleModelObjectSaveComplete();
  }
}
