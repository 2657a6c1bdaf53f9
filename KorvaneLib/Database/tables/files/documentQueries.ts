import { ImageType } from '@/app/constants/seededIDs';
import { Database } from '@/KorvaneLib/Database/Database';
import { sql, type Sql } from '@/platform/database/sql';
import type { FileCategoryRow } from './FileCategoriesTable';
import type { FileRow } from './FileTable';

// One level of the company's documents; without a folder, the top.

const isDocument = sql`imageTypeID = ${ImageType.document.id} AND deleted = 0`;

/** A document lies in folder F or below it: then nothing else leads there, though the office has deleted F. */
const leadsToDocument = sql`F.fileCategoryID IN (
  WITH RECURSIVE holder(id) AS (
    SELECT fileCategoryID FROM File WHERE ${isDocument}
    UNION SELECT P.categoryID FROM FileCategories P JOIN holder ON P.fileCategoryID = holder.id)
  SELECT id FROM holder WHERE id IS NOT NULL)`;

const getFileCatagoriesByCategoryID = (folderID: string | null): Sql => sql`
  SELECT * FROM FileCategories F WHERE F.categoryID IS ${folderID} AND (F.deleted = 0 OR ${leadsToDocument})
  ORDER BY F.name COLLATE NOCASE`;

const getFilesByCategoryID = (folderID: string | null): Sql => sql`
  SELECT * FROM File WHERE ${isDocument} AND fileCategoryID IS ${folderID} ORDER BY name COLLATE NOCASE`;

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
