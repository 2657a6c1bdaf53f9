import { ColumnDefinition, ColumnType, type RowOf } from '../../columns';
import { Table } from '../../Table';
import { types } from '../../types';

export const postRecordColumns = [
  new ColumnDefinition('postID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('entityID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('entityType', ColumnType.TEXT, false),
  new ColumnDefinition('dependantID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('modDate', ColumnType.TIMESTAMP_MILLISECONDS, false),
  new ColumnDefinition('postBody', ColumnType.TEXT, true),
  /** Given by the database. */
  new ColumnDefinition('autoIncrementingRownumber', ColumnType.INTEGER, true),
] as const;

export type PostRow = RowOf<typeof postRecordColumns>;

export class POSTTable extends Table<PostRow> {
  constructor() {
    super('POST', types.POST, postRecordColumns, null, null, null);
  }
}
