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
