import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';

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

  getTimeEntryTimerTagsByTimerID(timerID: string): Promise<TimeEntryTimerTagRow[]> {
    return this.db.getData2(
      this.tableName,
      sql`SELECT * FROM TimeEntryTimerTags WHERE timeEntryID = ${timerID} AND deleted = 0`,
    );
  }

  /** Makes the tags attached to a timer those of the list; none when there is no list. */
  saveTimeEntryTimerTagChanges(
    timerID: string,
    tags?: readonly { timerTagID: string | null }[] | null,
  ): Promise<void> {
    return this.inTransaction(async ({ TimeEntryTimerTags }) => {
      const links = await TimeEntryTimerTags.getTimeEntryTimerTagsByTimerID(timerID);
      const attached = new Set(links.map((link) => link.timerTagID));
      const wanted = new Set((tags ?? []).map((tag) => tag.timerTagID));
      for (const { timeEntryTimerTagID, timerTagID } of links) {
        if (!wanted.has(timerTagID)) {
          await TimeEntryTimerTags.changeEntity(timeEntryTimerTagID!, { deleted: 1 });
        }
      }
      const added = [...wanted]
        .filter((timerTagID) => !attached.has(timerTagID))
        .map(async (timerTagID) => ({
          ...(await TimeEntryTimerTags.getNewRecord()),
          timeEntryID: timerID,
          timerTagID,
        }));
      await TimeEntryTimerTags.saveNewEntities(await Promise.all(added));
    });
  }
}
