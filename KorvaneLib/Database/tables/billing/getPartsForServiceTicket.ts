import { DefaultPartBillAsTypeID } from '@/app/constants/seededIDs';
import { sql, type Sql } from '@/platform/database/sql';
import { isRateInUse, isTypeInUse } from './billAsTypeQueries';

/** Something billable that isn't labour: a part out of the catalogue, or a fee. */
export interface BillablePart {
  billAsTypeRateID: string;
  billingUnitOfMeasureID: string;
  billingUnitOfMeasureName: string | null;
  assignmentTypeID: string;
  billAsTypeID: string;
  billAsTypeName: string | null;
  rate: number | null;
  /** -1 until somebody enters one. */
  quantity: number;
  /** This and the rest is missing without a product that is in use. */
  productID: string | null;
  productName: string | null;
  number: string | null;
  price: number | null;
  quantityInStock: number | null;
  reserved: number | null;
  imageID: string | null;
  /** Never below 0. */
  availableQty: number;
}

/**
 * What can be added to a job beside labour. A part out of the catalogue is known by its product alone: one out of use would
 * be offered as "Part", at a price that nobody could tell from others.
 */
export function getPartsForServiceTicket(): Sql {
  return sql`
    SELECT r.billAsTypeRateID, r.billingUnitOfMeasureID, m.name AS billingUnitOfMeasureName,
      BT.assignmentTypeID, BT.billAsTypeID, BT.name AS billAsTypeName, r.rate, -1 AS quantity,
      P.productID, P.name AS productName, P.number, P.price, P.quantityInStock, P.reserved, P.imageID,
      MAX(IFNULL(P.quantityInStock - P.reserved, 0), 0) AS availableQty
    FROM BillAsTypeRates r
    JOIN BillAsTypes BT ON BT.billAsTypeID = r.billAsTypeID AND BT.assignmentTypeID IS NOT NULL
    JOIN BillingUnitsOfMeasure m ON m.billingUnitOfMeasureID = r.billingUnitOfMeasureID
    LEFT JOIN Products P ON P.productID = r.productID AND P.deleted = 0 AND P.active = 1
    WHERE ${isTypeInUse} AND ${isRateInUse} AND BT.includeInProductionSchedule = 0
      AND (P.productID IS NOT NULL OR r.productID IS NULL OR BT.billAsTypeID <> ${DefaultPartBillAsTypeID})
    ORDER BY BT.name COLLATE NOCASE, m.name COLLATE NOCASE, P.name COLLATE NOCASE`;
}
