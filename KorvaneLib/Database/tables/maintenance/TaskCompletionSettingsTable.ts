/*
 * Declares a row of nine flags, nearly all the table holds, and offers a single read that fetches
 * it without an ID. The row is looked up anew on each call; nothing is kept here between calls.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';

/**
 * Each flag may be null although its default is 0, so test whether it is set rather than comparing
 * it with 0.
 */
export const taskCompletionSettingsColumns = [
  new ColumnDefinition('taskCompletionSettingsID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('completedDate', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('assetHours', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('assetMileage', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('taskDuration', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('confirmationSignature', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('workOrderRequiresAsset', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('requireFormSubmission', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('allowTaskStatusBulkEditing', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('requireProofOfPresence', ColumnType.BOOLEAN, true, 0),
] as const;

export type TaskCompletionSettingsRow = RowOf<typeof taskCompletionSettingsColumns>;

export class TaskCompletionSettingsTable extends Table<TaskCompletionSettingsRow> {
  constructor() {
    super(
      'TaskCompletionSettings',
      types.TaskCompletionSettings,
      taskCompletionSettingsColumns,
      'taskCompletionSettings',
      null,
      null,
    );
  }

  /** A company has one row of them, or none. */
  getTaskCompletionSettings(): Promise<TaskCompletionSettingsRow | null> {
    // No ID or order is given, so the result is only well defined while there is at most one row;
    // with two, either could come back. With none, callers have to cope with null.
    return this.db.getItemByQuery2(this.tableName, sql`SELECT * FROM TaskCompletionSettings LIMIT 1`);
  }
}
