/*
 * Describes the planned lines of jobs and the table that reads, creates and cancels them. The
 * column list is the source of the row type, and the column groups tell which values belong
 * together. Before a line is changed or deleted, `whyNeeded` compares it with the line items
 * people have worked on and gives a reason to refuse, or null. Deleting runs that check first,
 * then cancels timers, line items and the line itself in one transaction. The order of those steps
 * matters, since each lookup depends on what is already cancelled.
 */
import { DATE_TIME_FORMATS, formatDate } from '@/app/constants/dates';
import { Refusal } from '@/app/constants/refusal';
import { translator } from '@/app/strings/translator';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import type { WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';
import type { RowName } from '@/platform/uploadAgent';
import {
  type AssignmentCollectionView,
  getAssignmentCollectionListForJobQuery,
  getWorkedLineItemsQuery,
} from './assignmentCollectionQueries';
import type { AssignmentRow } from './AssignmentsTable';
import { isPlanned } from './isPlanned';

/**
 * `as const` keeps the exact names and types of the columns, from which the row type below is
 * derived. A column added, renamed or made nullable here changes that type too.
 */
export const assignmentCollectionColumns = [
  new ColumnDefinition('assignmentCollectionID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('startDate', ColumnType.TEXT, true),
  new ColumnDefinition('endDate', ColumnType.TEXT, true),
  new ColumnDefinition('startTime', ColumnType.TEXT, true),
  new ColumnDefinition('endTime', ColumnType.TEXT, true),
  new ColumnDefinition('monday', ColumnType.BOOLEAN, false, 1),
  new ColumnDefinition('tuesday', ColumnType.BOOLEAN, false, 1),
  new ColumnDefinition('wednesday', ColumnType.BOOLEAN, false, 1),
  new ColumnDefinition('thursday', ColumnType.BOOLEAN, false, 1),
  new ColumnDefinition('friday', ColumnType.BOOLEAN, false, 1),
  new ColumnDefinition('saturday', ColumnType.BOOLEAN, false, 1),
  new ColumnDefinition('sunday', ColumnType.BOOLEAN, false, 1),
  new ColumnDefinition('assetID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assetClassID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assetTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assignmentRankingID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assignmentTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assignmentTypeDisplay', ColumnType.TEXT, true),
  new ColumnDefinition('billAsTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('billAsTypeDisplay', ColumnType.TEXT, true),
  new ColumnDefinition('cancelled', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('jobCancelled', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('durationSameAsJob', ColumnType.BOOLEAN, true),
  new ColumnDefinition('employeeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('employeeRoleID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('jobID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('rate', ColumnType.REAL, true, 0),
  new ColumnDefinition('costPerUnit', ColumnType.REAL, false, 0),
  new ColumnDefinition('specialInstructions', ColumnType.TEXT, true),
  new ColumnDefinition('skillLevelID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('billingUnitOfMeasureID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('quantity', ColumnType.REAL, true),
  new ColumnDefinition('startTimeLocked', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('endTimeLocked', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('createdByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('sequenceNumber', ColumnType.INTEGER, true),
  new ColumnDefinition('assignmentCollectionLinkID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('includeInProductionSchedule', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('workOrderID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createTimersAutomatically', ColumnType.BOOLEAN, false, 1),
  new ColumnDefinition('jobPhaseID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('taxed', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('startTimeZone', ColumnType.TEXT, true),
  new ColumnDefinition('endTimeZone', ColumnType.TEXT, true),
  new ColumnDefinition('startTimeZoneIANA', ColumnType.TEXT, true),
  new ColumnDefinition('endTimeZoneIANA', ColumnType.TEXT, true),
  new ColumnDefinition('shouldCreateAssignments', ColumnType.BOOLEAN, true, 1),
] as const;

export type AssignmentCollectionRow = PatchableRowOf<typeof assignmentCollectionColumns>;

/**
 * These are column names as well, so they can be spread into the schedule's group. Renaming one
 * means renaming its column.
 */
export const WEEKDAYS = [
  'monday',
  'tuesday',
  'wednesday',
  'thursday',
  'friday',
  'saturday',
  'sunday',
] as const;

/** Of a longer time, the days chosen in it. */
const SCHEDULE = [
  'startDate',
  'endDate',
  'startTime',
  'endTime',
  'startTimeZoneIANA',
  'endTimeZoneIANA',
  ...WEEKDAYS,
] as const;

/** What a price and a quantity mean nothing without. */
const BILLED_AS = [
  'billAsTypeID',
  'assignmentTypeID',
  'includeInProductionSchedule',
  'billingUnitOfMeasureID',
] as const;

/** The planned lines of jobs. Line items are made from them. */
export class AssignmentCollectionsTable extends PatchableTable<AssignmentCollectionRow> {
  /**
   * The lines of a job are looked up by this column, as in `isAwaited`.
   */
  override readonly indexes = [['jobID']];
  /**
   * Groups may overlap. The `BILLED_AS` columns stand with the price and again with the quantity,
   * because each needs them, while price and quantity stay apart from each other. `billAsTypeID`
   * is also paired with its display name, so it belongs to three groups.
   */
  override readonly groups = [
    SCHEDULE,
    [...BILLED_AS, 'rate', 'costPerUnit'],
    [...BILLED_AS, 'quantity'],
    // Apart from the price: editors show the type's name of today, which is no change of the line.
    ['billAsTypeID', 'billAsTypeDisplay'],
    ['assetID', 'assetClassID', 'assetTypeID'],
  ] as const;

  protected override readonly partOf = { jobID: 'Jobs' } as const;

  constructor() {
    // The first name is the one that the SQL in this class reads from, so the two have to change
    // together.
    super(
      'AssignmentCollections',
      types.AssignmentCollections,
      assignmentCollectionColumns,
      'assignmentCollections',
      'create-assignmentcollection',
      'update-assignmentcollection',
    );
  }

  override async getNewRecord(): Promise<WholeRow<AssignmentCollectionRow>> {
    // Neither value needs the other, so both are fetched at once. If one fails, no record is made.
    const [record, timeZone] = await Promise.all([super.getNewRecord(), KorvaneNative.getTimezoneName()]);
    // The general record is spread first so that the values after it win. Start and end get the
    // same zone, that of the device. `shouldCreateAssignments` may be null in the table, and
    // `isAwaited` counts a line only where it is 1, so it is set outright.
    return {
      ...record,
      startTimeZoneIANA: timeZone,
      endTimeZoneIANA: timeZone,
      quantity: 0,
      shouldCreateAssignments: true,
    };
  }

  getAssignmentCollectionsByJob(jobID: string): Promise<AssignmentCollectionView[]> {
    return this.db.getData2(this.tableName, getAssignmentCollectionListForJobQuery(jobID));
  }

  /** Whether the office has yet to make line items of a job's plan: those of scheduled work, or all others. */
  async isAwaited(jobID: string, isScheduled: boolean): Promise<boolean> {
    // One line without line items is enough: of two lines, one with items and one without, the
    // answer is true. A line whose items are all cancelled isn't awaited, since the inner query
    // doesn't look at `cancelled`. The flag is turned into 0 or 1, the form in which the column is
    // compared.
    const awaited = await this.db.getData2(
      this.tableName,
      sql`SELECT 1 FROM AssignmentCollections AC
        WHERE AC.jobID = ${jobID} AND AC.cancelled = 0 AND AC.shouldCreateAssignments = 1
          AND AC.includeInProductionSchedule = ${Number(isScheduled)}
          AND NOT EXISTS (
            SELECT 1 FROM Assignments A WHERE A.assignmentCollectionID = AC.assignmentCollectionID
          )
        LIMIT 1`,
    );
    return awaited.length > 0;
  }

  /** Whether a planned line is more than a plan: people have worked on it, or hold parts that they have taken for it. */
  async isBegun(assignmentCollectionID: string): Promise<boolean> {
    // Either source is enough, so the first row found ends the search. Parts count while some are
    // still out: 2 taken and 1 checked in counts, 2 and 2 doesn't. A null on either side makes the
    // comparison fail, so such a row doesn't count.
    const begun = await this.db.getData2(
      this.tableName,
      sql`SELECT 1 FROM (${getWorkedLineItemsQuery(assignmentCollectionID)})
        UNION ALL SELECT 1 FROM AssociatedProducts
        WHERE assignmentCollectionID = ${assignmentCollectionID} AND deleted = 0 AND taken > checkedIn
        LIMIT 1`,
    );
    return begun.length > 0;
  }

  /**
   * Why a planned line can't become `after`, or be deleted without one: line items would go that people have worked on.
   * Null when none would.
   */
  async whyNeeded(
    before: AssignmentCollectionRow,
    after: AssignmentCollectionRow | null,
  ): Promise<Refusal | null> {
    // Line items without work can go freely, so only the worked ones are read. `before` has to be
    // a stored line with an id.
    const worked: AssignmentRow[] = await this.db.getData2(
      this.tableName,
      getWorkedLineItemsQuery(before.assignmentCollectionID!),
    );
    // Without `after` every worked item is lost. Otherwise an item is lost only if the old line
    // planned it and the new one doesn't. Of three worked items, one fitting both lines, one only
    // the old and one neither, just the second is lost: the third was outside the plan already, so
    // this change isn't to blame.
    const lost = worked.filter((item) => !after || (isPlanned(item, before) && !isPlanned(item, after)));
    if (lost.length === 0) return null;
    // An item is named by its day, or by what the line is billed as if it has no start.
    const names = lost.map(({ start }) =>
      start ? formatDate(start, DATE_TIME_FORMATS.DAY_DATE) : (before.billAsTypeDisplay ?? ''),
    );
    // Several items can share a day, so names are listed once: three items on two days give two
    // lines. The refusal is returned, not thrown, which leaves the caller to decide.
    return new Refusal(
      translator('utils.alerts.title.posterror'),
      translator('utils.alerts.messages.workedon', { items: [...new Set(names)].join('\n') }),
    );
  }

  override changedBeside(id: string): Promise<RowName[]> {
    // Only cancelled line items and their timers are named, so nothing is found until the
    // cancelling is done. The first SELECT names the columns for both, which is how a timer's id
    // arrives as `id`. `UNION` drops repeats, so a timer tied to two of the items is named once.
    return this.db.getData2(
      this.tableName,
      sql`SELECT 'Assignments' AS tableName, assignmentID AS id FROM Assignments
          WHERE assignmentCollectionID = ${id} COLLATE NOCASE AND cancelled = 1
        UNION SELECT 'Timers', TA.timerID FROM Assignments A
          JOIN TimerAssociations TA ON TA.entityID = A.assignmentID COLLATE NOCASE
          WHERE A.assignmentCollectionID = ${id} COLLATE NOCASE AND A.cancelled = 1`,
    );
  }

  /** Only the collection's own change goes to the server, which then cancels what hangs on it as well. */
  deleteAssignmentCollection(assignmentCollectionID: string): Promise<void> {
    // The steps use the tables handed in, not `this`, so that their reads and writes belong to the
    // transaction.
    return this.inTransaction(async ({ AssignmentCollections, Assignments, Timers }) => {
      const stored = await AssignmentCollections.getEntity(assignmentCollectionID);
      // A line that isn't stored leaves nothing to cancel, and the call ends without an error.
      if (!stored) return;
      const refusal = await AssignmentCollections.whyNeeded(stored, null);
      // Thrown before the first write, so a refused deletion has changed nothing.
      if (refusal) throw refusal;
      // The timers first: they are found through line items that aren't cancelled yet.
      await Timers.deleteTimersLocallyByAssignmentCollectionID(assignmentCollectionID);
      // This has to come before the loop below, which finds its rows by the mark that is set here.
      await Assignments.deleteAssignmentsLocallyByAssignmentCollectionID(assignmentCollectionID);
      // A colleague may have worked them, or moved them elsewhere: then the server keeps them.
      for (const { tableName, id } of await AssignmentCollections.changedBeside(assignmentCollectionID))
        await AssignmentCollections.db.native.askForRow(tableName, id);
      // The row stays and is only marked, which takes it out of `isAwaited`.
      await AssignmentCollections.changeEntity(assignmentCollectionID, { cancelled: true });
    });
  }
}
