/*
 * Keeps work orders on the device: it shapes their rows for storing and sending, creates and
 * completes them, and answers lists, counts and pickers. Most SQL is built by the query modules
 * beside it, and the methods here run it and turn JSON text columns into objects. List reads meet
 * in readList, while counts go through countWorkOrders, which lays the caller's choices over the
 * initial filter state. Completion is worked out from the tasks and stored locally inside a
 * transaction, whereas creation goes through saveEntity.
 */
import type { ListPage } from '@/KorvaneLib/Database/containsText';
import dayjs from 'dayjs';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { CompletedDateValue, DueDateValue } from '@/app/constants/filterValues';
import { DATE_FORMAT } from '@/app/constants/formats';
import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { numberText } from '@/app/constants/numberText';
import type { AssetWorkOrderFilters } from '@/app/store/assetWorkOrderFiltersReducer';
import { ofRoles } from '@/app/store/workOrderFilters';
import { getWorkOrderFiltersInitialState, type WorkOrderFilters } from '@/app/store/workOrderFiltersReducer';
import { translator } from '@/app/strings/translator';
import { ColumnDefinition, ColumnType, type UpdatableRowOf } from '@/KorvaneLib/Database/columns';
import { type AnyRow, isSameID } from '@/KorvaneLib/Database/conversions';
import type { Entity, WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { type AnyFilter, Filter } from '@/KorvaneLib/Database/Filter';
import { inList } from '@/KorvaneLib/Database/fragments';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import { types } from '@/KorvaneLib/Database/types';
import { UpdatablePatchableTable } from '@/KorvaneLib/Database/UpdatablePatchableTable';
import { sql, type Sql } from '@/platform/database/sql';
import { type AssetWorkOrderRow, getWorkOrdersByAssetQuery } from './assetWorkOrdersQuery';
import { readRows } from '@/KorvaneLib/Database/readRows';
import type { ReadingFilters } from './workOrderDueConditions';
import { generateWorkOrderDurationString } from './workOrderDueText';
import {
  listedWorkOrdersQuery,
  workOrderCountQuery,
  workOrderListFilterQuery,
  type WorkOrderListRow,
  type WorkOrderOwners,
} from './workOrderListQuery';
import { getResponsiblePeopleQuery, type ResponsiblePerson } from './workOrderPeople';
import {
  getLastViewedWorkOrderQuery,
  getWOForInventoryCheckIn,
  getWOForInventoryCheckOut,
  getWorkOrderListViewBaseQuery,
  type LastViewedWorkOrder,
  WORK_ORDER_NAMES,
  type WorkOrderListView,
} from './workOrderViewQueries';

/**
 * Declared as const so that WorkOrderRow can be derived from the same list that the constructor
 * hands to the base class. A column added here thus reaches both the table and the row type.
 */
export const workOrderColumns = [
  new ColumnDefinition('workOrderID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('boardID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('board', ColumnType.TEXT, true),
  new ColumnDefinition('displayID', ColumnType.INTEGER, true),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('nextDue', ColumnType.DATETIME, true),
  new ColumnDefinition('completedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('assetID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('asset', ColumnType.TEXT, true),
  new ColumnDefinition('projectID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('project', ColumnType.TEXT, true),
  new ColumnDefinition('dueOn', ColumnType.DATETIME, true),
  new ColumnDefinition('closed', ColumnType.BOOLEAN, true),
  new ColumnDefinition('closedDate', ColumnType.DATETIME, true),
  new ColumnDefinition('regionID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('region', ColumnType.TEXT, true),
  new ColumnDefinition('locationID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('location', ColumnType.TEXT, true),
  new ColumnDefinition('recommendedRoleID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('routeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('route', ColumnType.TEXT, true),
  new ColumnDefinition('jobID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('jobDisplay', ColumnType.TEXT, true),
  new ColumnDefinition('priority', ColumnType.INTEGER, true),
  new ColumnDefinition('sequenceNumber', ColumnType.INTEGER, true),
  new ColumnDefinition('lastViewedTime', ColumnType.TEXT, true),
  new ColumnDefinition('externalID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('loggedTime', ColumnType.INTEGER, true, 0),
  new ColumnDefinition('dueAt', ColumnType.INTEGER, true),
  new ColumnDefinition('notes', ColumnType.TEXT, true),
] as const;

export type WorkOrderRow = UpdatableRowOf<typeof workOrderColumns>;

/** The form in which a work order is made. Nothing picked is an empty record. */
export interface NewWorkOrderDetails {
  name: string;
  /**
   * Either key may hold the board's ID. saveWODetailsToDatabase takes boardID first and falls back
   * to id only when boardID is null or undefined.
   */
  board?: { boardID?: string | null; id?: string | null } | null;
  asset?: { id?: string | null } | null;
  region?: { id?: string | null } | null;
  location?: { id?: string | null } | null;
  role?: { id?: string | null } | null;
  /**
   * Text such as '2' is stored as the number 2. 'None', an empty text, 0 and null are all stored
   * as null.
   */
  priority?: number | string | null;
  /** As the form shows it. */
  dueDate?: string | null;
  notes?: string | null;
}

export interface WorkOrderCount {
  count: number;
}

/** The first rows of a list, and how many there are without a search text and a limit. */
export interface WorkOrderPage {
  /**
   * Can be shorter than count says, since a search text and a limit narrow these rows but not the
   * number.
   */
  workOrders: WorkOrderListRow[];
  count: number;
}

/** Parts are held in its tasks; the list of those lacks its brackets. */
export type CheckInWorkOrder = WorkOrderRow & { tasks: string };

/**
 * Null, undefined and empty text all give an empty list. Other text has to be valid JSON, or
 * JSON.parse throws.
 */
const parsed = (text: unknown): unknown => JSON.parse(String(text || '[]'));

export class WorkOrdersTable extends UpdatablePatchableTable<WorkOrderRow> {
  /**
   * The two spread lists in the first entry only break the line; together they form one index of
   * nine columns. Their order matters, because SQLite searches an index from its leading columns,
   * so boardID has to stay in front for searches by board.
   */
  override readonly indexes = [
    // Lists and counts find a board's work in this one alone; the wide rows are read for one page.
    [
      ...['boardID', 'deleted', 'closed', 'closedDate', 'nextDue'],
      ...['completedOn', 'sequenceNumber', 'name', 'workOrderID'],
    ],
    ['assetID'],
    ['jobID'],
    ['locationID'],
    ['nextDue'],
  ];
  protected override readonly isOutlived = true;

  /** Ignored is what nobody does: finished work would be gone from all lists. */
  override readonly states = [
    { column: 'completedOn', closes: ['closed', 'closedDate', 'deleted'] },
  ] as const;

  constructor() {
    super(
      'WorkOrders',
      types.WorkOrders,
      workOrderColumns,
      'workOrders',
      'create-workorder',
      'update-workorder',
      EntityTypeID.WORK_ORDER,
    );
  }

  // --- Rows. The time of viewing stays on this device

  override augmenterFunction(row: Entity<WorkOrderRow>, batchTime: number): AnyRow {
    // The base class goes first, so a viewing time that its result already carries is kept. Only
    // null, 0 or empty text is replaced by the time of the batch.
    const augmented = super.augmenterFunction(row, batchTime);
    augmented.lastViewedTime ||= batchTime;
    return augmented;
  }

  override modifyPostContent(row: AnyRow): AnyRow {
    // Taking the key out by destructuring leaves the base class's result untouched and sends
    // everything else. displayID stays in a post, unlike in a patch.
    const { lastViewedTime: _, ...content } = super.modifyPostContent(row);
    return content;
  }

  override modifyPatchContent(changes: AnyRow): AnyRow {
    // The number is dropped as well, so an edit of a work order that still has the local displayID
    // 0 can't send that 0 as a change.
    const { lastViewedTime: _, displayID: __, ...content } = super.modifyPatchContent(changes);
    return content;
  }

  /**
   * When a work order moves from one asset to another, its tasks are handed to moveToAsset with
   * both IDs. From asset 1 to asset 2 they are moved; from none to 2, or from 1 to none, nothing
   * happens, and the same goes for an edit that comes without its former row.
   */
  protected override async afterEdit(
    rows: readonly WorkOrderRow[],
    before?: Entity<WorkOrderRow>,
  ): Promise<void> {
    const former = before?.assetID;
    // The one former asset is compared with every row, and the moves run one after another, so a
    // failing one stops the rest.
    for (const { workOrderID, assetID } of rows)
      if (former && assetID && !isSameID(former, assetID))
        await this.tables.Tasks.moveToAsset(workOrderID!, former, assetID);
  }

  /**
   * The form's values are spread over a new record, so they win over whatever that record holds
   * under the same names. The object returned is the one handed to saveEntity, not a row read back
   * afterwards.
   */
  async saveWODetailsToDatabase(details: NewWorkOrderDetails): Promise<WholeRow<WorkOrderRow>> {
    const { name, board, asset, region, location, role, priority, dueDate, notes } = details;
    // dayjs takes a bare undefined as the present moment but null as an invalid date, hence the
    // fallback to null. The translated format has to match the text that the form shows; a date
    // that can't be read ends up as a null nextDue.
    const due = dayjs(dueDate ?? null, translator('global.datetime.workorderduedate'));
    // For example, a board of {boardID: null, id: 'b2'} gives boardID 'b2', and a priority of '3'
    // gives 3. The displayID of 0 means that there is no number yet, which getCommunicationHubTag
    // relies on.
    const workOrder: WholeRow<WorkOrderRow> = {
      ...(await this.getNewRecord()),
      name,
      boardID: board?.boardID ?? board?.id ?? null,
      assetID: asset?.id ?? null,
      regionID: region?.id ?? null,
      locationID: location?.id ?? null,
      recommendedRoleID: role?.id ?? null,
      priority: !priority || priority === 'None' ? null : Number(priority),
      nextDue: due.isValid() ? due.format(DATE_FORMAT) : null,
      closed: false,
      displayID: 0,
      notes: notes ?? null,
    };
    await this.saveEntity(workOrder);
    return workOrder;
  }

  // --- Completion

  async hasTasks(workOrderID: string): Promise<boolean> {
    // One row is enough to prove that there are tasks, so the search stops at the first. Deleted
    // tasks don't count.
    const task = await this.db.getItemByQuery2(
      'Tasks',
      sql`SELECT taskID FROM Tasks WHERE workOrderID = ${workOrderID} AND deleted = 0 LIMIT 1`,
    );
    return task !== null;
  }

  /**
   * Looks for a counterexample: one live task without a completion time makes the answer false. A
   * work order without live tasks therefore counts as complete, and hasTasks is what tells the two
   * cases apart.
   */
  async isWorkOrderComplete(workOrderID: string): Promise<boolean> {
    const openTask = await this.db.getItemByQuery2(
      'Tasks',
      sql`SELECT taskID FROM Tasks
        WHERE workOrderID = ${workOrderID} AND deleted = 0 AND completedOn IS NULL LIMIT 1`,
    );
    return openTask === null;
  }

  /** Only on this device: the server finds out by itself from the tasks, and leaves one that is complete as it is. */
  async completeWorkorder(workOrderID: string): Promise<void> {
    // Reading and writing share one transaction, and the table handed to the callback is used
    // throughout instead of this one.
    await this.inTransaction(async ({ WorkOrders }) => {
      const workOrder = await WorkOrders.getEntity(workOrderID);
      // An unknown ID is passed over without an error, and a work order that is already complete
      // keeps its first completion time.
      if (!workOrder || workOrder.completedOn) return;
      await WorkOrders.saveEntityLocally({ ...workOrder, completedOn: serverTime() });
      // Not so there, if a colleague has added a task that hasn't come yet.
      await WorkOrders.db.native.askForRow('WorkOrders', workOrderID);
    });
  }

  /** Tells whether all its tasks are complete, and with them the work order. */
  completeWorkOrderIfNeeded(workOrderID: string): Promise<boolean> {
    // The check and the write belong together, as a task reopened between them would leave a
    // complete work order with open work. The result tells about the tasks alone: it is also true
    // when the work order was complete before, or when no such work order exists.
    return this.inTransaction(async ({ WorkOrders }) => {
      const isComplete = await WorkOrders.isWorkOrderComplete(workOrderID);
      if (isComplete) await WorkOrders.completeWorkorder(workOrderID);
      return isComplete;
    });
  }

  // --- Lists

  /** All that pass. Screens that show the first ones read a page. */
  async getWorkOrderListFilter(
    boardID: string | null | undefined,
    jobID: string | null | undefined,
    frequencyID: string | null | undefined,
    filter: WorkOrderFilters,
  ): Promise<WorkOrderListRow[]> {
    // No page options are passed on, so neither a search text nor a limit applies, and the count
    // is thrown away.
    return (await this.readList(workOrderListFilterQuery(boardID, jobID, frequencyID, filter))).workOrders;
  }

  /** The first of those that pass and contain the search text, and the number of all that pass. */
  getWorkOrderListPage(
    boardID: string | null | undefined,
    jobID: string | null | undefined,
    frequencyID: string | null | undefined,
    filter: WorkOrderFilters,
    { searchText, limit = LIST_MAX_LIMIT }: ListPage = {},
  ): Promise<WorkOrderPage> {
    // Without a page, or with one that names no limit, LIST_MAX_LIMIT applies.
    return this.readList(
      workOrderListFilterQuery(boardID, jobID, frequencyID, filter, { searchText, limit }),
    );
  }

  /** Those of these work orders that pass, whatever is searched for. */
  async whichPass(
    owners: WorkOrderOwners,
    filter: WorkOrderFilters,
    workOrderIDs: readonly string[],
  ): Promise<string[]> {
    // Gives back a subset of the IDs passed in, in the order of the query's rows, which need not
    // be that of the argument.
    const rows = await this.db.getData2<{ workOrderID: string }>(
      this.tableName,
      listedWorkOrdersQuery(owners, filter, workOrderIDs),
    );
    return rows.map(({ workOrderID }) => workOrderID);
  }

  /**
   * The total travels in the rows themselves as listCount. A row whose workOrderID is null carries
   * only that number, so it is left out of the list but still read for the count: a single such
   * row with listCount 12 gives no work orders and a count of 12.
   */
  private async readList(statement: Sql): Promise<WorkOrderPage> {
    const rows = await this.db.getData2<AnyRow>(this.tableName, statement);
    const workOrders = readRows(
      rows.filter((row) => row.workOrderID !== null),
      ({ listCount: _, ...row }) =>
        ({
          ...row,
          taskAssetData: parsed(row.taskAssetData),
          woAssetData: parsed(row.woAssetData),
        }) as WorkOrderListRow,
    );
    // Read from the unfiltered rows for that reason. No rows at all mean 0.
    return { workOrders, count: Number(rows[0]?.listCount ?? 0) };
  }

  async getWorkOrdersByAsset(
    assetID: string,
    filter?: AssetWorkOrderFilters | null,
  ): Promise<AssetWorkOrderRow[]> {
    const rows = await this.db.getData2<AnyRow>(this.tableName, getWorkOrdersByAssetQuery(assetID, filter));
    // Only the asset is parsed here; timeRemaining and taskRegionIDs reach the caller as JSON text
    // or null.
    return readRows(rows, (row) => ({ ...row, woAssetData: parsed(row.woAssetData) }) as AssetWorkOrderRow);
  }

  // --- Counts: how many their lists hold. An empty start takes overdue work along

  getWorkOrderCountByEmployee(
    boardID: string,
    employeeID: string,
    start: string,
    end: string,
    frequencyID: string | null | undefined,
    filter: ReadingFilters,
  ): Promise<WorkOrderCount | null> {
    const assignees = [{ id: employeeID }];
    return this.countDue({ boardID, frequencyID }, start, end, filter, { assignees });
  }

  getWorkOrderCountByEmployeeRole(
    boardID: string,
    roleIDs: readonly string[],
    start: string,
    end: string,
    frequencyID: string | null | undefined,
    filter: ReadingFilters,
  ): Promise<WorkOrderCount | null> {
    return this.countDue({ boardID, frequencyID }, start, end, filter, { role: ofRoles(roleIDs) });
  }

  getWorkOrderCountByAllOpen(
    boardID: string,
    start: string,
    end: string,
    frequencyID: string | null | undefined,
    filter: ReadingFilters,
  ): Promise<WorkOrderCount | null> {
    return this.countDue({ boardID, frequencyID }, start, end, filter);
  }

  getWorkOrderCountbyCompleted(boardID: string, since: string): Promise<WorkOrderCount | null> {
    // This goes past countDue, so the due date and overdue settings stay as the initial filter
    // state has them.
    const completedOnDate = { value: CompletedDateValue.CUSTOM, start: since, end: since };
    return this.countWorkOrders({ boardID }, { completed: true, completedOnDate });
  }

  private countDue(
    owners: WorkOrderOwners,
    start: string,
    end: string,
    filter: ReadingFilters,
    chosen: Partial<WorkOrderFilters> = {},
  ): Promise<WorkOrderCount | null> {
    // The caller's filters may hold more, such as a chosen source, which narrows its lists alone.
    const { dueHrs, showOverDueHrs, showMissingHrsDue } = filter;
    // All six reading settings are passed on even when undefined, and an undefined one then
    // replaces the value of the initial state. An empty start sets showOverDue, and the assignees
    // or role in chosen are spread last, so they win over anything set here.
    const { dueMilesKm, showOverDueMiles, showMissigMilesKmDue } = filter;
    return this.countWorkOrders(owners, {
      dueDate: { value: DueDateValue.CUSTOM, start, end },
      showOverDue: start === '',
      dueHrs,
      showOverDueHrs,
      showMissingHrsDue,
      dueMilesKm,
      showOverDueMiles,
      showMissigMilesKmDue,
      ...chosen,
    });
  }

  private countWorkOrders(
    owners: WorkOrderOwners,
    filter: Partial<WorkOrderFilters>,
  ): Promise<WorkOrderCount | null> {
    // The query needs a complete filter, so the partial one is laid over a freshly fetched initial
    // state.
    const statement = workOrderCountQuery(owners, { ...getWorkOrderFiltersInitialState(), ...filter });
    return this.db.getItemByQuery2(this.tableName, statement);
  }

  // --- Single work orders, and those that parts go to or come from

  async getLastViewedWorkOrder(workOrderID: string): Promise<LastViewedWorkOrder | null> {
    const row = await this.db.getItemByQuery2<AnyRow>(
      this.tableName,
      getLastViewedWorkOrderQuery(workOrderID),
    );
    // A missing row stays null and is never parsed.
    return row && ({ ...row, woAssetData: parsed(row.woAssetData) } as LastViewedWorkOrder);
  }

  getWorkOrderListView(workOrderID: string): Promise<WorkOrderListView | null> {
    // The base query has to end before any WHERE and call the work orders W, since this method and
    // getSelectionListItemsByIDs both append their own condition to it.
    return this.db.getItemByQuery2(
      this.tableName,
      sql`${getWorkOrderListViewBaseQuery()} WHERE W.workOrderID = ${workOrderID}`,
    );
  }

  getDirectlyResponsibleIndividualsByWorkOrder(workOrderID: string): Promise<ResponsiblePerson[]> {
    return this.db.getData2('Employee', getResponsiblePeopleQuery(workOrderID));
  }

  getWorkOrdersForInventoryCheckout(page?: ListPage): Promise<WorkOrderRow[]> {
    return this.db.getData2(this.tableName, getWOForInventoryCheckOut(page));
  }

  getWorkOrdersForInventoryCheckin(productID?: string | null, page?: ListPage): Promise<CheckInWorkOrder[]> {
    return this.db.getData2(this.tableName, getWOForInventoryCheckIn(productID, page));
  }

  /**
   * A displayID of 125 gives 'WO 125', while 0 or null with the name 'Pump check' gives 'WO Pump
   * check'.
   */
  getCommunicationHubTag(row: Entity<WorkOrderRow>): string {
    // Until the next download, one that was made on the device has the number 0.
    return `WO ${row.displayID || (row.name ?? '')}`;
  }

  // --- Pickers

  override getEntityName(isMultiSelect?: boolean): string {
    return translator('global.entities.workorders', { count: isMultiSelect ? 2 : 1 });
  }

  override getSelectionListTitle(isMultiSelect?: boolean): string {
    return translator(`scenes.tools.inventory.${isMultiSelect ? 'selectwos' : 'selectwo'}`);
  }

  override getSelectionListItemTitle({ externalID, displayID, name }: Entity<WorkOrderRow>): string {
    // The external ID goes before the number. Trimming removes the leading space that remains if
    // the text for the number is empty.
    return `${numberText(externalID || displayID)} ${name}`.trimStart();
  }

  override getSelectionListItemSubTitle(row: Entity<WorkOrderRow>): string {
    // Not one of the table's own columns, hence the cast. Rows without it fall back to a text made
    // from nextDue.
    const completedOn = row.maxTasksCompletedOn as string | null | undefined;
    return completedOn
      ? `Completed ${dayjs(completedOn).format(DATE_FORMAT)}`
      : generateWorkOrderDurationString(row.nextDue);
  }

  override getSelectionListItemsQuery(): Sql {
    return getWorkOrderListViewBaseQuery();
  }

  override getSelectionListItemDefaultFilters(): AnyFilter {
    // Offers work orders that are neither closed nor deleted; the prefix W is the alias from the
    // base query.
    return new Filter('W.closed', 0).and([new Filter('W.closedDate', null), new Filter('W.deleted', 0)]);
  }

  override getSelectionListItemSearchColumns(): string[] {
    return WORK_ORDER_NAMES;
  }

  override getSelectionListItemOrderColumns(): string[] {
    // Sorting by the local day rather than the exact time lets work due at different hours of one
    // day fall into order by name, regardless of case.
    return ["date(W.nextDue, 'localtime')", 'W.name COLLATE NOCASE ASC'];
  }

  override getSelectionListPrimaryKey(): string {
    return 'W.workOrderID';
  }

  override getSelectionListItemsByIDs(ids: readonly unknown[]): Promise<AnyRow[]> {
    // The default filters aren't added here, so a work order that was picked earlier is still
    // found after it has been closed.
    return this.db.getData2<AnyRow>(
      this.tableName,
      sql`${getWorkOrderListViewBaseQuery()} WHERE W.workOrderID IN (${inList(ids)})`,
    );
  }
}
