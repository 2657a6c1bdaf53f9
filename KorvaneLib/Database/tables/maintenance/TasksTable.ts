import dayjs from 'dayjs';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { DATE_FORMAT } from '@/app/constants/formats';
import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { translator } from '@/app/strings/translator';
import { ColumnDefinition, ColumnType, type UpdatableRowOf } from '@/KorvaneLib/Database/columns';
import { type AnyRow, isSameID, jsonStringify, parseList } from '@/KorvaneLib/Database/conversions';
import type { Entity, WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import type { SelectionListRequest } from '@/KorvaneLib/Database/SelectableTable';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import { types } from '@/KorvaneLib/Database/types';
import { UpdatablePatchableTable } from '@/KorvaneLib/Database/UpdatablePatchableTable';
import type { StoredRow } from '@/platform/database/contract';
import { empty, sql, type Sql } from '@/platform/database/sql';
import type { RowName } from '@/platform/uploadAgent';
import { wordsOf } from '@/platform/wordsOf';
import { convertToTaskView, convertToTaskViews } from './readTaskViews';
import {
  getTaskCheckoutDetails,
  getTasksCompletionDetailsQuery,
  getTasksProductListQuery,
  getUnplannedPartsQuery,
  type TaskCheckout,
  type TaskCompletionDetails,
  type TaskProductRow,
} from './taskCompletionQueries';
import {
  getUnsubmittedRequiredFormsForTasksQuery,
  readUnsubmittedForm,
  type UnsubmittedForm,
} from './taskForms';
import {
  getTasksByAssetQuery,
  getTasksByIDsQuery,
  getTasksForInventoryCheckIn,
  taskListForWorkOrdersQuery,
  type TaskFilter,
} from './taskListQuery';
import type { TaskView } from './taskView';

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

/** The lists that edit screens change. They get them as lists, never as null. */
const editedLists = ['fileIDs', 'directlyResponsibleIndividualIDs', 'taskFormIDs', 'productIDs'] as const;

// Of tasks whose work order was given another machine, by task and machine. A wrong pick is corrected soon, so these are
// known for as long as the app runs.
const formerSections = new Map<string, string | null>();
/** They were on the new machine before. */
const settled = new Set<string>();

export class TasksTable extends UpdatablePatchableTable<TaskRow> {
  override readonly groups = [
    ['boardID', 'boardColumnID'],
    ['assetID', 'assetSectionID', 'componentID'],
  ] as const;
  override readonly indexes = [
    // What a work order's tasks say of it is read from this one alone.
    ['workOrderID', 'deleted', 'completedOn', 'directlyResponsibleIndividualIDs'],
    ['completedOn', 'workOrderID'],
    // Pickers list and search their tasks in this one alone.
    ['description COLLATE NOCASE', 'taskExternalMessagingID', 'deleted', 'taskID'],
    ['assetID'],
    // The first tasks of all are found in this one alone, in their order.
    ['workOrderSequence', 'deleted', 'completedOn', 'dueOn', 'taskID'],
  ];

  /**
   * Done is done: somebody may have begun it, completed it too or deleted it without knowing. Who completes one that was
   * deleted reads of it.
   */
  override readonly states = [
    {
      column: 'completedOn',
      closes: [
        'completedOn',
        'completedByEmployeeID',
        'actualTaskDurationMinutes',
        'signatureFileID',
        'boardID',
        'boardColumnID',
        'deleted',
      ],
    },
    { column: 'deleted', closes: ['completedOn'] },
  ] as const;

  protected override readonly partOf = { workOrderID: 'WorkOrders' } as const;

  constructor() {
    super('Tasks', types.Tasks, taskColumns, 'tasks', 'create-task', 'update-task', EntityTypeID.TASKS);
  }

  // --- Rows

  protected override toEntity(stored: StoredRow): TaskRow {
    const task = super.toEntity(stored);
    for (const column of editedLists) task[column] = (parseList(task[column]) ?? []) as unknown[];
    return task;
  }

  override async getNewRecord(userID?: string | null): Promise<WholeRow<TaskRow>> {
    const task = await super.getNewRecord(userID);
    for (const column of editedLists) task[column] = [];
    task.dueOn = dayjs().format(DATE_FORMAT);
    return task;
  }

  override augmenterFunction(row: Entity<TaskRow>, batchTime: number): AnyRow {
    return { ...super.augmenterFunction(row, batchTime), updatedOn: serverTime() };
  }

  override getPrePatchBody(taskID: string, storedRow: AnyRow, task: Entity<TaskRow>): AnyRow {
    const stored = { ...storedRow };
    // Rows of lists and views hold null where `getEntity` gives an empty list: no change.
    for (const column of editedLists) {
      if (!task[column] && jsonStringify(stored[column]) === '[]') stored[column] = null;
    }
    return super.getPrePatchBody(taskID, stored, task);
  }

  override modifyPatchContent(changes: AnyRow): AnyRow {
    const { instructions: _, ...content } = super.modifyPatchContent(changes);
    return content;
  }

  override modifyPostContent(row: AnyRow): AnyRow {
    const { taskStatusID: _, ...content } = super.modifyPostContent(row);
    return content;
  }

  /**
   * What puts a task of this work order into a column: its board comes along. Where the office has moved the work order to
   * another board since the column was chosen, that is the column like it there.
   */
  async placeInColumn(
    workOrderID: string | null | undefined,
    boardColumnID: string | null,
  ): Promise<Partial<Pick<TaskRow, 'boardColumnID' | 'boardID'>>> {
    const { BoardColumns, WorkOrders } = this.tables;
    const column = await BoardColumns.getEntity(boardColumnID);
    const boardID = (workOrderID && (await WorkOrders.getEntity(workOrderID))?.boardID) || column?.boardID;
    if (!column || !boardID) return { boardColumnID };
    if (isSameID(boardID, column.boardID)) return { boardColumnID, boardID };
    // The office has moved the work order meanwhile.
    const columns = await BoardColumns.getBoardColumnsNotPending(boardID);
    const itsLike = columns.find(({ boardStatusID }) => isSameID(boardStatusID, column.boardStatusID));
    return itsLike ? { boardColumnID: itsLike.boardColumnID, boardID } : {};
  }

  /** Gives the tasks of a work order its due date. Closed and deleted tasks keep theirs. */
  updateAllTaskDueDatesByWorkOrder(workOrderID: string, dueOn: string | null): Promise<void> {
    return this.passOnDueDate(workOrderID, dueOn, empty);
  }

  updateIncompleteTaskDueDatesByWorkOrder(workOrderID: string, dueOn: string | null): Promise<void> {
    return this.passOnDueDate(workOrderID, dueOn, sql`AND completedOn IS NULL`);
  }

  private passOnDueDate(workOrderID: string, dueOn: string | null, condition: Sql): Promise<void> {
    return this.inTransaction(async ({ Tasks }) => {
      const tasks = await Tasks.db.getData2<TaskRow>(
        this.tableName,
        sql`SELECT * FROM Tasks WHERE workOrderID = ${workOrderID} AND deleted = 0 AND closed = 0 ${condition}`,
      );
      for (const task of tasks) await Tasks.saveEntity({ ...task, dueOn });
    });
  }

  /**
   * The work order was for another machine. What is to be done on a component of the former one stays there, and so does
   * what stood there before the work order came to it. What returns to a machine finds its section again.
   */
  async moveToAsset(workOrderID: string, formerAssetID: string, assetID: string): Promise<void> {
    const tasks = await this.db.getData2<TaskRow>(
      this.tableName,
      sql`SELECT taskID, assetID, assetSectionID FROM Tasks
        WHERE workOrderID = ${workOrderID} AND assetID IN (${formerAssetID}, ${assetID})
          AND IFNULL(componentID, '') = '' AND completedOn IS NULL AND deleted = 0 AND IFNULL(closed, 0) = 0`,
    );
    for (const { taskID, assetID: current, assetSectionID } of tasks) {
      const placeOn = (id: string) => `${taskID} ${id}`.toLowerCase();
      if (isSameID(current, assetID)) settled.add(placeOn(assetID));
      else if (!settled.has(placeOn(formerAssetID))) {
        formerSections.set(placeOn(formerAssetID), assetSectionID);
        const section = formerSections.get(placeOn(assetID)) ?? null;
        await this.changeEntity(taskID!, { assetID, assetSectionID: section });
      }
    }
  }

  override getEntityName(isMultiSelect?: boolean): string {
    return translator('global.entities.tasks', { count: isMultiSelect ? 2 : 1 });
  }

  override getSelectionListTitle(isMultiSelect?: boolean): string {
    return translator(`scenes.tools.inventory.${isMultiSelect ? 'selecttasks' : 'selecttask'}`);
  }

  override getSelectionListItemTitle(task: Entity<TaskRow>): string {
    return wordsOf(super.getSelectionListItemTitle(task));
  }

  getCommunicationHubTag(task: Entity<TaskRow>): string {
    return `T ${task.taskExternalMessagingID || (task.description ?? '')}`;
  }

  /** Its last open task completes a work order. */
  override async changedBeside(taskID: string): Promise<RowName[]> {
    const workOrderID = (await this.getEntity(taskID))?.workOrderID;
    return workOrderID ? [{ tableName: 'WorkOrders', id: workOrderID }] : [];
  }

  override async afterRefusal(taskID: string, { completedOn }: Entity<TaskRow>): Promise<void> {
    if (completedOn) await this.tables.AssociatedProducts.takeBackUse(taskID);
  }

  // --- Task views

  /** An open task, or one completed in the last 30 days: not for one that something names. @spare */
  async getTaskView(taskID: string): Promise<TaskView | null> {
    if (!taskID) return null;
    return this.convertToTaskView(taskListForWorkOrdersQuery({ taskID, limit: LIST_MAX_LIMIT }));
  }

  async getTaskViewsByWorkOrder(workOrderID: string, filter?: TaskFilter | null): Promise<TaskView[]> {
    if (!workOrderID) return [];
    return this.convertToTaskViews(taskListForWorkOrdersQuery({ workOrderID, filter }));
  }

  /** A task that something names, however long ago it was completed. */
  getKnownTaskView(taskID: string): Promise<TaskView | null> {
    return this.convertToTaskView(getTasksByIDsQuery([taskID]));
  }

  /** However long ago they were completed. */
  getTaskViewsByIDs(taskIDs: readonly unknown[]): Promise<TaskView[]> {
    return this.convertToTaskViews(getTasksByIDsQuery(taskIDs));
  }

  getTaskViewsForInventoryCheckIn(
    taskIDs: readonly unknown[],
    productID?: string | null,
  ): Promise<TaskView[]> {
    return this.convertToTaskViews(getTasksForInventoryCheckIn(taskIDs, productID));
  }

  getTaskViewsByAsset(assetID: string, filter?: TaskFilter | null): Promise<TaskView[]> {
    return this.convertToTaskViews(getTasksByAssetQuery(assetID, filter));
  }

  /** Without a work order, tasks of all of them are offered. */
  override getSelectionListItems(
    request: SelectionListRequest & { workOrderID?: string | null } = {},
  ): Promise<TaskView[]> {
    const { workOrderID, searchString, selectedIDs } = request;
    return this.convertToTaskViews(
      taskListForWorkOrdersQuery({ workOrderID, searchString, selectedIDs, limit: LIST_MAX_LIMIT }),
    );
  }

  override getSelectionListItemsByIDs(taskIDs: readonly unknown[]): Promise<TaskView[]> {
    return this.getTaskViewsByIDs(taskIDs);
  }

  convertToTaskViews(statement: Sql): Promise<TaskView[]> {
    return convertToTaskViews(this.db, statement);
  }

  convertToTaskView(statement: Sql): Promise<TaskView | null> {
    return convertToTaskView(this.db, statement);
  }

  // --- What completing tasks has to know

  getTasksCompletionDetails(taskIDs: readonly string[], userID: string): Promise<TaskCompletionDetails[]> {
    return this.db.getData2(this.tableName, getTasksCompletionDetailsQuery(taskIDs, userID));
  }

  getTaskCheckout(taskIDs: readonly string[]): Promise<TaskCheckout[]> {
    return this.db.getData2(this.tableName, getTaskCheckoutDetails(taskIDs));
  }

  getTaskProductList(taskIDs: readonly string[]): Promise<TaskProductRow[]> {
    return this.db.getData2(this.tableName, getTasksProductListQuery(taskIDs));
  }

  getUnplannedParts(taskID: string): Promise<TaskProductRow[]> {
    return this.db.getData2(this.tableName, getUnplannedPartsQuery(taskID));
  }

  async getUnsubmittedRequiredFormsForTasks(taskIDs: readonly string[]): Promise<UnsubmittedForm[]> {
    const rows = await this.db.getData2(this.tableName, getUnsubmittedRequiredFormsForTasksQuery(taskIDs));
    return rows.map(readUnsubmittedForm);
  }
}
