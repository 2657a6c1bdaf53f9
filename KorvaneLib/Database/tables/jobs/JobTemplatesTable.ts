/*
 * Declares the job templates and builds the query that lists them. That query takes a template
 * only if it isn't deleted and at least one of its linked bill-as types passes `isTypeInUse`, then
 * sorts by name without regard to the case of ASCII letters.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import { isTypeInUse } from '@/KorvaneLib/Database/tables/billing/billAsTypeQueries';
import { sql, type Sql } from '@/platform/database/sql';

/**
 * `deleted` is not nullable because the list compares it with `= 0`, which a null would fail.
 * `public` may be null, and the list doesn't ask for it.
 */
export const jobTemplateColumns = [
  new ColumnDefinition('jobTemplateID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('public', ColumnType.BOOLEAN, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type JobTemplateRow = RowOf<typeof jobTemplateColumns>;

export class JobTemplatesTable extends Table<JobTemplateRow> {
  constructor() {
    super('JobTemplates', types.JobTemplates, jobTemplateColumns, 'jobTemplates', null, null);
  }
}

/** The templates that have something to put into a job. */
export const getListOfJobTemplatesQuery = (): Sql =>
  sql`SELECT * FROM JobTemplates
    WHERE deleted = 0 AND jobTemplateID IN (
      SELECT T.jobTemplateID FROM JobTemplateBillAsTypes T
      JOIN BillAsTypes BT ON BT.billAsTypeID = T.billAsTypeID AND ${isTypeInUse})
    ORDER BY name COLLATE NOCASE`;
