import { EntityTypeID } from '@/app/constants/entityTypes';
import { empty, raw, sql, type Sql } from '@/platform/database/sql';
import { isUnplanned, KEPT, TOTAL_PLANNED } from './checkOuts';
import { isFoundPart, isHeldAtPlace, isPickedKind, type PartListFilter } from './partListFilter';
import type { ProductRow } from './ProductsTable';
import { type ListPage, oneContains } from '@/KorvaneLib/Database/containsText';

/** A part that a task of a work order plans, or has without a plan. It needs checking out while less is taken than planned. */
export type WorkOrderPart = ProductRow & {
  taskProductID: string;
  taskID: string;
  taskExternalMessagingID: number | null;
  totalVolumeUsed: number | null;
  productTypeName: string | null;
  unitOfMeasureName: string | null;
  /** Without what has come back. */
  totalTaken: number;
};

/** What was taken is rounded, since 0.7 and 0.1 add up to a little less than the planned 0.8. */
export const _getProductsForWorkorderQuery = (workOrderID: string, filter: PartListFilter): Sql => sql`
  SELECT P.*, MIN(PU.taskProductID) AS taskProductID, T.taskID, T.taskExternalMessagingID,
    ${TOTAL_PLANNED} AS totalVolumeUsed,
    PT.name AS productTypeName, U.name AS unitOfMeasureName,
    IFNULL((
      SELECT ROUND(SUM(${KEPT}), 6) FROM AssociatedProducts AP
      WHERE AP.associationID = PU.taskID AND AP.productID = PU.productID
        AND AP.type = ${EntityTypeID.TASKS} AND AP.deleted = 0
    ), 0) AS totalTaken
  FROM (
    SELECT PU.taskProductID, PU.taskID, PU.productID, PU.unitOfMeasureID, PU.totalVolumeUsed
    FROM Tasks T JOIN ProductUsage PU ON PU.taskID = T.taskID AND PU.deleted = 0
    WHERE T.workOrderID = ${workOrderID}
    UNION ALL
    SELECT AP.associatedProductID, AP.associationID, AP.productID, NULL, ${KEPT}
    FROM Tasks T JOIN AssociatedProducts AP ON AP.associationID = T.taskID AND AP.deleted = 0
    WHERE T.workOrderID = ${workOrderID} AND ${KEPT} > 0 AND ${isUnplanned}
  ) PU
  JOIN Tasks T ON T.taskID = PU.taskID
  JOIN Products P ON P.productID = PU.productID AND P.deleted = 0 AND P.active = 1
  JOIN UnitsOfMeasure U
    ON U.unitOfMeasureID = IFNULL(PU.unitOfMeasureID, P.unitOfMeasureID) AND U.deleted = 0
  LEFT JOIN ProductTypes PT ON PT.productTypeID = P.productTypeID AND PT.deleted = 0
  WHERE T.deleted = 0 ${isPickedKind(filter)} ${isHeldAtPlace(filter)}
  GROUP BY T.taskID, P.productID
  ORDER BY T.taskExternalMessagingID, P.name`;

/** The totals are those of all stockrooms, and null for a part that lies in none. */
export type ProductDetails = ProductRow & {
  uom: string | null;
  /** Package style, family and type. */
  psDesc: string | null;
  pfName: string | null;
  ptName: string | null;
  totalQuantity: number | null;
  totalReserved: number | null;
  totalAvailable: number | null;
};

export const getProductDetailsQuery = (productID: string): Sql => sql`
  SELECT P.*, U.name AS uom, PS.description AS psDesc, PF.name AS pfName, PT.name AS ptName,
    S.totalQuantity, S.totalReserved, S.totalQuantity - S.totalReserved AS totalAvailable
  FROM Products P
  LEFT JOIN UnitsOfMeasure U ON U.unitOfMeasureID = P.unitOfMeasureID
  LEFT JOIN PackageStyles PS ON PS.packageStyleID = P.packageStyleID
  LEFT JOIN ProductFamilies PF ON PF.productFamilyID = P.productFamilyID
  LEFT JOIN ProductTypes PT ON PT.productTypeID = P.productTypeID
  LEFT JOIN (
    SELECT SUM(quantity) AS totalQuantity, SUM(reserved) AS totalReserved
    FROM StockroomPart WHERE partID = ${productID} AND deleted = 0
  ) S
  WHERE P.productID = ${productID} AND P.deleted = 0`;

export type ListedProduct = ProductRow & { unitOfMeasureName: string | null };

/** Each word stands in the name or in the number of part P. */
const holdsWords = (searchText: string): Sql =>
  searchText
    .split(' ')
    .filter(Boolean)
    .reduce((before, word) => sql`${before} AND ${oneContains(['P.name', 'P.number'], word)}`, empty);

export const getProductList = (
  filter: PartListFilter,
  { searchText = '', limit = -1 }: ListPage = {},
): Sql => sql`
  SELECT P.*, U.name AS unitOfMeasureName
  FROM Products P
  LEFT JOIN UnitsOfMeasure U ON U.unitOfMeasureID = P.unitOfMeasureID
  WHERE P.active = 1 AND P.deleted = 0
    ${isFoundPart(filter)} ${isPickedKind(filter)} ${holdsWords(searchText)}
  ORDER BY P.name COLLATE NOCASE LIMIT ${limit}`;

export interface FoundPart {
  id: string;
  name: string | null;
}

/** A part is found once for each place where it lies; whether the places are still in use doesn't matter. */
export const getProductsBasedOnRegion = (
  regionID: string | null | undefined,
  stockroomID: string | null | undefined,
): Sql => sql`
  SELECT P.productID AS id, P.name
  FROM StockroomPart SP
  JOIN Stockroom S ON S.stockroomID = SP.stockroomID
  JOIN Products P ON P.productID = SP.partID AND P.deleted = 0 AND P.active = 1
  WHERE ${regionID ? sql`S.regionID = ${regionID}` : raw('TRUE')}
    ${stockroomID ? sql`AND S.stockroomID = ${stockroomID}` : empty}`;
