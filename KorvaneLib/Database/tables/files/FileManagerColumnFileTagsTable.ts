/*
 * Declares the links between the file manager's filter groups and the tags offered in them.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

/**
 * Each row pairs one fileManagerColumnID with one fileTagID. The filter queries skip rows marked
 * deleted, and they offer a link only while its tag is live and stands on a live file that carries
 * the tag being viewed.
 */
export const fileManagerColumnFileTagColumns = [
  new ColumnDefinition('fileManagerColumnFileTagID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('fileManagerColumnID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('fileTagID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('createdByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type FileManagerColumnFileTagRow = RowOf<typeof fileManagerColumnFileTagColumns>;

export class FileManagerColumnFileTagsTable extends Table<FileManagerColumnFileTagRow> {
  constructor() {
    super(
      'FileManagerColumnFileTags',
      types.FileManagerColumnFileTags,
      fileManagerColumnFileTagColumns,
      'fileManagerColumnFileTags',
      null,
      null,
    );
  }
}
