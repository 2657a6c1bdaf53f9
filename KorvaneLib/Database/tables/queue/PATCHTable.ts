import { ColumnDefinition, ColumnType, type RowOf } from '../../columns';
import { Table } from '../../Table';
import { types } from '../../types';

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

export type PatchRow = RowOf<typeof patchRecordColumns>;

export class PATCHTable extends Table<PatchRow> {
  override readonly indexes = [['entityID']];

  constructor() {
    super('PATCH', types.PATCH, patchRecordColumns, null, null, null);
  }
}
