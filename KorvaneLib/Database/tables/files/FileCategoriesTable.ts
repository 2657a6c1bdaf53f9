/*
 * Declares the table of folders, which form a tree because a row can name another row as its
 * parent.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

/**
 * A null categoryID puts a folder at the top level. The document queries climb these links from
 * each live document, so a deleted folder is still listed while such a document lies in or below
 * it.
 */
export const fileCategoryColumns = [
  new ColumnDefinition('fileCategoryID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  /** The parent folder. */
  new ColumnDefinition('categoryID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('fileCategories', ColumnType.ARRAY, true),
  new ColumnDefinition('files', ColumnType.ARRAY, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type FileCategoryRow = RowOf<typeof fileCategoryColumns>;

export class FileCategoriesTable extends Table<FileCategoryRow> {
  constructor() {
    super('FileCategories', types.FileCategories, fileCategoryColumns, 'fileCategories', null, null);
  }
}
