import { EntityTypeID } from '../../../../app/constants/entityTypes';
import { ColumnDefinition, ColumnType, type UpdatableRowOf } from '../../columns';
import { UpdatablePatchableTable } from '../../UpdatablePatchableTable';
import { types } from '../../types';

export const taskColumns = [
  new ColumnDefinition('taskID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('dueOn', ColumnType.DATETIME, true),
  new ColumnDefinition('completedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('createdByEmployeeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('completedByEmployeeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('estimatedTaskDurationMinutes', ColumnType.INTEGER, true, 0),
  new ColumnDefinition('actualTaskDurationMinutes', ColumnType.INTEGER, true),
  new ColumnDefinition('totalVolumeUsed', ColumnType.INTEGER, true),
  new ColumnDefinition('unitOfMeasureID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assetID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('componentID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('fieldRankID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('componentTaskID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('affectProduction', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('taskStatusID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assetSectionID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('closed', ColumnType.BOOLEAN, true),
  new ColumnDefinition('workOrderID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('boardID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('taskTemplateID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('applicationTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('taskTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('maintenanceMethodTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('productID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('recommendedProductId', ColumnType.TEXT, true),
  new ColumnDefinition('instructions', ColumnType.TEXT, true),
  new ColumnDefinition('boardColumnID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('signatureFileID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('taskExternalMessagingID', ColumnType.INTEGER, false, 0),
  new ColumnDefinition('workOrderSequence', ColumnType.INTEGER, true),
  new ColumnDefinition('regionID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('taskSource', ColumnType.TEXT, true),
  new ColumnDefinition('integrationTypeID', ColumnType.TEXT, true),
  new ColumnDefinition('volumePerPoint', ColumnType.REAL, true),
  new ColumnDefinition('pointsPerApplication', ColumnType.INTEGER, true),
  new ColumnDefinition('fileIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('directlyResponsibleIndividualIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('taskFormIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('noteIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('productIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('taskTagIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('requiredFormTemplateIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('optionalFormTemplateIDs', ColumnType.ARRAY, true),
] as const;

export type TaskRow = UpdatableRowOf<typeof taskColumns>;

export class TasksTable extends UpdatablePatchableTable<TaskRow> {
  override readonly indexes = [['workOrderID'], ['assetID']];

  constructor() {
    super('Tasks', types.Tasks, taskColumns, 'tasks', 'create-task', 'update-task', EntityTypeID.TASKS);
  }
}
