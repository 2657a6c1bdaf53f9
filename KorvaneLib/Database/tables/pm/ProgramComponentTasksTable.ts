/*
 * Stores the model tasks of a program, from which the tasks on real components are made. The rows
 * hang below program components and don't know their program themselves. After an edit the table
 * therefore finds the programs through the components and has ProgramDebtsTable note that the
 * following assets are owed the change.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { inList } from '@/KorvaneLib/Database/fragments';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';

/**
 * Much of this list matches the columns of ComponentTasks, but there are no completion columns,
 * since a model is never carried out itself. A new row starts with deleted at 0, which the reading
 * methods rely on.
 */
export const programComponentTaskColumns = [
  new ColumnDefinition('programComponentTaskID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('programComponentID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('taskTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('maintenanceMethodTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('unitOfMeasureID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('productID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('fieldRankID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('frequencyDays', ColumnType.INTEGER, true),
  new ColumnDefinition('frequencyHours', ColumnType.REAL, true),
  new ColumnDefinition('frequencyMileage', ColumnType.REAL, true),
  new ColumnDefinition('taskDurationMinutes', ColumnType.INTEGER, true),
  new ColumnDefinition('pointsPerApplication', ColumnType.INTEGER, true),
  new ColumnDefinition('volumePerPoint', ColumnType.REAL, true),
  new ColumnDefinition('sequenceNumber', ColumnType.TEXT, true),
  new ColumnDefinition('affectProduction', ColumnType.BOOLEAN, true),
  new ColumnDefinition('createdFromID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('createdByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('formTemplateID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('directlyResponsibleIndividualID', ColumnType.TEXT, true),
  new ColumnDefinition('fileID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('leadID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('boardID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('taskInstructionID', ColumnType.UNIQUEIDENTIFIER, true),
] as const;

export type ProgramComponentTaskRow = PatchableRowOf<typeof programComponentTaskColumns>;

export class ProgramComponentTasksTable extends PatchableTable<ProgramComponentTaskRow> {
  /**
   * As with the tasks on components, the amount can't be read without its unit.
   */
  override readonly groups = [['volumePerPoint', 'unitOfMeasureID']] as const;
  override readonly indexes = [['programComponentID']];
  protected override readonly partOf = { programComponentID: 'ProgramComponents' } as const;

  constructor() {
    super(
      'ProgramComponentTasks',
      types.ProgramComponentTasks,
      programComponentTaskColumns,
      'programComponentTasks',
      'create-programcomponenttask',
      'update-programcomponenttask',
    );
  }

  /**
   * Turns the edited tasks into the programs above them. Three tasks on two components of one
   * program lead to a single programID, because owe selects from Programs with IN and repeats
   * don't matter there. A task without a programComponentID matches nothing and owes nothing. The
   * promise has to be returned, so that the edit waits for the debt and fails with it.
   */
  protected override afterEdit(rows: readonly ProgramComponentTaskRow[]): Promise<void> {
    const componentIDs = inList(rows.map((row) => row.programComponentID));
    // The subquery doesn't ask whether the component is deleted, so an edit still reaches the
    // followers when its component is already gone. It is passed on as a statement because owe
    // puts it inside IN (...) more than once.
    return this.tables.ProgramDebts.owe(
      sql`SELECT programID FROM ProgramComponents WHERE programComponentID IN (${componentIDs})`,
    );
  }

  /** The live ones. */
  getByComponent(programComponentID: string): Promise<ProgramComponentTaskRow[]> {
    // Takes the ID of a program component, not that of a component on an asset; for those there is
    // ComponentTasksTable.getByComponent.
    return this.db.getData2(
      this.tableName,
      sql`SELECT * FROM ProgramComponentTasks WHERE programComponentID = ${programComponentID} AND deleted = 0`,
    );
  }
}
