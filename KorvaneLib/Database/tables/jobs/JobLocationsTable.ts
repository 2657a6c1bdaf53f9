import { ColumnDefinition, ColumnType, type RowOf } from '../../columns';
import { Table } from '../../Table';
import { types } from '../../types';

export const jobLocationColumns = [
  new ColumnDefinition('jobLocationID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('jobIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('street', ColumnType.TEXT, true),
  new ColumnDefinition('street2', ColumnType.TEXT, true),
  new ColumnDefinition('city', ColumnType.TEXT, true),
  new ColumnDefinition('postalCode', ColumnType.TEXT, true),
  new ColumnDefinition('stateID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('countryID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('createdByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('latitude', ColumnType.REAL, true),
  new ColumnDefinition('longitude', ColumnType.REAL, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type JobLocationRow = RowOf<typeof jobLocationColumns>;

export class JobLocationsTable extends Table<JobLocationRow> {
  constructor() {
    super(
      'JobLocations',
      types.JobLocations,
      jobLocationColumns,
      'jobLocations',
      'create-joblocation',
      'update-joblocation',
    );
  }
}
