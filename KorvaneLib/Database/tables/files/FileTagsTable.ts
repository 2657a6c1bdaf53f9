/*
 * Declares the tags that files can carry.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

/**
 * Deleting a tag needs no change to its links: the file manager's queries join only tags with
 * deleted = 0, so it disappears from the menu, the filters and the tags listed with a file.
 */
export const fileTagColumns = [
  new ColumnDefinition('fileTagID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('createdByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type FileTagRow = RowOf<typeof fileTagColumns>;

export class FileTagsTable extends Table<FileTagRow> {
  constructor() {
    super('FileTags', types.FileTags, fileTagColumns, 'fileTags', null, null);
  }
}
