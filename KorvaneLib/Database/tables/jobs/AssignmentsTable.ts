/*
 * Keeps the line items of jobs and gathers what the app does with them: naming them in pickers,
 * listing them, making new ones and editing them. Longer queries are built by helper modules and
 * run here against this table. New line items are only returned, while the edits go through the
 * base class, which is told here which columns belong together, which are left out of a change and
 * which are closed by billing. The two title methods work best on rows from the list queries,
 * because those can carry names that a plain row lacks.
 */
import dayjs from 'dayjs';

import { DATE_TIME_FORMATS, formatDate } from '@/app/constants/dates';
import { EntityTypeID } from '@/app/constants/entityTypes';
import { JUST_TIME_FORMAT } from '@/app/constants/formats';
import { BILL_AS_TYPE_ID_ON_SITE_PURCHASE } from '@/app/constants/seededIDs';
import { translator } from '@/app/strings/translator';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { type AnyRow, isSameID, isSet } from '@/KorvaneLib/Database/conversions';
import type { Entity, WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import type { State } from '@/KorvaneLib/Database/states';
import type { BillAsTypeUnitView } from '@/KorvaneLib/Database/tables/billing/billAsTypeQueries';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';
import {
  type LaborCardRow,
  laborCardsQuery,
  type LaborFilter,
  lineItemAndPartsFilterQuery,
  type LineItemFilter,
  type LineItemListRow,
  type LineItemPart,
} from './lineItemAndPartsFilterQuery';
import {
  getAssignmentListViewQuery,
  getAssignmentListViewsQuery,
  getLineItemPickerQuery,
  type LineItemPickerRequest,
  type LineItemView,
} from './lineItemViewQueries';
import { makePartLineItems, type NewPartLineItem, type PickedPart } from './makePartLineItems';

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

/**
 * The lists below that end in `satisfies` are checked against the keys of this type, so a column
 * renamed above but not there fails to compile.
 */
export type AssignmentRow = PatchableRowOf<typeof assignmentColumns>;

/** The server answers for these itself: a change to a line item never carries them. */
const neverPatched = [
  'updatedByID',
  'displayID',
  'assignmentCollectionID',
  'clientID',
  'createdByID',
  'requiredForms',
  'completedForms',
  'completedFormTemplateIDs',
  'completedFormIDs',
  'requiredFormIDs',
] as const satisfies readonly (keyof AssignmentRow)[];

/** What a customer signs for. Instructions, forms and people may still change afterwards. */
const billed = [
  'quantity',
  'userModifiedQuantity',
  'rate',
  'costPerUnit',
  'billAsTypeID',
  'billingUnitOfMeasureID',
] as const satisfies readonly (keyof AssignmentRow)[];

/** A purchase's instructions are what was bought, and its files the receipts. */
const billedOfPurchase = [...billed, 'specialInstructions', 'fileIDs'] as const;

/** What a price and a quantity mean nothing without. */
const BILLED_AS = ['billAsTypeID', 'assignmentTypeID', 'billingUnitOfMeasureID'] as const;

/** The line items of jobs: labour and equipment with their times, and parts, materials and purchases. */
export class AssignmentsTable extends PatchableTable<AssignmentRow> {
  /**
   * The order within the first index matters: because jobID comes first, a search by job alone,
   * such as getUnbilled, can use it too. The index on assignmentCollectionID serves the cancelling
   * of a whole collection.
   */
  override readonly indexes = [
    // Lists of jobs count the line items of each with this index alone.
    ['jobID', 'cancelled', 'completed'],
    ['assignmentCollectionID'],
    ['serviceTicketID'],
    ['employeeID'],
    ['assetID'],
    ['end'],
  ];
  /**
   * Columns that make sense only together: a start with its end, a price with what it is billed
   * as, a quantity with its unit. The price and the quantity stand in separate groups that share
   * BILLED_AS, so neither is tied directly to the other.
   */
  override readonly groups = [
    ['start', 'end'],
    [...BILLED_AS, 'rate', 'costPerUnit'],
    [...BILLED_AS, 'quantity'],
  ] as const;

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

  override async getNewRecord(): Promise<WholeRow<AssignmentRow>> {
    // Neither value needs the other, so both are fetched at the same time. If either fails, there
    // is no new record.
    const [record, timeZone] = await Promise.all([super.getNewRecord(), KorvaneNative.getTimezoneName()]);
    // The base record is spread first, so the values below replace what it holds for the same
    // columns. Lists begin as empty arrays, not null, and both ends begin in the same time zone.
    return {
      ...record,
      requiredFormIDs: [],
      requiredForms: [],
      completedForms: [],
      completedFormIDs: [],
      fileIDs: [],
      completedFormTemplateIDs: [],
      startTimeZoneIANA: timeZone,
      endTimeZoneIANA: timeZone,
    };
  }

  override modifyPatchContent(changes: AnyRow): AnyRow {
    // The base class shapes the change first and the columns are taken out of its result, so that
    // nothing it puts under those names stays in.
    const content = super.modifyPatchContent(changes);
    for (const column of neverPatched) delete content[column];
    return content;
  }

  /**
   * Ties the billed columns to serviceTicketID. An ordinary line item lists six columns; an
   * on-site purchase lists eight, with its instructions and files. So both columns that
   * setQuantity writes are covered for either kind, what setSpecialInstructions writes is covered
   * for a purchase only, and the columns of setEmployee are not covered at all.
   */
  override statesOf({ billAsTypeID }: Entity<AssignmentRow>): readonly State[] {
    const closes = billAsTypeID === BILL_AS_TYPE_ID_ON_SITE_PURCHASE ? billedOfPurchase : billed;
    return [{ column: 'serviceTicketID', closes, forAll: 'utils.alerts.messages.billedmeanwhile' }];
  }

  // --- How line items are named and picked

  override getEntityName(isMultiSelect?: boolean): string {
    return translator('global.entities.assignments', { count: isMultiSelect ? 2 : 1 });
  }

  override getSelectionListTitle(isMultiSelect?: boolean): string {
    return translator(`scenes.tools.inventory.${isMultiSelect ? 'selectassignments' : 'selectassignment'}`);
  }

  override getSelectionListItemTitle(row: Entity<AssignmentRow>): string {
    // The three names come from joins and are not columns of this table, hence the cast to a
    // partial view: on a plain row they are undefined. 'Labor' with 'Ann' and 'Lee' gives 'Labor
    // (Ann Lee)'; without a last name the person is left out, and without a bill-as name the title
    // starts with 'Assignment'.
    const { billAsTypeName, employeeFirstName, employeeLastName } = row as Partial<LineItemView>;
    const person = employeeLastName ? ` (${employeeFirstName ?? ''} ${employeeLastName})` : '';
    return `${billAsTypeName || 'Assignment'}${person}`;
  }

  /** As its job lists it: a part by its own name, a day's work with the day, since the next one has the same name. */
  override async describe(row: AssignmentRow): Promise<string> {
    // The list is asked for with the line item's own setting, since a list for the other setting
    // need not contain it. The flag is turned into 1 or 0 for the filter, so null counts as 0. The
    // row must have a jobID.
    const includeInProductionSchedule = isSet(row.includeInProductionSchedule) ? 1 : 0;
    const listed = await this.getAssignments(row.jobID!, { includeInProductionSchedule });
    const shown = listed.find(({ assignmentID }) => isSameID(assignmentID, row.assignmentID));
    // The part arrives as JSON text inside the listed row. A line item that is not in the list, or
    // has no part or a part without a name, goes on to the title below.
    const part = shown?.part ? (JSON.parse(shown.part) as LineItemPart).name : null;
    if (part) return part;
    const times = row.start ? this.tables.Timers.getTimeFormattedBase(row.start, row.end, true) : '';
    // The listed row is preferred because it can carry the names that the title needs; the plain
    // row is the fallback when the list does not contain it. Without a start the times are empty,
    // and trim removes the space left behind: 'Labor ' becomes 'Labor'.
    return `${this.getSelectionListItemTitle(shown ?? row)} ${times}`.trim();
  }

  override getSelectionListItemSubTitle(row: Entity<AssignmentRow>): string {
    // A line item outside the production schedule is shown without times, under the general name
    // of its kind.
    if (!isSet(row.includeInProductionSchedule)) return this.getEntityName();
    // Only the time of day, as the date is already given with the start. Without an end the text
    // stops after the dash.
    const end = row.end ? dayjs(row.end).format(JUST_TIME_FORMAT) : '';
    return `${formatDate(row.start, DATE_TIME_FORMATS.DATE_TIME)} - ${end}`;
  }

  /** The labour of one job that a timer can be spent on. */
  override getSelectionListItems(request: LineItemPickerRequest = {}): Promise<LineItemView[]> {
    return this.db.getData2(this.tableName, getLineItemPickerQuery(request));
  }

  override getSelectionListItemsByIDs(assignmentIDs: readonly unknown[]): Promise<LineItemView[]> {
    return this.db.getData2(this.tableName, getAssignmentListViewsQuery(assignmentIDs));
  }

  // --- Lists

  getAssignmentListView(assignmentID: string): Promise<LineItemView | null> {
    return this.db.getItemByQuery2(this.tableName, getAssignmentListViewQuery(assignmentID));
  }

  getAssignments(jobID: string, filter: LineItemFilter): Promise<LineItemListRow[]> {
    return this.db.getData2(this.tableName, lineItemAndPartsFilterQuery(jobID, filter));
  }

  getLaborCards(jobID: string, filter: LaborFilter): Promise<LaborCardRow[]> {
    return this.db.getData2(this.tableName, laborCardsQuery(jobID, filter));
  }

  /** What a job has left to put on a service ticket. */
  getUnbilled(jobID: string): Promise<Pick<AssignmentRow, 'assignmentID' | 'includeInProductionSchedule'>[]> {
    // In SQL a comparison with null is never true, so without IFNULL the line items whose
    // cancelled or serviceTicketID was never filled in would be missing from the result. With it,
    // null counts as not cancelled and as not yet on a ticket.
    return this.db.getData2(
      this.tableName,
      sql`SELECT assignmentID, includeInProductionSchedule FROM Assignments
        WHERE jobID = ${jobID} AND IFNULL(cancelled, 0) = 0 AND IFNULL(serviceTicketID, '') = ''`,
    );
  }

  // --- New line items; the caller saves them

  async createAssignmentFromBATUOM(
    userID: string,
    employeeID: string | null | undefined,
    jobID: string,
    clientID: string | null | undefined,
    billAsType: Pick<
      BillAsTypeUnitView,
      'assignmentTypeID' | 'billAsTypeID' | 'billingUnitOfMeasureID' | 'rate'
    >,
    start?: string | null,
    end?: string | null,
  ): Promise<Entity<AssignmentRow>> {
    // Takes four values out of the view, so that its other columns don't end up in the new row.
    // The rate is copied, and the line item then holds its own.
    const { assignmentTypeID, billAsTypeID, billingUnitOfMeasureID, rate } = billAsType;
    // What is listed after the spread wins over the new record, even when it is undefined: a call
    // without start and end sets both to undefined. The quantity is not set here and stays as the
    // new record has it.
    return {
      ...(await this.getNewRecord()),
      jobID,
      clientID,
      createdByID: userID,
      updatedByID: userID,
      employeeID,
      start,
      end,
      assignmentTypeID,
      billAsTypeID,
      billingUnitOfMeasureID,
      rate,
      includeInProductionSchedule: true,
    };
  }

  createNewPartAssignments(
    parts: readonly PickedPart[],
    jobID: string,
    userID: string,
  ): Promise<NewPartLineItem[]> {
    return makePartLineItems(this.tables, parts, jobID, userID);
  }

  // --- Edits

  /** Goes with a collection that is being cancelled: the server does the same when it hears of that. */
  async deleteAssignmentsLocallyByAssignmentCollectionID(assignmentCollectionID: string): Promise<void> {
    await this.db.updateEntities(
      this.tableName,
      sql`UPDATE Assignments SET cancelled = 1
        WHERE assignmentCollectionID = ${assignmentCollectionID} AND cancelled = 0`,
    );
    // The update above is a single SQL statement and not a changeEntity for each row, so the table
    // reports the write here itself. It must come after the await: a failed update throws and
    // nothing is reported.
    this.written();
  }

  setEmployee(assignmentID: string, employeeID: string | null): Promise<AssignmentRow> {
    // Null takes the person off. The flag is written together with the employee here and in
    // setEmployeeIfNoneExists, so a change to one of the two belongs in the other as well.
    return this.changeEntity(assignmentID, { employeeID, ignoreTimerOnCreate: true });
  }

  setEmployeeIfNoneExists(assignmentID: string, employeeID: string | null): Promise<AssignmentRow> {
    // A function is passed so that the choice rests on the row that changeEntity supplies and not
    // on one the caller read earlier. A row that has an employee, or is cancelled, gives an empty
    // change and keeps what it has; any other row gets the employee and the flag.
    return this.changeEntity(assignmentID, (row) =>
      row.employeeID || isSet(row.cancelled) ? {} : { employeeID, ignoreTimerOnCreate: true },
    );
  }

  /** `seen` is the row that the person read: a quantity means nothing without its unit. */
  setQuantity(
    assignmentID: string,
    quantity: number | null,
    seen?: Entity<AssignmentRow>,
  ): Promise<AssignmentRow> {
    // The quantity and its mark as set by a user are changed together, also when the quantity is
    // null.
    const changes = { quantity, userModifiedQuantity: true };
    // With `seen`, the save gets the row before and after the edit, which differ only in these two
    // columns: a seen quantity of 2 changed to 5 is handed over as 2 and 5, next to the same unit.
    // The given assignmentID replaces the one in `seen` on both sides, so both describe the same
    // row. Without `seen`, only the two columns are handed over and there is nothing to compare
    // them with.
    return seen
      ? this.saveEdited({ ...seen, assignmentID }, { ...seen, assignmentID, ...changes })
      : this.changeEntity(assignmentID, changes);
  }

  setSpecialInstructions(assignmentID: string, specialInstructions: string | null): Promise<AssignmentRow> {
    return this.changeEntity(assignmentID, { specialInstructions });
  }
}
