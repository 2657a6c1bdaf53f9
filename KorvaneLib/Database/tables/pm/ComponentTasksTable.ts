/*
 * Stores the maintenance tasks of components and answers the questions of the planning screens:
 * which tasks are on a route, which are on none, and how often they fall due. The larger
 * statements are built in the query modules, and the methods here run them under this table's
 * name. Lists of views go through one private helper that takes just a condition and an order.
 * Copies for a new place are made in memory and left for the caller to save, with their completion
 * data emptied.
 */
import { ColumnDefinition, ColumnType, type UpdatableRowOf } from '@/KorvaneLib/Database/columns';
import type { Entity, WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { inList } from '@/KorvaneLib/Database/fragments';
import { types } from '@/KorvaneLib/Database/types';
import { UpdatablePatchableTable } from '@/KorvaneLib/Database/UpdatablePatchableTable';
import { sql, type Sql } from '@/platform/database/sql';
import {
  getComponentTaskDetailsQuery,
  getComponentTaskViewBase,
  type ComponentTaskDetails,
  type ComponentTaskView,
  type ProgramComponentTaskDetails,
} from './componentTaskViewQueries';
import {
  type AssetOnRoute,
  type AssetWithTasks,
  getAssetsOnRouteQuery,
  getAssetsWithUnscheduledFrequencyQuery,
  getStillUnscheduledQuery,
  getUnscheduledFrequenciesQuery,
  type TaskFrequency,
  type UnscheduledFrequency,
} from './scheduleQueries';

/**
 * The row type below is derived from this list, so a column added here shows up there as well; "as
 * const" keeps the literal names that this needs. The columns deleted and createdByID, which the
 * queries use, aren't listed here, unlike in the program tables, which list them themselves.
 */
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

/** In its new place nobody has done a task yet. Its next date would be reckoned from the meters of the old one. */
const NEVER_DONE = {
  lastCompletedOn: null,
  lastCompletedByID: null,
  lastCompletedHours: null,
  lastCompletedMileage: null,
};

export type ComponentTaskRow = UpdatableRowOf<typeof componentTaskColumns>;

/** An unsaved copy. After saving, the custom values of `oldComponentTaskID` are still to be copied. */
export type ComponentTaskCopy = WholeRow<ComponentTaskRow> & { oldComponentTaskID?: string | null };

export class ComponentTasksTable extends UpdatablePatchableTable<ComponentTaskRow> {
  /**
   * A volume says nothing without its unit, so the two columns are declared as belonging together.
   */
  override readonly groups = [['volumePerPoint', 'unitOfMeasureID']] as const;
  /**
   * Both getByComponent and the join in followDeletedComponents look tasks up by their component.
   */
  override readonly indexes = [['componentID']];
  protected override readonly partOf = { componentID: 'Components' } as const;
  /**
   * The program's task alone doesn't single out a row, because several components can hold a task
   * made from the same one. It takes the component as well.
   */
  override readonly copyOf = ['programComponentTaskID', 'componentID'] as const;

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

  /**
   * Joins the task type and the description of the component, and leaves out what is missing.
   * "Check" and "Shaft seal" give "Check – Shaft seal"; without a type it is "Shaft seal", and
   * with neither an empty string.
   */
  override async describe({ taskTypeID, componentID }: ComponentTaskRow): Promise<string> {
    const { Components, TaskTypes } = this.tables;
    const component = await Components.getEntity(componentID);
    const names = [(await TaskTypes.getEntity(taskTypeID))?.description];
    return [...names, component && (await Components.describe(component))].filter(Boolean).join(' – ');
  }

  override async cloneEntity(source: Entity<ComponentTaskRow>): Promise<WholeRow<ComponentTaskRow>> {
    // The four nulls have to be spread last: in the other order the completion data of the source
    // would win and the copy would look as if it had been done.
    return { ...(await super.cloneEntity(source)), ...NEVER_DONE };
  }

  /** Unsaved copies in the given order. They stay with their component unless one is given. */
  async duplicateComponentTasks(
    tasks: readonly { componentTaskID?: string | null }[],
    componentID?: string | null,
  ): Promise<ComponentTaskCopy[]> {
    const copies = tasks.map(async ({ componentTaskID }) => {
      const stored = await this.getEntity(componentTaskID);
      // One missing task makes the whole call fail. As nothing has been saved by then, no half of
      // the copies is left behind.
      if (!stored) throw new Error(`ComponentTasks has no row ${componentTaskID}`);
      // The ID of the source is kept on the copy, since the custom values can only be found
      // through it after saving.
      const copy = { ...(await this.cloneEntity({ ...stored })), oldComponentTaskID: componentTaskID };
      // Null, undefined and an empty string all leave the copy with the component of its source.
      return componentID ? { ...copy, componentID } : copy;
    });
    // The copies are made side by side, but Promise.all returns them in the order of the tasks and
    // not in the order in which they finish.
    return Promise.all(copies);
  }

  /** The live ones. */
  getByComponent(componentID: string): Promise<ComponentTaskRow[]> {
    return this.db.getData2(
      this.tableName,
      sql`SELECT * FROM ComponentTasks WHERE componentID = ${componentID} AND deleted = 0`,
    );
  }

  /** Those that this person has given to components while a colleague deleted them: no chart shows them any more. */
  async followDeletedComponents(userID: string | undefined): Promise<void> {
    // Looks for live tasks under deleted components, and only for those created by this user, so
    // that each person cleans up after himself. ProgramDebtsTable.handleNews calls this within its
    // transaction, before it renews the debts.
    const left = await this.db.getData2<{ componentTaskID: string }>(
      this.tableName,
      sql`SELECT T.componentTaskID FROM Components C JOIN ComponentTasks T ON T.componentID = C.componentID
        WHERE C.deleted = 1 AND T.deleted = 0 AND T.createdByID = ${userID}`,
    );
    // The rows go through changeEntity one after the other instead of one UPDATE over all. The
    // first failure ends the loop and reaches the caller. Clearing updateFromProgram along with
    // the deletion also ends the task's tie to the program.
    for (const { componentTaskID } of left)
      await this.changeEntity(componentTaskID, { deleted: 1, updateFromProgram: 0 });
  }

  /**
   * Tasks without a live link have no CTR.mobileID, which is how being on no route is recognised.
   * As the condition names one group, an asset in several groups gives its tasks for this one
   * alone. SQLite sorts null first, so tasks without frequencyDays come before those with 7 or 90.
   */
  getComponentTaskViewsUnscheduledByAssetGroup(assetGroupID: string): Promise<ComponentTaskView[]> {
    return this.getViews(
      // The group's links are named too: the search can start from them.
      sql`CTR.mobileID IS NULL AND AGA.assetGroupID = ${assetGroupID} AND AG.assetGroupID = ${assetGroupID}`,
      sql`ORDER BY CT.frequencyDays`,
    );
  }

  /**
   * No group is named here, so a task comes back once for each group of its asset: a pump in two
   * groups gives two rows for one task. Callers that count or select tasks must go by
   * componentTaskID. An empty list of IDs gives an empty result.
   */
  getComponentTaskViewsUnscheduledByComponentTasks(
    componentTaskIDs: readonly string[],
  ): Promise<ComponentTaskView[]> {
    return this.getViews(sql`CTR.mobileID IS NULL AND CT.componentTaskID IN (${inList(componentTaskIDs)})`);
  }

  /** A whole route may hold tens of thousands: a screen reads those of one asset. */
  getComponentTaskViewsByRoute(routeID: string, assetID?: string): Promise<ComponentTaskView[]> {
    // The plus keeps the search from starting at the route.
    return this.getViews(
      assetID ? sql`C.assetID = ${assetID} AND +CTR.routeID = ${routeID}` : sql`CTR.routeID = ${routeID}`,
    );
  }

  /**
   * One row for each asset and group, with the number of tasks on the route. Adding up the rows
   * counts too much: a single task of a pump in two groups appears as taskCount 1 twice.
   */
  getAssetsOnRoute(routeID: string): Promise<AssetOnRoute[]> {
    return this.db.getData2(this.tableName, getAssetsOnRouteQuery(routeID));
  }

  /**
   * Each task counts under one interval, in hours if it has such an interval on an hours board and
   * otherwise in days. Deleted tasks and those on a route don't count.
   */
  getUnscheduledFrequencies(assetGroupID: string): Promise<UnscheduledFrequency[]> {
    return this.db.getData2(this.tableName, getUnscheduledFrequenciesQuery(assetGroupID));
  }

  getAssetsWithUnscheduledFrequency(
    assetGroupID: string,
    frequency: TaskFrequency,
  ): Promise<AssetWithTasks[]> {
    return this.db.getData2(this.tableName, getAssetsWithUnscheduledFrequencyQuery(assetGroupID, frequency));
  }

  /** Those of the tasks that are live and on no route. */
  async getStillUnscheduled(componentTaskIDs: readonly string[]): Promise<Set<string>> {
    const statement = getStillUnscheduledQuery(componentTaskIDs);
    const rows = await this.db.getData2<{ componentTaskID: string }>(this.tableName, statement);
    // The set drops repeated IDs and lets the caller test each of its tasks without searching a
    // list.
    return new Set(rows.map((row) => row.componentTaskID));
  }

  /**
   * Null if there is no such task. References such as the task type or the board come as JSON text
   * that the caller has to parse, and a reference that the task doesn't have is null.
   */
  getComponentTaskDetails(componentTaskID: string): Promise<ComponentTaskDetails | null> {
    return this.db.getItemByQuery2(
      this.tableName,
      getComponentTaskDetailsQuery('ComponentTasks', componentTaskID),
    );
  }

  /**
   * The same query over the model tasks of a program, so an editor can read both kinds in nearly
   * the same way. It takes the ID of the model, not that of a task made from it.
   */
  getComponentTaskDetailsByProgramComponentTaskID(
    programComponentTaskID: string,
  ): Promise<ProgramComponentTaskDetails | null> {
    return this.db.getItemByQuery2(
      this.tableName,
      getComponentTaskDetailsQuery('ProgramComponentTasks', programComponentTaskID),
    );
  }

  /**
   * The condition is written with the table aliases of getComponentTaskViewBase, such as CT, CTR,
   * C, AG and AGA; renaming one there breaks the callers here. Nothing is sorted here unless an
   * order is given.
   */
  private getViews(condition: Sql, orderBy?: Sql): Promise<ComponentTaskView[]> {
    return this.db.getData2(this.tableName, getComponentTaskViewBase(condition, orderBy));
  }
}
