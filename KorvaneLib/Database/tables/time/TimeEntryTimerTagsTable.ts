/*
 * Links tags to timers and saves what an editor changed in them. A link has no state of its own:
 * it borrows the status of its timer, which decides whether it may still be taken off. Saving
 * works out the difference first, checks that the timer is open and then writes, all in one
 * transaction. The id of a link is derived from timer and tag, so one pair has one row that is
 * deleted and restored.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import { listEditFor } from '@/KorvaneLib/Database/lists';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import type { State } from '@/KorvaneLib/Database/states';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';
import { derivedUUID } from '@/platform/derivedUUID';
import type { AttachedTag } from './editedTimer';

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
  protected override readonly partOf = { timeEntryID: 'Timers' } as const;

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

  /** A tag is taken off with the other corrections of its entry, or not at all. */
  override statesOf(): readonly State[] {
    // The status column isn't among this table's columns; withStates adds it from the timer.
    return [{ column: 'status', closes: ['deleted'], yields: true }];
  }

  protected override async withStates(
    tag: Entity<TimeEntryTimerTagRow>,
  ): Promise<Entity<TimeEntryTimerTagRow>> {
    // The status is put on a copy, so the row passed in stays as it was. It is undefined if the
    // timer isn't found.
    const timer = await this.tables.Timers.getEntity(tag.timeEntryID);
    return Object.assign({ ...tag }, { status: timer?.status });
  }

  override async describe({ timeEntryID, timerTagID }: TimeEntryTimerTagRow): Promise<string> {
    const { Timers, TimerTags } = this.tables;
    const [timer, tag] = [await Timers.getEntity(timeEntryID), await TimerTags.getEntity(timerTagID)];
    // The timer's description and the tag's name go on separate lines. Whichever is missing is
    // dropped, so a lone tag leaves no blank line.
    return [timer && (await Timers.describe(timer)), tag?.name].filter(Boolean).join('\n');
  }

  getTimeEntryTimerTagsByTimerID(timerID: string): Promise<TimeEntryTimerTagRow[]> {
    return this.db.getData2(
      this.tableName,
      sql`SELECT * FROM TimeEntryTimerTags WHERE timeEntryID = ${timerID} AND deleted = 0`,
    );
  }

  /** Attaches and takes off what a person did in an editor that had read the tags `before`. */
  saveTimeEntryTimerTagChanges(
    timerID: string,
    before: readonly AttachedTag[] | null | undefined,
    after: readonly AttachedTag[] | null | undefined,
  ): Promise<void> {
    // Reading, checking and writing share one transaction, through the tables it hands over. If a
    // write fails halfway, the tags don't end up partly changed.
    return this.inTransaction(async ({ TimeEntryTimerTags, Timers }) => {
      // The links are read now and not taken from the editor, as they may have changed since it
      // opened.
      const links = await TimeEntryTimerTags.getTimeEntryTimerTagsByTimerID(timerID);
      // Tags are matched by timerTagID and not by the id of the link, so the edit is worked out in
      // terms of tags.
      const { added, removed } = listEditFor(before, after, links, ({ timerTagID }) => timerTagID);
      // Comes before the first write. Saving without any change passes even on a closed timer.
      if (added.length + removed.length > 0) await Timers.refuseIfClosed(timerID);
      for (const { timeEntryTimerTagID } of removed) {
        await TimeEntryTimerTags.deleteEntity(timeEntryTimerTagID!);
      }
      for (const { timerTagID } of added) {
        // Two phones that attach the same tag make the same row.
        const timeEntryTimerTagID = derivedUUID(timerID, timerTagID!);
        // The row may be there already, for example when a tag was taken off and is now put back:
        // the same timer and tag give the same id. It is then restored, since a second row with
        // that id can't be added.
        if (await TimeEntryTimerTags.getEntity(timeEntryTimerTagID))
          await TimeEntryTimerTags.changeEntity(timeEntryTimerTagID, { deleted: 0 });
        else {
          const record = await TimeEntryTimerTags.getNewRecord();
          // The derived id comes after the spread so that it replaces any id the new record
          // brings.
          const row = { ...record, timeEntryTimerTagID, timeEntryID: timerID, timerTagID };
          await TimeEntryTimerTags.saveEntity(row);
        }
      }
    });
  }
}
