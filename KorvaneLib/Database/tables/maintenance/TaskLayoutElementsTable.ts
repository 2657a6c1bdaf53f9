/*
 * Declares the elements that can be placed in a task's cell, each naming what it shows by a table
 * and column or by a key name. TaskLayoutsTable joins these rows to its own to build the layout.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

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
    // The layout's keys are made from tableName, columnName and keyName of these rows. A changed
    // element therefore changes the layout although no row of TaskLayouts did, and the layouts
    // have to be refreshed from here.
    return this.tables.TaskLayouts.refresh('edit');
  }
}
