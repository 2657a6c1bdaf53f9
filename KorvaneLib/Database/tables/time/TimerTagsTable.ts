/*
 * Declares the tag table and reads a timer's tags through the link table TimeEntryTimerTags,
 * sorted for display.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { translator } from '@/app/strings/translator';
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';

export const timerTagColumns = [
  new ColumnDefinition('timerTagID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

/**
 * Derived from the column list, so a column added or changed there changes this type too.
 */
export type TimerTagRow = PatchableRowOf<typeof timerTagColumns>;

export class TimerTagsTable extends PatchableTable<TimerTagRow> {
  constructor() {
    // The two nulls stand where TimerAssociationsTable passes its create and update names.
    super('TimerTags', types.TimerTags, timerTagColumns, 'timerTags', null, null, EntityTypeID.TIMER_TAGS);
  }

  override getEntityName(): string {
    return translator('global.entities.tags');
  }

  /** Deleted tags are among them: they still show where they are attached. */
  getTimerTagsByTimer(timerID: string): Promise<TimerTagRow[]> {
    // The inner `deleted` belongs to the link, so a detached tag drops out while a deleted tag
    // still attached stays. `IN` returns a tag once even if it is linked twice. Names differing
    // only in ASCII case tie, and the description then decides.
    return this.db.getData2(
      this.tableName,
      sql`SELECT * FROM TimerTags
        WHERE timerTagID IN (
          SELECT timerTagID FROM TimeEntryTimerTags WHERE timeEntryID = ${timerID} AND deleted = 0
        )
        ORDER BY name COLLATE NOCASE, description COLLATE NOCASE`,
    );
  }
}
