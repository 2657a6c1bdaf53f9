/*
 * Builds the query for a list of assets with counts of their certifications. The filter is used in
 * two places: inside the summary that is joined by asset ID, and in the outer conditions, which
 * also narrow by the asset's own columns and the search text. Assets without a summary row stay in
 * the join and show zero counts.
 */
import { type ListPage, oneContains } from '@/KorvaneLib/Database/containsText';
import { getFilterQuery, type SelectedItems } from '@/KorvaneLib/Database/fragments';
import {
  filterCertificationStatus,
  getCertificationSummaryBaseQuery,
  type CertificationFilter,
} from '@/KorvaneLib/Database/tables/certifications/certificationQueries';
import { sql, type Sql } from '@/platform/database/sql';
import type { AssetRow } from './AssetTable';

/**
 * The picks added here are matched against columns of Asset; the inherited part concerns the
 * certifications.
 */
export interface AssetCertificationFilter extends CertificationFilter {
  types?: SelectedItems;
  classes?: SelectedItems;
  assetGroups?: SelectedItems;
  regions?: SelectedItems;
  locations?: SelectedItems;
  clients?: SelectedItems;
}

/** An asset as the list of holders shows it, with the number of its certifications. */
export interface AssetCertificationSummary extends Pick<AssetRow, 'assetID' | 'unitID' | 'description'> {
  totalCount: number;
  expiredCount: number;
  expiringSoonCount: number;
}

export function getAssetCertificationSummariesQuery(
  filter: AssetCertificationFilter = {},
  { searchText, limit = -1 }: ListPage = {},
): Sql {
  // A limit of -1 means no limit in SQLite, so leaving out the page returns every match. The
  // filter fragments follow one another without a connecting word, so each must bring its own AND
  // or be empty.
  return sql`
    SELECT A.assetID, A.unitID, A.description, IFNULL(S.totalCount, 0) AS totalCount,
      IFNULL(S.expiredCount, 0) AS expiredCount, IFNULL(S.expiringSoonCount, 0) AS expiringSoonCount
    FROM Asset A
    LEFT JOIN (${getCertificationSummaryBaseQuery(filter)}) S ON S.entityID = A.assetID
    WHERE A.deleted = 0 AND ${oneContains(['A.unitID', 'A.description'], searchText)} ${filterCertificationStatus(filter)}
      ${getFilterQuery(filter.types, 'A.assetTypeID')}
      ${getFilterQuery(filter.classes, 'A.assetClassID')}
      ${getFilterQuery(filter.assetGroups, 'A.assetGroupIDs', false)}
      ${getFilterQuery(filter.regions, 'A.regionID')}
      ${getFilterQuery(filter.locations, 'A.locationID')}
      ${getFilterQuery(filter.clients, 'A.clientID')}
    ORDER BY A.unitID COLLATE NOCASE, A.description COLLATE NOCASE
    LIMIT ${limit}`;
}
