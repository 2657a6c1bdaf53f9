/*
 * Declares the rows that tie a job template to a bill-as type, with an optional sequence number.
 * The query for the list of job templates goes through them, so a template without such rows isn't
 * listed.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

export const jobTemplateBillAsTypeColumns = [
  new ColumnDefinition('jobTemplateBillAsTypeID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('jobTemplateID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('billAsTypeID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('sequenceNumber', ColumnType.INTEGER, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
] as const;

export type JobTemplateBillAsTypeRow = RowOf<typeof jobTemplateBillAsTypeColumns>;

export class JobTemplateBillAsTypesTable extends Table<JobTemplateBillAsTypeRow> {
  constructor() {
    // The last two arguments are null, where patchable tables such as JobStatuses pass the names
    // of their create and update messages.
    super(
      'JobTemplateBillAsTypes',
      types.JobTemplateBillAsTypes,
      jobTemplateBillAsTypeColumns,
      'jobTemplateBillAsTypes',
      null,
      null,
    );
  }
}
