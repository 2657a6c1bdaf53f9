import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';

import { SERVER_TIME_FORMAT } from '@/app/constants/formats';
import type { DispatchJobFilter } from '@/app/store/dispatchJobFilter';
import { ColumnDefinition, ColumnType } from '@/KorvaneLib/Database/columns';
import { type AnyRow, isTrue } from '@/KorvaneLib/Database/conversions';
import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';
import { holdsParts } from '@/KorvaneLib/Database/tables/inventory/checkOuts';
import { raw, sql } from '@/platform/database/sql';
import { getActiveJobsQuery, type ActiveJob } from './getActiveJobsQuery';
import { getJobsForInventoryCheckInQuery, type JobWithParts } from './getJobsForInventoryCheckInQuery';
import { jobColumns, type JobRow } from './JobsTable';

dayjs.extend(utc);

/** A job's columns; only `cancelled` is a plain number here. */
const jobDispatchColumns = jobColumns.map((column) =>
  column.columnName === 'cancelled' ? new ColumnDefinition('cancelled', ColumnType.INTEGER, true) : column,
);

export type JobDispatchRow = JobRow;

/** Jobs of others, fetched to be looked at. They go a week after their last fetch, unless they are still needed. */
export class JobsDispatchTable extends PatchableTable<JobDispatchRow> {
  /** Parts are out for the job, or requested. */
  override readonly isNeeded = sql`IFNULL(jobID IN (
    SELECT AP.associationID FROM AssociatedProducts AP WHERE ${holdsParts}
    UNION ALL SELECT associatedEntityTypeID FROM PurchaseOrderRequests), FALSE)`;

  constructor() {
    super('JobsDispatch', types.JobsDispatch, jobDispatchColumns, 'jobsDispatch', null, null);
  }

  override augmenterFunction(row: Entity<JobDispatchRow>, batchTime: number): AnyRow {
    return {
      ...super.augmenterFunction(row, batchTime),
      // The lists show what is 0 here; an empty flag would hide the job.
      cancelled: isTrue(row.cancelled) ? 1 : 0,
      jobNumber: row.jobStatusReferenceNumber ?? row.displayID,
      expirationDate: dayjs.utc().add(1, 'week').format(SERVER_TIME_FORMAT),
    };
  }

  getActiveJobs(date: string, filters?: Partial<DispatchJobFilter> | null): Promise<ActiveJob[]> {
    return this.db.getData2(this.tableName, getActiveJobsQuery('JobsDispatch', date, filters));
  }

  /** For something new on a job, so cancelled ones aren't among them: the device's own row may know it first. */
  getOnlineJobs(): Promise<JobDispatchRow[]> {
    return this.db.getData2(
      this.tableName,
      sql`SELECT * FROM JobsDispatch WHERE expirationDate IS NOT NULL AND cancelled IS NOT 1
        AND jobID NOT IN (SELECT jobID FROM Jobs WHERE cancelled = 1)`,
    );
  }

  /** Before all data are fetched anew: the server needn't send a job again only because parts are out for it. */
  async lendNeededJobs(): Promise<void> {
    for (const source of ['JobsDispatch', 'Jobs']) {
      const query = sql`SELECT * FROM ${raw(source)} WHERE ${this.isNeeded}`;
      await this.saveEntitiesLocally(await this.db.getData2(source, query));
    }
  }

  getJobsForInventoryCheckIn(productID?: string | null, searchText = ''): Promise<JobWithParts[]> {
    const query = getJobsForInventoryCheckInQuery(productID, 'JobsDispatch', searchText);
    return this.db.getData2(this.tableName, query);
  }
}
