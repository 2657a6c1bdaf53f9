/*
 * Stores which element stands where in a task's cell and turns those rows into the layout that the
 * app's store holds. After a save the whole layout is read again and dispatched, so the store gets
 * a complete replacement and never a partial change.
 */
import { store } from '@/app/store/store';
import { setTaskCellLayout, type TaskCellLayout, type TaskLayoutCell } from '@/app/store/taskCellLayout';
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { messageOf, reportDatabaseError } from '@/KorvaneLib/Database/failures';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';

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

  /** What each line of a task's cell shows. */
  async getTaskLayout(): Promise<Required<TaskCellLayout>> {
    // In SQL, joining text with null gives null, so keyName is used as soon as tableName or
    // columnName is null. Tasks and dueOn give the key Tasksdueon with the column's own capitals
    // kept, that is TasksdueOn. The left join keeps a cell whose element is absent, with a null
    // key.
    const cells = await this.db.getData2<TaskLayoutCell & object>(
      this.tableName,
      sql`SELECT L."row", L.rowOrder, IFNULL(E.tableName || E.columnName, E.keyName) AS "key"
        FROM TaskLayouts L
        LEFT JOIN TaskLayoutElements E ON E.taskLayoutElementID = L.taskLayoutElementID
        WHERE L.deleted = 0
        ORDER BY L."row", L.rowOrder`,
    );
    // Filtering keeps the order of the query, so cells stay sorted by rowOrder within a line. Rows
    // 1 to 4 are used; a cell in row 5 would appear nowhere, and a row without cells gives an
    // empty list.
    const line = (row: number) => cells.filter((cell) => cell.row === row);
    return { title: line(1), description1: line(2), description2: line(3), description3: line(4) };
  }

  /** Lists take the layout from the store. */
  override async handleModelObjectSaveComplete(): Promise<void> {
    // The layout is awaited before the dispatch, so when reading fails the store keeps the layout
    // it had, and the failure is reported instead of being passed on to the save.
    try {
      store.dispatch(setTaskCellLayout(await this.getTaskLayout()));
    } catch (failure) {
      reportDatabaseError(messageOf(failure, 'TaskLayoutsTable'), '0c0a7a52-6e6f-4a3e-9a43-6b1b4e0a5d7e');
    }
  }
}
