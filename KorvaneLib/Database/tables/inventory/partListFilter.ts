import { getFilterQuery, getFilterQueryBase, type SelectedItems } from '@/KorvaneLib/Database/fragments';
import { empty, sql, type Sql } from '@/platform/database/sql';

/** What the part lists are narrowed to. An empty or absent list sets no condition. */
export interface PartListFilter {
  region?: SelectedItems;
  /** Stockrooms. */
  location?: SelectedItems;
  productType?: SelectedItems;
  productFamily?: SelectedItems;
  vendor?: SelectedItems;
  packageStyles?: SelectedItems;
  /** The parts held at the picked region and stockroom, as `getProductsByRegionAndLocation` found them. */
  parts?: SelectedItems;
}

const hasPlace = ({ region, location }: PartListFilter): boolean =>
  Boolean(region?.length || location?.length);

/** Conditions on part P that both part lists share. */
export const isPickedKind = ({
  productType,
  productFamily,
  vendor,
  packageStyles,
}: PartListFilter): Sql => sql`
  ${getFilterQuery(productType, 'P.productTypeID')}
  ${getFilterQuery(productFamily, 'P.productFamilyID')}
  ${getFilterQuery(vendor, 'P.vendorID')}
  ${getFilterQuery(packageStyles, 'P.packageStyleID')}`;

/** Part P is one of those found at the picked place, so none when none was found. */
export const isFoundPart = (filter: PartListFilter): Sql =>
  hasPlace(filter) ? sql`AND ${getFilterQueryBase(filter.parts, 'P.productID')}` : empty;

/** Part P lies in a picked stockroom of a picked region. */
export const isHeldAtPlace = (filter: PartListFilter): Sql =>
  hasPlace(filter)
    ? sql`AND EXISTS (
        SELECT 1 FROM StockroomPart SP
        JOIN Stockroom S ON S.stockroomID = SP.stockroomID AND S.deleted = 0
        WHERE SP.partID = P.productID AND SP.deleted = 0
          ${getFilterQuery(filter.location, 'S.stockroomID')} ${getFilterQuery(filter.region, 'S.regionID')}
      )`
    : empty;
