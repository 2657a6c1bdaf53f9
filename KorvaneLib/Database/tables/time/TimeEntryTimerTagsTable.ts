import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

export const timeEntryTimerTagColumns = [
  new ColumnDefinition('timeEntryTimerTagID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('timerTagID', ColumnType.UNIQUEIDENTIFIER, false),
  /** The timer. */
  new ColumnDefinition('timeEntryID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type TimeEntryTimerTagRow = PatchableRowOf<typeof timeEntryTimerTagColumns>;

export class TimeEntryTimerTagsTable extends PatchableTable<TimeEntryTimerTagRow> {
  override readonly indexes = [['timeEntryID']];

  constructor() {
    super(
      'TimeEntryTimerTags',
      types.TimeEntryTimerTags,
      timeEntryTimerTagColumns,
      'timeEntryTimerTags',
      'create-timeentrytimertag',
      'update-timeentrytimertag',
    );
  }
}
