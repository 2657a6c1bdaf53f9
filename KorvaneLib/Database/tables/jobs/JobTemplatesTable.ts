import { raw, type Sql } from '../../../../platform/database/sql';
import { ColumnDefinition, ColumnType, type RowOf } from '../../columns';
import { Table } from '../../Table';
import { types } from '../../types';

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
  raw(`SELECT * FROM JobTemplates
    WHERE deleted = 0 AND jobTemplateID IN (SELECT jobTemplateID FROM JobTemplateBillAsTypes)
    ORDER BY name COLLATE NOCASE`);
