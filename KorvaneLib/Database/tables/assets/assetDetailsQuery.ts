/*
 * Builds the query that loads one asset for editing and turns its row into `AssetDetails`. The
 * `records` map drives the JSON columns of the SELECT, the type of the result and the parsing, so
 * the three stay in step. Its column texts use the aliases of the joins, so a new record needs a
 * matching join as well. A row has to pass through `readAssetDetails` before its records can be
 * used as objects.
 */
import { type AnyRow, idsOf } from '@/KorvaneLib/Database/conversions';
import { JSONQUERY, nameOf } from '@/KorvaneLib/Database/fragments';
import { tablesOf } from '@/KorvaneLib/Database/tablesOf';
import { join, raw, sql, type Sql } from '@/platform/database/sql';
import type { AssetRow } from './AssetTable';

/** What the asset points to, as records that the pickers of its edit screen take. */
const records = {
  assetMake: { id: 'AMA.assetMakeID', assetMakeID: 'AMA.assetMakeID', name: 'AMA.name' },
  assetModel: { id: 'AMO.assetModelID', assetModelID: 'AMO.assetModelID', name: 'AMO.name' },
  assetGroup: { id: 'AG.assetGroupID', assetGroupID: 'AG.assetGroupID', name: 'AG.description' },
  responsibleEmployee: { id: 'RE.employeeID', responsibleEmployeeID: 'RE.employeeID', name: nameOf('RE') },
  supervisorEmployee: { id: 'SE.employeeID', supervisorEmployeeID: 'SE.employeeID', name: nameOf('SE') },
  type: { id: 'AT.assetTypeID', assetTypeID: 'AT.assetTypeID', name: 'AT.name' },
  clientName: { id: 'CL.clientID', clientID: 'CL.clientID', name: 'CL.name' },
  assetClass: { id: 'AC.assetClassID', assetClassID: 'AC.assetClassID', name: 'AC.name' },
  region: { id: 'R.regionID', regionID: 'R.regionID', name: 'R.name' },
  assetStatus: { id: 'S.assetStatusID', assetStatusID: 'S.assetStatusID', name: 'S.name' },
  location: {
    id: 'L.locationID',
    locationID: 'L.locationID',
    name: 'L.name',
    street: 'L.street',
    street2: 'L.street2',
    city: 'L.city',
    postalCode: 'L.postalCode',
    countryID: 'L.countryID',
    stateID: 'L.stateID',
    latitude: 'L.latitude',
    longitude: 'L.longitude',
  },
} as const;

type Records = typeof records;

/** An asset for its edit screen. Each record is always there; what is missing is empty text in it. */
export type AssetDetails = Omit<AssetRow, 'fileIDs'> & { fileIDs: string[] } & {
  /**
   * Follows the keys of `records`, so a field added there appears in the type without an edit
   * here.
   */
  [Name in keyof Records]: { [Field in keyof Records[Name]]: string };
};

/** Of the asset's own list, which an edit changes at once; the memberships follow with a download. */
const firstGroup = sql`CASE WHEN json_valid(A.assetGroupIDs) THEN (
    SELECT G.assetGroupID FROM json_each(A.assetGroupIDs) I
    JOIN AssetGroups G ON G.assetGroupID = I.value COLLATE NOCASE ORDER BY I.key LIMIT 1)
  ELSE (SELECT assetGroupID FROM AssetGroupAsset WHERE assetID = A.assetID LIMIT 1) END`;

/** `make` and `model` are the names of the rows that the asset points to, in place of its own texts. */
export function getAssetDetailsQuery(assetID: string): Sql {
  // Each record becomes one JSON column: `region` yields an object with `id`, `regionID` and
  // `name`, selected as `region`. The alias is put in with `raw` because SQL takes no bound
  // parameter as a name.
  const columns = Object.entries(records).map(([name, fields]) => {
    const record = JSONQUERY(Object.entries(fields).map(([key, column]) => ({ key, column, default: '' })));
    return sql`${record} AS ${raw(name)}`;
  });
  // Left joins keep the asset when something it points to is gone. A class must have `deleted` at
  // 0, while makes and models also pass with null. The group subquery gives at most one ID, so it
  // cannot multiply rows: for the list ["g2","g1"] it is g2 if that group exists, else g1. A valid
  // but empty list gives no group; only null or invalid JSON falls back to the memberships.
  return sql`
    SELECT A.*, AMA.name AS make, AMO.name AS model, ${join(columns, ', ')}
    FROM Asset A
    LEFT JOIN AssetType AT ON AT.assetTypeID = A.assetTypeID
    LEFT JOIN Client CL ON CL.clientID = A.clientID
    LEFT JOIN AssetClasses AC ON AC.assetClassID = A.assetClassID AND AC.deleted = 0
    LEFT JOIN Region R ON R.regionID = A.regionID
    LEFT JOIN Location L ON L.locationID = A.locationID
    LEFT JOIN AssetMake AMA ON AMA.assetMakeID = A.assetMakeID AND AMA.deleted IS NOT 1
    LEFT JOIN AssetModel AMO ON AMO.assetModelID = A.assetModelID AND AMO.deleted IS NOT 1
    LEFT JOIN AssetGroups AG ON AG.assetGroupID = ${firstGroup}
    LEFT JOIN Employee RE ON RE.employeeID = A.responsibleEmployeeID
    LEFT JOIN Employee SE ON SE.employeeID = A.supervisorEmployeeID
    LEFT JOIN AssetStatus S ON S.assetStatusID = A.assetStatusID
    WHERE A.assetID = ${assetID} COLLATE NOCASE
    LIMIT 1`;
}

export function readAssetDetails(row: AnyRow): AssetDetails {
  // The spread makes a new object, so the parsing below leaves the given row untouched.
  const details: AnyRow = { ...row, fileIDs: idsOf(row.fileIDs) };
  // Every record column must be in the row: a missing one becomes the text 'undefined', on which
  // `JSON.parse` throws.
  for (const name of Object.keys(records)) details[name] = JSON.parse(String(row[name]));
  return details as AssetDetails;
}

/**
 * Runs while the module loads, so `records` and `firstGroup` must be defined above it. Being
 * derived from the query, it needs no separate list of the joins.
 */
export const ASSET_DETAILS_TABLES = tablesOf(getAssetDetailsQuery(''));
