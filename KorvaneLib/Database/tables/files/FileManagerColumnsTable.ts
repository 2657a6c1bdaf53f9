/*
 * Declares the groups under which the file manager offers tags for narrowing a list of files.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

/**
 * A group holds no tags itself; they are attached through FileManagerColumnFileTags. A live group
 * without any link on offer is left out of the filter, and the rest are sorted by header, ignoring
 * case.
 */
export const fileManagerColumnColumns = [
  new ColumnDefinition('fileManagerColumnID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('header', ColumnType.TEXT, true),
  new ColumnDefinition('createdByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type FileManagerColumnRow = RowOf<typeof fileManagerColumnColumns>;

export class FileManagerColumnsTable extends Table<FileManagerColumnRow> {
  constructor() {
    super(
      'FileManagerColumns',
      types.FileManagerColumns,
      fileManagerColumnColumns,
      'fileManagerColumns',
      null,
      null,
    );
  }
}
