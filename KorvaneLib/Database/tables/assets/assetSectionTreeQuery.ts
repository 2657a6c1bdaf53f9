import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { getSearchStringQuery, JSONQUERY } from '@/KorvaneLib/Database/fragments';
import { sql, type Sql } from '@/platform/database/sql';

/** An asset with its sections, as the tree of the work-order filters shows them. */
export interface AssetSectionNode {
  id: string;
  name: string;
  hasChildren: number;
  /** JSON objects {id, name, assetID}, joined by commas without brackets. Means nothing without children. */
  children: string;
}

export function getAssetAssetSectionQuery(searchText?: string | null): Sql {
  const section = JSONQUERY([
    { key: 'id', column: 'S.assetSectionID', default: '' },
    { key: 'name', column: 'S.name', default: '' },
    { key: 'assetID', column: 'S.assetID', default: '' },
  ]);
  return sql`
    SELECT A.assetID AS id,
      COALESCE(NULLIF(A.unitID, '') || ' - ' || NULLIF(A.description, ''),
        NULLIF(A.unitID, ''), A.description, '') AS name,
      MAX(S.assetSectionID IS NOT NULL) AS hasChildren, GROUP_CONCAT(DISTINCT ${section}) AS children
    FROM (
      SELECT assetID, unitID, description FROM Asset A
      ${getSearchStringQuery(searchText, 'A', ['unitID', 'description'], 'WHERE')}
      ORDER BY unitID, description LIMIT ${LIST_MAX_LIMIT}
    ) A
    LEFT JOIN AssetSections S ON S.assetID = A.assetID
    GROUP BY A.assetID
    ORDER BY A.unitID, A.description`;
}
