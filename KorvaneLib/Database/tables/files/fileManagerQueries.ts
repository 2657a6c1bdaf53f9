import { Database } from '@/KorvaneLib/Database/Database';
import type { AppMenuOptionRow } from '@/KorvaneLib/Database/tables/settings/AppMenuOptionsTable';
import { sql, type Sql } from '@/platform/database/sql';
import type { FileManagerColumnRow } from './FileManagerColumnsTable';
import type { FileTagInstanceRow } from './FileTagInstancesTable';

/** An entry of the file manager's menu, under the name of its tag. */
export interface FileMenuOption extends AppMenuOptionRow {
  name: string | null;
}

export interface TaggedFile extends FileTagInstanceRow {
  name: string | null;
  tags: { id: string | null; name: string | null }[];
}

/** An entry waits for the row of its icon. */
export const getFileMenuOptions = (): Promise<FileMenuOption[]> =>
  Database.getData2(
    'AppMenuOptions',
    sql`SELECT A.*, T.name FROM AppMenuOptions A
      JOIN FileTags T ON T.fileTagID = A.fileTagID AND T.deleted = 0
      JOIN File F ON F.fileID = A.iconFileID
      WHERE A.deleted = 0
      ORDER BY A."order", T.name COLLATE NOCASE`,
  );

/** The live files that carry a tag. */
export async function getDocumentFileList(fileTagID: string | null): Promise<TaggedFile[]> {
  const rows = await Database.getData2<Omit<TaggedFile, 'tags'> & { tags: string }>(
    'FileTagInstances',
    sql`SELECT I.*, F.name, json_group_array(json_object('id', O.fileTagID, 'name', T.name)) AS tags
      FROM FileTagInstances I
      JOIN File F ON F.fileID = I.fileID AND F.deleted = 0
      JOIN FileTagInstances O ON O.fileID = F.fileID AND O.deleted = 0
      JOIN FileTags T ON T.fileTagID = O.fileTagID AND T.deleted = 0
      WHERE I.fileTagID = ${fileTagID} AND I.deleted = 0
      GROUP BY I.fileTagInstanceID
      ORDER BY F.name COLLATE NOCASE`,
  );
  return rows.map((row) => ({ ...row, tags: JSON.parse(row.tags) }));
}

/** Link L of a group to a tag that stands on one of the files of this one. */
const isOffered = (fileTagID: string | null): Sql => sql`
  L.deleted = 0 AND L.fileTagID IN (
    SELECT O.fileTagID FROM FileTagInstances I
    JOIN File F ON F.fileID = I.fileID AND F.deleted = 0
    JOIN FileTagInstances O ON O.fileID = F.fileID AND O.deleted = 0
    WHERE I.fileTagID = ${fileTagID} AND I.deleted = 0)`;

/** The groups of tags by which the files of a tag can be narrowed. */
export const getFileManagerFilterColumns = (fileTagID: string | null): Promise<FileManagerColumnRow[]> =>
  Database.getData2(
    'FileManagerColumns',
    sql`SELECT * FROM FileManagerColumns
      WHERE deleted = 0 AND fileManagerColumnID IN (
        SELECT L.fileManagerColumnID FROM FileManagerColumnFileTags L
        JOIN FileTags T ON T.fileTagID = L.fileTagID AND T.deleted = 0
        WHERE ${isOffered(fileTagID)})
      ORDER BY header COLLATE NOCASE`,
  );

/** The tags of one such group that some of those files carry, for a picker. */
export const getFileManagerFilterOptionList = (fileTagID: string | null, columnID: string | null): Sql => sql`
  SELECT L.*, T.name FROM FileManagerColumnFileTags L
  JOIN FileTags T ON T.fileTagID = L.fileTagID AND T.deleted = 0
  WHERE L.fileManagerColumnID = ${columnID} AND ${isOffered(fileTagID)}
  ORDER BY T.name COLLATE NOCASE`;
