import { sql, type Sql } from '@/platform/database/sql';

/** A part that can still be planned for a task. */
export interface PlannablePart {
  productID: string;
  vendorID: string | null;
  unitOfMeasureID: string | null;
  productName: string | null;
  number: string | null;
  price: number | null;
  quantityInStock: number | null;
  reserved: number | null;
  imageID: string | null;
  unitOfMeasureName: string | null;
  /** -1 until somebody enters one. */
  quantity: number;
  /** Never below 0. */
  availableQty: number;
}

/** The parts in use, but for those that are planned for the task already. */
export const getPartsListForTasks = (taskID: string | null = null): Sql => sql`
  SELECT P.productID, P.vendorID, P.unitOfMeasureID, P.name AS productName, P.number, P.price,
    P.quantityInStock, P.reserved, P.imageID, U.name AS unitOfMeasureName, -1 AS quantity,
    MAX(IFNULL(P.quantityInStock - P.reserved, 0), 0) AS availableQty
  FROM Products P
  LEFT JOIN UnitsOfMeasure U ON U.unitOfMeasureID = P.unitOfMeasureID
  WHERE P.deleted = 0 AND P.active = 1 AND P.productID NOT IN (
    SELECT productID FROM ProductUsage WHERE taskID = ${taskID} AND deleted = 0 AND productID IS NOT NULL
  )
  ORDER BY P.name COLLATE NOCASE`;
