import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { type AnyRow, isTrue, jsonStringify } from '@/KorvaneLib/Database/conversions';
import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';
import { ChangeRecordTable } from './ChangeRecordTable';

export const patchRecordColumns = [
  new ColumnDefinition('patchID', ColumnType.TIMESTAMP_MILLISECONDS, false),
  new ColumnDefinition('entityType', ColumnType.TEXT, false),
  new ColumnDefinition('entityIDName', ColumnType.TEXT, false),
  new ColumnDefinition('entityID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('lastAttempt', ColumnType.DATETIME, true),
  new ColumnDefinition('retryCount', ColumnType.INTEGER, true, 0),
  new ColumnDefinition('fileIDs', ColumnType.TEXT, true),
  new ColumnDefinition('isFileDelete', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('changes', ColumnType.TEXT, true),
  /** Given by the database. */
  new ColumnDefinition('autoIncrementingRownumber', ColumnType.INTEGER, true),
] as const;

export type PatchRow = Omit<RowOf<typeof patchRecordColumns>, 'lastAttempt' | 'fileIDs'> & {
  /** Milliseconds. */
  lastAttempt: string | number | null;
  fileIDs: string | string[] | null;
};

/** Changes of stored entities that wait for their upload, one for each save. */
export class PATCHTable extends ChangeRecordTable<PatchRow> {
  override readonly indexes = [['entityID']];

  constructor() {
    super('PATCH', types.PATCH, patchRecordColumns, null, null, null);
  }

  /** The save that has changed a row has split another one off it: whoever lets go of the change lets go of both. */
  async notePart(entityID: string, part: string): Promise<void> {
    await this.db.updateEntities(
      this.tableName,
      sql`UPDATE PATCH SET changes = json_insert(changes, '$.parts[#]', ${part})
        WHERE patchID = (SELECT max(patchID) FROM PATCH WHERE entityID = ${entityID})`,
    );
  }

  protected toRecord(row: Entity<PatchRow>): AnyRow {
    const { fileIDs, isFileDelete } = row as AnyRow;
    return { ...row, fileIDs: jsonStringify(fileIDs) || null, isFileDelete: isTrue(isFileDelete) };
  }
}
