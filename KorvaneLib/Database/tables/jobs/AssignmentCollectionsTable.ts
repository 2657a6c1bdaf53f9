import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import type { WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';
import type { RowName } from '@/platform/uploadAgent';
import {
  canDeleteAssignmentCollectionQuery,
  getAssignmentCollectionListForJobQuery,
  type AssignmentCollectionView,
} from './assignmentCollectionQueries';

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

/** Without permission, one of the two flags tells what stands in the way. */
export type CollectionDeletionCheck =
  { canDelete: true } | { canDelete: false; hasServiceTicket: boolean; hasSubmittedTimer: boolean };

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
  override readonly indexes = [['jobID']];
  override readonly groups = [
    SCHEDULE,
    [...BILLED_AS, 'rate', 'costPerUnit'],
    [...BILLED_AS, 'quantity'],
    // Apart from the price: editors show the type's name of today, which is no change of the line.
    ['billAsTypeID', 'billAsTypeDisplay'],
  ] as const;

  constructor() {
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
    const [record, timeZone] = await Promise.all([super.getNewRecord(), KorvaneNative.getTimezoneName()]);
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

  async canDeleteAssignmentCollection(assignmentCollectionID: string): Promise<CollectionDeletionCheck> {
    const obstacles = await this.db.getData2<{ serviceTicketID: string | null }>(
      this.tableName,
      canDeleteAssignmentCollectionQuery(assignmentCollectionID),
    );
    if (obstacles.length === 0) return { canDelete: true };
    const hasServiceTicket = obstacles.some(({ serviceTicketID }) => serviceTicketID !== null);
    return { canDelete: false, hasServiceTicket, hasSubmittedTimer: !hasServiceTicket };
  }

  override changedBeside(id: string): Promise<RowName[]> {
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
    return this.inTransaction(async ({ AssignmentCollections, Assignments, Timers }) => {
      if (!(await AssignmentCollections.getEntity(assignmentCollectionID))) return;
      // The timers first: they are found through line items that aren't cancelled yet.
      await Timers.deleteTimersLocallyByAssignmentCollectionID(assignmentCollectionID);
      await Assignments.deleteAssignmentsLocallyByAssignmentCollectionID(assignmentCollectionID);
      await AssignmentCollections.changeEntity(assignmentCollectionID, { cancelled: true });
    });
  }
}
