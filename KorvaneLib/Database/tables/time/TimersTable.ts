import { sql } from '../../../../platform/database/sql';
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

export const timerColumns = [
  new ColumnDefinition('timerID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('id', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('start', ColumnType.DATETIME, true),
  new ColumnDefinition('end', ColumnType.DATETIME, true),
  new ColumnDefinition('employeeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('notes', ColumnType.TEXT, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('status', ColumnType.INTEGER, true, 0),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('startTimeZone', ColumnType.TEXT, true),
  new ColumnDefinition('endTimeZone', ColumnType.TEXT, true),
  new ColumnDefinition('startTimeZoneIANA', ColumnType.TEXT, true),
  new ColumnDefinition('endTimeZoneIANA', ColumnType.TEXT, true),
  new ColumnDefinition('plannedStart', ColumnType.DATETIME, true),
  new ColumnDefinition('plannedEnd', ColumnType.DATETIME, true),
  new ColumnDefinition('locationIDIn', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('locationIDOut', ColumnType.UNIQUEIDENTIFIER, true),
] as const;

export type TimerRow = PatchableRowOf<typeof timerColumns>;

export class TimersTable extends PatchableTable<TimerRow> {
  override readonly indexes = [['employeeID']];

  constructor() {
    super('Timers', types.Timers, timerColumns, 'timers', 'create-timer', 'update-timer');
  }
  /** Goes with a collection that is being cancelled: the server does the same when it hears of that. */
  async deleteTimersLocallyByAssignmentCollectionID(assignmentCollectionID: string): Promise<void> {
    await this.db.updateEntities(
      this.tableName,
      sql`UPDATE Timers SET deleted = 1
        WHERE deleted = 0 AND timerID IN (
          SELECT TA.timerID FROM Assignments A
          JOIN TimerAssociations TA ON TA.entityID = A.assignmentID AND TA.deleted = 0
          WHERE A.assignmentCollectionID = ${assignmentCollectionID} AND A.cancelled = 0
        )`,
    );
    this.written();
  }
}
