import { EntityTypeID } from '../../../../app/constants/entityTypes';
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

export const jobColumns = [
  new ColumnDefinition('jobID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('clientID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('displayID', ColumnType.INTEGER, false),
  new ColumnDefinition('startDate', ColumnType.TEXT, true),
  new ColumnDefinition('estimatedEndDate', ColumnType.TEXT, true),
  new ColumnDefinition('runOverEndDate', ColumnType.TEXT, true),
  new ColumnDefinition('jobStatusReferenceNumber', ColumnType.INTEGER, true),
  new ColumnDefinition('privateNotes', ColumnType.TEXT, true),
  new ColumnDefinition('cancelled', ColumnType.BOOLEAN, true),
  new ColumnDefinition('locationIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('assignedCrewIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('regionID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assignedEmployeeIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('jobNumber', ColumnType.TEXT, true),
  new ColumnDefinition('assignments', ColumnType.ARRAY, true),
  new ColumnDefinition('serviceTickets', ColumnType.ARRAY, true),
  new ColumnDefinition('locations', ColumnType.ARRAY, true),
  new ColumnDefinition('assignedCrew', ColumnType.ARRAY, true),
  new ColumnDefinition('formSubmissionIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('contactIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('lastViewedTime', ColumnType.TEXT, true),
  new ColumnDefinition('assignmentCollectionsIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('fileIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('jobStatusID', ColumnType.TEXT, true),
  new ColumnDefinition('notes', ColumnType.TEXT, true),
  new ColumnDefinition('ownerID', ColumnType.TEXT, true),
  new ColumnDefinition('timeZoneID', ColumnType.TEXT, true),
  new ColumnDefinition('travelTimeToJobSite', ColumnType.REAL, false, 0),
  new ColumnDefinition('specialConditionIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('expirationDate', ColumnType.TEXT, true),
] as const;

export type JobRow = PatchableRowOf<typeof jobColumns>;

export class JobsTable extends PatchableTable<JobRow> {
  constructor() {
    super('Jobs', types.Jobs, jobColumns, 'jobs', 'create-job', 'update-job', EntityTypeID.JOBS);
  }
}
