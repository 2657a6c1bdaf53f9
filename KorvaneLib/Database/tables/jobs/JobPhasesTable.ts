/*
 * Declares the JobPhases table: its columns, the row type derived from them and the table object
 * built on both. A planned line's query joins it for the id, name and description of a phase.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';

/**
 * JobPhaseRow is computed from this list, so a column added, renamed or made nullable here changes
 * the type too.
 */
export const jobPhaseColumns = [
  new ColumnDefinition('jobPhaseID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
] as const;

export type JobPhaseRow = PatchableRowOf<typeof jobPhaseColumns>;

export class JobPhasesTable extends PatchableTable<JobPhaseRow> {
  constructor() {
    super('JobPhases', types.JobPhases, jobPhaseColumns, 'jobPhases', 'create-jobphase', 'update-jobphase');
  }
}
