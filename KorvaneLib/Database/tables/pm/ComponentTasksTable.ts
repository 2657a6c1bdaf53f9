import { ColumnDefinition, ColumnType, type UpdatableRowOf } from '../../columns';
import { UpdatablePatchableTable } from '../../UpdatablePatchableTable';
import { types } from '../../types';

export const componentTaskColumns = [
  new ColumnDefinition('componentTaskID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('componentID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('applicationTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('taskTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('maintenanceMethodTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('frequencyDays', ColumnType.INTEGER, true),
  new ColumnDefinition('frequencyHours', ColumnType.REAL, true),
  new ColumnDefinition('taskDurationMinutes', ColumnType.INTEGER, true),
  new ColumnDefinition('pointsPerApplication', ColumnType.INTEGER, true),
  new ColumnDefinition('volumePerPoint', ColumnType.REAL, true),
  new ColumnDefinition('affectProduction', ColumnType.BOOLEAN, true),
  new ColumnDefinition('unitOfMeasureID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('fieldRankID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('lastCompletedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('componentTaskTags', ColumnType.ARRAY, true),
  new ColumnDefinition('componentTaskRoutes', ColumnType.ARRAY, true),
  new ColumnDefinition('directlyResponsibleIndividuals', ColumnType.ARRAY, true),
  new ColumnDefinition('productID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('boardID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updateFromProgram', ColumnType.BOOLEAN, true),
  new ColumnDefinition('leadID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('fileID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('lastCompletedByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('frequencyMileage', ColumnType.REAL, true),
  new ColumnDefinition('lastCompletedHours', ColumnType.REAL, true),
  new ColumnDefinition('lastCompletedMileage', ColumnType.REAL, true),
  new ColumnDefinition('sequenceNumber', ColumnType.TEXT, true),
  new ColumnDefinition('directlyResponsibleIndividualID', ColumnType.TEXT, true),
  new ColumnDefinition('taskInstructionID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('taskTemplateID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('formTemplateID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('programComponentTaskID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('instructions', ColumnType.TEXT, true),
  new ColumnDefinition('directlyResponsibleIndividualIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('fileIDs', ColumnType.ARRAY, true),
] as const;

export type ComponentTaskRow = UpdatableRowOf<typeof componentTaskColumns>;

export class ComponentTasksTable extends UpdatablePatchableTable<ComponentTaskRow> {
  override readonly indexes = [['componentID']];

  constructor() {
    super(
      'ComponentTasks',
      types.ComponentTasks,
      componentTaskColumns,
      'componentTasks',
      'create-componenttask',
      'update-componenttask',
    );
  }
}
