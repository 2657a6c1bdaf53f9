/*
 * Builds the SQL that shows the link between programs and assets from either side: which assets
 * follow a program, and which programs an asset could still follow. Both take a link as followed
 * while it is live and its `updateFromProgram` is 1, so an asset that was unlinked leaves the
 * first list, and the program returns to the second.
 */
import type { AssetRow } from '@/KorvaneLib/Database/tables/assets/AssetTable';
import { sql, type Sql } from '@/platform/database/sql';
import type { ProgramAssetRow } from './ProgramAssetsTable';

/** An asset that follows a program. Columns that the link and the asset share are the asset's. */
export type ProgramAssetView = ProgramAssetRow &
  AssetRow & {
    locationName: string | null;
    /** Of the asset's image. */
    fileExtension: string | null;
  };

export function getProgramAssetViewsQuery(programID: string): Sql {
  // `A.*` has to stay behind `PA.*` for the asset's columns to win. An asset without an image or a
  // location still comes, with nulls.
  return sql`
    SELECT PA.*, L.name AS locationName, A.*, F.fileExtension
    FROM ProgramAssets PA
    JOIN Asset A ON A.assetID = PA.assetID AND A.deleted = 0
    LEFT JOIN File F ON F.fileID = A.assetImageID
    LEFT JOIN Location L ON L.locationID = A.locationID
    WHERE PA.programID = ${programID} AND PA.deleted = 0 AND PA.updateFromProgram = 1
    ORDER BY A.description COLLATE NOCASE`;
}

/** A program with the number of its live parts. */
export interface ProgramView {
  programID: string;
  name: string | null;
  make: string | null;
  model: string | null;
  type: string | null;
  sectionCount: number;
  programComponentCount: number;
  programComponentTaskCount: number;
}

/** The live programs that the asset doesn't follow. */
export function getProgramViewsByAssetQuery(assetID: string): Sql {
  // A component counts even when its section is deleted. `programID IS NOT NULL` is needed, since
  // one null in the list would make `NOT IN` null for the other programs, and none would be
  // offered.
  return sql`
    SELECT P.programID, P.name, P.make, P.model, P.type,
      (SELECT COUNT(*) FROM ProgramSections PS
        WHERE PS.programID = P.programID AND PS.deleted = 0) AS sectionCount,
      (SELECT COUNT(*) FROM ProgramComponents PC
        WHERE PC.programID = P.programID AND PC.deleted = 0) AS programComponentCount,
      (SELECT COUNT(*) FROM ProgramComponents PC
        JOIN ProgramComponentTasks PCT ON PCT.programComponentID = PC.programComponentID AND PCT.deleted = 0
        WHERE PC.programID = P.programID AND PC.deleted = 0) AS programComponentTaskCount
    FROM Programs P
    WHERE P.deleted = 0 AND P.programID NOT IN (
      SELECT programID FROM ProgramAssets
      WHERE assetID = ${assetID} AND deleted = 0 AND updateFromProgram = 1 AND programID IS NOT NULL)
    ORDER BY P.name COLLATE NOCASE`;
}
