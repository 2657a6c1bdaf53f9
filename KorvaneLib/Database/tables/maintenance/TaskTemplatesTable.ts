/*
 * Declares task templates, from which a task can be traced by its taskTemplateID, and adds a
 * lookup by application type. Many columns, such as taskTypeID, maintenanceMethodTypeID and
 * volumePerPoint, bear the same names as in the tasks table, so a rename has to consider both.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';

/**
 * Days, hours and mileage are separate, nullable intervals, so a template may have one, several or
 * none of them. They declare no default, unlike `deleted`, and a reader has to allow for null in
 * each. Days are whole numbers, while hours and mileage may have fractions.
 */
export const taskTemplateColumns = [
  new ColumnDefinition('taskTemplateID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('recommendedProductID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('applicationTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('taskTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('maintenanceMethodTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('frequencyDays', ColumnType.INTEGER, true),
  new ColumnDefinition('frequencyHours', ColumnType.REAL, true),
  new ColumnDefinition('frequencyMileage', ColumnType.REAL, true),
  new ColumnDefinition('taskDurationMinutes', ColumnType.INTEGER, true),
  new ColumnDefinition('pointsPerApplication', ColumnType.INTEGER, true),
  new ColumnDefinition('volumePerPoint', ColumnType.REAL, true),
  new ColumnDefinition('affectProduction', ColumnType.BOOLEAN, true),
  new ColumnDefinition('unitOfMeasureID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('leadID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('directlyResponsibleIndividualID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('fileID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('createdByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('taskInstructionID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('taskInstruction', ColumnType.TEXT, true),
  new ColumnDefinition('formTemplateID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type TaskTemplateRow = PatchableRowOf<typeof taskTemplateColumns>;

export class TaskTemplatesTable extends PatchableTable<TaskTemplateRow> {
  constructor() {
    // Only a create request is named. The last argument is null where TaskTypesTable names its
    // update request.
    super(
      'TaskTemplates',
      types.TaskTemplates,
      taskTemplateColumns,
      'taskTemplates',
      'create-tasktemplate',
      null,
    );
  }

  /** The live ones: the usual tasks of a component type. */
  getByApplicationType(applicationTypeID: string): Promise<TaskTemplateRow[]> {
    // An application type without live templates gives an empty list. The rows have no set order,
    // so a caller that shows them has to sort them itself. Templates whose applicationTypeID is
    // null are never found this way, since null equals nothing in SQL.
    return this.db.getData2(
      this.tableName,
      sql`SELECT * FROM TaskTemplates WHERE applicationTypeID = ${applicationTypeID} AND deleted = 0`,
    );
  }
}
