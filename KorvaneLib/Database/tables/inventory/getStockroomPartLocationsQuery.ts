import type { PartLocationFilter } from '@/app/store/partLocationFilterReducer';
import { getFilterQuery, jsonList, JSONQUERY } from '@/KorvaneLib/Database/fragments';
import { raw, sql, type Sql } from '@/platform/database/sql';
import { getStockroomOrganizationAreaNamesQuery } from './getStockroomOrganizationAreaNamesQuery';

/** The places of one region where a part lies. */
export interface PartLocations {
  /** Empty for the stockrooms without a region. */
  name: string;
  /** JSON text of a list of `PartLocation`. */
  locationList: string;
}

export interface PartLocation {
  stockroomID: string;
  stockroomPartID: string;
  /** The stockroom's. */
  name: string;
  quantity: number;
  reserved: number;
  /** The area in the stockroom with those around it, empty without one. */
  sublocation: string;
}

const storageArea = sql`(
  SELECT fullName FROM (${getStockroomOrganizationAreaNamesQuery()})
  WHERE stockroomOrganizationAreaID = SP.stockroomOrganizationAreaID
)`;

const location = JSONQUERY([
  { key: 'stockroomID', column: 'S.stockroomID', default: '' },
  { key: 'stockroomPartID', column: 'SP.stockroomPartID', default: '' },
  { key: 'name', column: 'S.name', default: '' },
  { key: 'quantity', column: 'SP.quantity', isString: false, default: 0 },
  { key: 'reserved', column: 'SP.reserved', isString: false, default: 0 },
  { key: 'sublocation', column: storageArea, default: '' },
]);

const inUse = raw('S.stockroomID = SP.stockroomID AND S.deleted = 0 AND SP.deleted = 0');

/** The column holds the id of a part for which there is a place to choose. */
export const isStocked = (partID: string): Sql => sql`EXISTS (
  SELECT 1 FROM StockroomPart SP JOIN Stockroom S ON ${inUse} WHERE SP.partID = ${raw(partID)})`;

export const getStockroomPartLocationsQuery = (
  { region, stockRoom }: PartLocationFilter,
  partID: string,
): Sql => sql`
  SELECT IFNULL(R.name, '') AS name, ${jsonList(location)} AS locationList
  FROM StockroomPart SP
  JOIN Stockroom S ON ${inUse}
  LEFT JOIN Region R ON R.regionID = S.regionID AND R.deleted = 0
  WHERE SP.partID = ${partID}
    ${getFilterQuery(region, 'R.regionID')} ${getFilterQuery(stockRoom, 'S.stockroomID')}
  GROUP BY R.regionID
  ORDER BY R.name IS NULL, R.name`;
