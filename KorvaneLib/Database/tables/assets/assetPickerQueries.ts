import { inList } from '@/KorvaneLib/Database/fragments';
import { sql, type Sql } from '@/platform/database/sql';

// There may be tens of thousands of assets. Only the columns that the pickers show and their screens keep are read.

/** The assets that a line item of this type may be about: all of them, unless the type names a type of asset. */
export function getFilteredAssetsForAssigCollectionQuery(assignmentTypeID: string | null): Sql {
  return sql`
    SELECT A.assetID, A.unitID, A.description, A.assetTypeID, A.assetClassID FROM Asset A
    LEFT JOIN AssignmentTypes AT ON AT.assignmentTypeID = ${assignmentTypeID}
    WHERE A.deleted = 0 AND (AT.assetTypeID IS NULL OR A.assetTypeID = AT.assetTypeID)
    ORDER BY A.unitID COLLATE NOCASE, A.description COLLATE NOCASE`;
}

/** The assets that a PM program doesn't hold yet. */
export function getProgramAssetSelectionListQuery(
  programAssets: readonly { assetID?: string | null }[],
): Sql {
  return sql`
    SELECT A.assetID, A.unitID, A.description, A.assetImageID FROM Asset A
    WHERE A.deleted = 0 AND A.assetID NOT IN (${inList(programAssets.map(({ assetID }) => assetID ?? ''))})
    ORDER BY A.unitID COLLATE NOCASE, A.description COLLATE NOCASE`;
}
