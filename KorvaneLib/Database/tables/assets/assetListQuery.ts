import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import {
  getFilterQueryBase,
  getSearchStringQuery,
  inList,
  type SelectedItems,
} from '@/KorvaneLib/Database/fragments';
import { tablesOf } from '@/KorvaneLib/Database/tablesOf';
import { empty, join, raw, sql, type Sql } from '@/platform/database/sql';
import type { AssetRow } from './AssetTable';

/** Which assets a list shows. Options that are left out narrow nothing. */
export interface AssetListOptions {
  assetID?: string | null;
  assetIDs?: readonly string[];
  /** None of these. */
  exceptIDs?: readonly (string | null)[];
  /** Whether they have a location. */
  isPlaced?: boolean;
  /** What was picked in each filter; the filter is named by the table that it picks from. */
  filterProperties?: readonly { entityTableName: string; value?: SelectedItems }[];
}

/** An asset with the names of what it points to. */
export interface AssetView extends AssetRow {
  assetMakeName: string | null;
  assetModelName: string | null;
  assetTypeName: string | null;
  assetClassName: string | null;
  locationName: string | null;
  latitude: number | null;
  longitude: number | null;
  clientName: string | null;
  regionName: string | null;
  /** Of the profile image. */
  fileExtension: string | null;
  /** The colour of its health. */
  hexCode: string | null;
}

/** Joins `AssetHealthEventColor` EC to asset A by the band that holds its score. No score counts as -1. */
export const inHealthBand = raw('IFNULL(A.healthScore, -1) BETWEEN EC.minValue AND EC.maxValue');

const filteredColumns: Record<string, string> = {
  AssetType: 'A.assetTypeID',
  AssetClasses: 'A.assetClassID',
  Region: 'A.regionID',
  Location: 'A.locationID',
  Client: 'A.clientID',
  AssetGroups: 'A.assetGroupIDs',
  AssetStatus: 'A.assetStatusID',
  AssetMake: 'A.assetMakeID',
  AssetModel: 'A.assetModelID',
};

function conditions(options: AssetListOptions): Sql {
  const { assetID, assetIDs, exceptIDs, isPlaced, filterProperties = [] } = options;
  const picked = new Map<string, SelectedItems>();
  for (const { entityTableName, value } of filterProperties) {
    const column = filteredColumns[entityTableName];
    if (column && value && value.length > 0) picked.set(column, value);
  }
  return join(
    [
      sql`A.deleted = 0`,
      ...(assetID === undefined ? [] : [sql`A.assetID = ${assetID} COLLATE NOCASE`]),
      ...(assetIDs ? [sql`A.assetID IN (${inList(assetIDs)})`] : []),
      ...(exceptIDs ? [sql`A.assetID NOT IN (${inList(exceptIDs)})`] : []),
      ...(isPlaced === undefined ? [] : [sql`(IFNULL(A.locationID, '') <> '') = ${Number(isPlaced)}`]),
      ...[...picked].map(([column, items]) =>
        // An asset's groups are a list, kept as text.
        getFilterQueryBase(items, column, column !== 'A.assetGroupIDs'),
      ),
    ],
    ' AND ',
  );
}

function listView(condition: Sql): Sql {
  return sql`
    SELECT A.*, AMA.name AS assetMakeName, AMO.name AS assetModelName, AT.name AS assetTypeName,
      AC.name AS assetClassName, L.name AS locationName, CAST(L.latitude AS REAL) AS latitude,
      CAST(L.longitude AS REAL) AS longitude, CL.name AS clientName, R.name AS regionName, F.fileExtension,
      EC.hexCode
    FROM Asset A
    LEFT JOIN AssetClasses AC ON AC.assetClassID = A.assetClassID
    LEFT JOIN AssetType AT ON AT.assetTypeID = A.assetTypeID
    LEFT JOIN Location L ON L.locationID = A.locationID
    LEFT JOIN AssetMake AMA ON AMA.assetMakeID = A.assetMakeID
    LEFT JOIN AssetModel AMO ON AMO.assetModelID = A.assetModelID
    LEFT JOIN Region R ON R.regionID = A.regionID
    LEFT JOIN Client CL ON CL.clientID = A.clientID
    LEFT JOIN File F ON F.fileID = A.assetImageID
    LEFT JOIN AssetHealthEventColor EC ON ${inHealthBand}
    WHERE ${condition}`;
}

/** Every asset that fits the options, with names, in no order. */
function getAssetList(options: AssetListOptions = {}): Sql {
  return listView(conditions(options));
}

/** The first assets that fit the options and the search text: picked ones, then by unit number. */
export function getAssetListAdvanced(
  options: AssetListOptions = {},
  searchText?: string | null,
  selectedIDs?: readonly unknown[] | null,
): Sql {
  const pickedFirst =
    selectedIDs && selectedIDs.length > 0
      ? sql`CASE WHEN assetID IN (${inList(selectedIDs)}) THEN 0 ELSE 1 END, `
      : empty;
  const firstRows = sql`
    ORDER BY ${pickedFirst}unitID COLLATE NOCASE, description COLLATE NOCASE LIMIT ${LIST_MAX_LIMIT}`;
  const search = getSearchStringQuery(
    searchText,
    'A',
    [
      'unitID',
      'description',
      'assetClassName',
      'assetTypeName',
      'locationName',
      'assetMakeName',
      'assetModelName',
    ],
    'WHERE',
  );
  // Without a search the assets alone tell which come first. Joining names to those only is three times as fast.
  const list =
    search === empty
      ? listView(sql`A.assetID IN (SELECT A.assetID FROM Asset A WHERE ${conditions(options)} ${firstRows})`)
      : getAssetList(options);
  return sql`SELECT A.* FROM (${list}) A ${search} ${firstRows}`;
}

/** One that something names, also if it has been deleted since. */
export const getKnownAssetQuery = (assetID: string): Sql => listView(sql`A.assetID = ${assetID}`);

/** What an asset of a list is made of. */
export const ASSET_VIEW_TABLES = tablesOf(getAssetList());
