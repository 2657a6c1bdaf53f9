import { EntityTypeID } from '../../../../app/constants/entityTypes';
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

export const assignmentColumns = [
  new ColumnDefinition('assignmentID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('assetID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assetClassID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assetTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assignmentCollectionID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assignmentRankingID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assignmentTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('billAsTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('billingUnitOfMeasureID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('costPerUnit', ColumnType.REAL, true, 0),
  new ColumnDefinition('clientID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('displayID', ColumnType.INTEGER, true, 0),
  new ColumnDefinition('employeeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('jobID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('skillLevelID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('serviceTicketID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('requiredForms', ColumnType.ARRAY, true),
  new ColumnDefinition('completedForms', ColumnType.ARRAY, true),
  new ColumnDefinition('requiredFormIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('completedFormIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('completedFormTemplateIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('cancelled', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('jobCancelled', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('confirmed', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('completed', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('invoiced', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('specialInstructions', ColumnType.TEXT, true),
  new ColumnDefinition('start', ColumnType.DATETIME, true),
  new ColumnDefinition('end', ColumnType.DATETIME, true),
  new ColumnDefinition('quantity', ColumnType.REAL, true),
  new ColumnDefinition('rate', ColumnType.REAL, true),
  new ColumnDefinition('createdByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('includeInProductionSchedule', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('userModifiedQuantity', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('fileIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('startTimeZone', ColumnType.TEXT, true),
  new ColumnDefinition('endTimeZone', ColumnType.TEXT, true),
  new ColumnDefinition('startTimeZoneIANA', ColumnType.TEXT, true),
  new ColumnDefinition('endTimeZoneIANA', ColumnType.TEXT, true),
  new ColumnDefinition('ignoreTimerOnCreate', ColumnType.BOOLEAN, true, 0),
] as const;

export type AssignmentRow = PatchableRowOf<typeof assignmentColumns>;

export class AssignmentsTable extends PatchableTable<AssignmentRow> {
  override readonly indexes = [['jobID'], ['assignmentCollectionID'], ['serviceTicketID'], ['employeeID']];

  constructor() {
    super(
      'Assignments',
      types.Assignments,
      assignmentColumns,
      'assignments',
      'create-assignment',
      'update-assignment',
      EntityTypeID.ASSIGNMENTS,
    );
  }
}
