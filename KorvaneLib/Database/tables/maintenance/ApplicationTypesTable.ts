import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

export const applicationTypeColumns = [
  new ColumnDefinition('applicationTypeID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('createdByID', ColumnType.UNIQUEIDENTIFIER, true),
  /** Where others have `deleted`. */
  new ColumnDefinition('isDeleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
] as const;

export type ApplicationTypeRow = PatchableRowOf<typeof applicationTypeColumns>;

export class ApplicationTypesTable extends PatchableTable<ApplicationTypeRow> {
  constructor() {
    super(
      'ApplicationTypes',
      types.ApplicationTypes,
      applicationTypeColumns,
      'applicationTypes',
      'create-applicationtype',
      null,
    );
  }
}
