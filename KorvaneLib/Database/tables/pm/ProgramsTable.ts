import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

export const programColumns = [
  new ColumnDefinition('programID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('make', ColumnType.TEXT, true),
  new ColumnDefinition('model', ColumnType.TEXT, true),
  new ColumnDefinition('type', ColumnType.TEXT, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('updatedByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('createdByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
] as const;

export type ProgramRow = PatchableRowOf<typeof programColumns>;

export class ProgramsTable extends PatchableTable<ProgramRow> {
  constructor() {
    super('Programs', types.Programs, programColumns, 'programs', 'create-program', 'update-program');
  }
}
