/*
 * Declares the JobStatuses table: the column list is the single source from which the row type is
 * derived and which the table object hands to PatchableTable.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';

/**
 * Four of the flags may be null, so a condition such as `isActive = 0` passes over rows without a
 * value. `deleted` is not nullable and is declared with 0, so plain comparisons work on it.
 */
export const jobStatusColumns = [
  new ColumnDefinition('jobStatusID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('hexCode', ColumnType.TEXT, true),
  new ColumnDefinition('canDeactivate', ColumnType.BOOLEAN, true),
  new ColumnDefinition('isActive', ColumnType.BOOLEAN, true),
  new ColumnDefinition('isDefault', ColumnType.BOOLEAN, true),
  new ColumnDefinition('blackText', ColumnType.BOOLEAN, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type JobStatusRow = PatchableRowOf<typeof jobStatusColumns>;

export class JobStatusesTable extends PatchableTable<JobStatusRow> {
  constructor() {
    super(
      'JobStatuses',
      types.JobStatuses,
      jobStatusColumns,
      'jobStatuses',
      'create-jobstatus',
      'update-jobstatus',
    );
  }
}
