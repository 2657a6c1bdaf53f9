import { ColumnDefinition, ColumnType } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';
import { jobColumns, type JobRow } from './JobsTable';

/** A job's columns; only `cancelled` is a plain number here. */
export const jobDispatchColumns = jobColumns.map((column) =>
  column.columnName === 'cancelled' ? new ColumnDefinition('cancelled', ColumnType.INTEGER, true) : column,
);

export type JobDispatchRow = JobRow;

export class JobsDispatchTable extends PatchableTable<JobDispatchRow> {
  constructor() {
    super('JobsDispatch', types.JobsDispatch, jobDispatchColumns, 'jobsDispatch', null, null);
  }
}
