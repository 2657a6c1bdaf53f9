/*
 * Declares the links that put tags on files, one row for each pairing.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

export const fileTagInstanceColumns = [
  new ColumnDefinition('fileTagInstanceID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('fileID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('fileTagID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('createdByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type FileTagInstanceRow = RowOf<typeof fileTagInstanceColumns>;

export class FileTagInstancesTable extends Table<FileTagInstanceRow> {
  /**
   * The queries cross this table in both directions: from a tag to its files through fileTagID,
   * then from each of those files to its other tags through fileID. Each index serves one of these
   * steps.
   */
  override readonly indexes = [['fileID'], ['fileTagID']];

  constructor() {
    super('FileTagInstances', types.FileTagInstances, fileTagInstanceColumns, 'fileTagInstances', null, null);
  }
}
