import { ImageType } from '@/app/constants/seededIDs';
import { Database } from '@/KorvaneLib/Database/Database';
import { sql, type Sql } from '@/platform/database/sql';
import type { FileCategoryRow } from './FileCategoriesTable';
import type { FileRow } from './FileTable';

// One level of the company's documents; without a folder, the top. Rows that are flagged deleted are listed too.

const getFileCatagoriesByCategoryID = (folderID: string | null): Sql =>
  sql`SELECT * FROM FileCategories WHERE categoryID IS ${folderID} ORDER BY name COLLATE NOCASE`;

const getFilesByCategoryID = (folderID: string | null): Sql => sql`
  SELECT * FROM File WHERE imageTypeID = ${ImageType.document.id} AND fileCategoryID IS ${folderID}
  ORDER BY name COLLATE NOCASE`;

/** The folders, then the documents. */
export async function getDocumentsList(folderID?: string | null): Promise<(FileCategoryRow | FileRow)[]> {
  return [
    ...(await Database.getData2<FileCategoryRow>(
      'FileCategories',
      getFileCatagoriesByCategoryID(folderID || null),
    )),
    ...(await Database.getData2<FileRow>('File', getFilesByCategoryID(folderID || null))),
  ];
}
