/*
 * Stores the records of files and answers which of them exist, are live or have reached the
 * server. New records start as JPEG or PNG, and a missing extension is filled in when a row is
 * augmented. For a signature the picture is written through the native bridge first, and the url
 * that comes back goes into the record. Ids are compared without regard to case throughout the
 * queries here, so code that matches ids in memory has to do the same.
 */
import { extensionFor } from '@/app/constants/fileTypes';
import { ImageType } from '@/app/constants/seededIDs';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { type AnyRow, idsOf } from '@/KorvaneLib/Database/conversions';
import type { Entity, WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { inList } from '@/KorvaneLib/Database/fragments';
import { isNonEmptyArray } from '@/KorvaneLib/Database/lists';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';

export const fileColumns = [
  new ColumnDefinition('fileID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('displayName', ColumnType.TEXT, true),
  new ColumnDefinition('contentType', ColumnType.TEXT, true),
  new ColumnDefinition('imageTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('url', ColumnType.TEXT, false),
  new ColumnDefinition('fileCategoryID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('fileExtension', ColumnType.TEXT, true),
  new ColumnDefinition('serviceTicketID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('formItemID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('taskID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('urlForPdf', ColumnType.TEXT, true),
  new ColumnDefinition('urlExpirationDateTime', ColumnType.DATETIME, true),
  new ColumnDefinition('guid', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('public', ColumnType.BOOLEAN, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('assetID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('componentID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('companyID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('userID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('employeeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('isFileDelete', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('messageID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('productID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('formItemIDForTask', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assignmentID', ColumnType.UNIQUEIDENTIFIER, true),
] as const;

export type FileRow = RowOf<typeof fileColumns>;

const ContentTypes = { PNG: 'image/png', JPEG: 'image/jpeg' } as const;
export const FileExtensions = { PNG: 'png', JPEG: 'jpeg' } as const;

export class FileTable extends Table<FileRow> {
  /** The documents of a folder. */
  override readonly indexes = [['imageTypeID', 'fileCategoryID']];

  constructor() {
    super('File', types.File, fileColumns, 'files', null, null);
  }

  // --- Writing. What a file holds is sent by itself; its record only names it.

  override includePostBody(): boolean {
    return false;
  }

  override async getNewRecord(): Promise<WholeRow<FileRow>> {
    const record = await super.getNewRecord();
    // The spread comes first so that these two values win over whatever the base record holds.
    return { ...record, fileExtension: FileExtensions.JPEG, contentType: ContentTypes.JPEG };
  }

  async getNewRecordAsPNG(): Promise<WholeRow<FileRow>> {
    const record = await super.getNewRecord();
    return { ...record, fileExtension: FileExtensions.PNG, contentType: ContentTypes.PNG };
  }

  override augmenterFunction(row: Entity<FileRow>, batchTime: number): AnyRow {
    const augmented = super.augmenterFunction(row, batchTime);
    // An extension that is already there is kept. The test is for any falsy value, so an empty
    // text is replaced as well as null, and extensionFor sees the row as the base class has
    // augmented it.
    return { ...augmented, fileExtension: augmented.fileExtension || extensionFor(augmented) };
  }

  /** Saves the files that were made just now and passes over those that are stored already. */
  saveNewFiles(files: readonly Entity<FileRow>[]): Promise<void> {
    // The look-up and the save both use the File table handed to this callback, so that they
    // belong to the same transaction.
    return this.inTransaction(async ({ File }) => {
      const ids = files.map((file) => file.fileID);
      const stored = await File.db.getData2<{ fileID: string }>(
        this.tableName,
        sql`SELECT fileID FROM File WHERE fileID COLLATE NOCASE IN (${inList(ids)})`,
      );
      // Lower-casing matches the NOCASE comparison of the query. Otherwise a stored 'AB1' would be
      // found for a given 'ab1' but not recognised here, and the file would be saved a second
      // time.
      const known = new Set(stored.map(({ fileID }) => fileID.toLowerCase()));
      // Each file must bring its fileID; a missing one throws here.
      const fresh = files.filter((file) => !known.has(file.fileID!.toLowerCase()));
      // One blank record serves all the files. The file's own fields are laid over it, its fileID
      // included, so the blank supplies only what a file leaves out, such as the JPEG defaults.
      const blank = await File.getNewRecord();
      await File.saveNewEntities(fresh.map((file) => ({ ...blank, ...file })));
    });
  }

  /** Writes the picture of a signature, given as Base64 text of a PNG image, and gives its unsaved record. */
  async getNewSignatureFile(image: string): Promise<WholeRow<FileRow>> {
    // The record comes first because its new fileID is handed to the native side along with the
    // picture.
    const record = await this.getNewRecordAsPNG();
    const url = await KorvaneNative.saveFile(record.fileID!, image, FileExtensions.PNG, false);
    return { ...record, imageTypeID: ImageType.signature.id, url };
  }

  /**
   * The picture is written before the row, so a failed write leaves no row pointing to a missing
   * picture. The result is the record as passed to the save, not one read back.
   */
  async saveSignatureFile(image: string): Promise<WholeRow<FileRow>> {
    const file = await this.getNewSignatureFile(image);
    await this.saveEntity(file);
    return file;
  }

  // --- Reading

  async getFilesForTask(taskID: string): Promise<FileRow[]> {
    return this.getFiles(idsOf((await this.tables.Tasks.getEntity(taskID))?.fileIDs));
  }

  /** The live files of a list of ids, in its order. */
  async getFiles(fileIDs: readonly string[] | null | undefined): Promise<FileRow[]> {
    // Nothing is asked of the database for a missing or empty list.
    if (!isNonEmptyArray(fileIDs)) return [];
    // The ids travel as one JSON array, whose index json_each gives as the key. Grouping removes
    // repeated ids and the smallest key keeps the first position: ['b', 'a', 'b'] gives b, then a.
    // Unknown and deleted ids drop out, so the result can be shorter than the list.
    return this.db.getData2(
      this.tableName,
      sql`SELECT F.* FROM json_each(${JSON.stringify(fileIDs)}) AS picked
        JOIN File F ON F.fileID = picked.value COLLATE NOCASE AND F.deleted = 0
        GROUP BY F.fileID
        ORDER BY MIN(picked.key)`,
    );
  }

  /** Which of these files the server has for certain: its own row has come back, and none is queued. */
  async findSent(fileIDs: readonly string[]): Promise<string[]> {
    // Both tables are named because the statement reads both. A url starting with http marks a row
    // that came from the server, and a queued entry in POST rules the file out even then.
    const sent = await this.db.getData2<{ fileID: string }>(
      'File, POST',
      sql`SELECT fileID FROM File
        WHERE fileID COLLATE NOCASE IN (${inList(fileIDs)}) AND url LIKE 'http%' AND NOT EXISTS (
          SELECT 1 FROM POST WHERE entityType = 'File' AND entityID = fileID COLLATE NOCASE)`,
    );
    // The ids come back as they are stored, which may differ in case from those passed in.
    return sent.map(({ fileID }) => fileID);
  }
}
