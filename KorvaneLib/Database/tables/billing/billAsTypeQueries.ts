import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { DefaultPartBillAsTypeID } from '@/app/constants/seededIDs';
import { getOrderByClauseMultipleIDs, getSearchStringQuery } from '@/KorvaneLib/Database/fragments';
import { raw, sql, type Sql } from '@/platform/database/sql';
import type { BillAsTypeRow } from './BillAsTypesTable';

/** A bill-as type in one of its billing units, at the price that the job's client pays. */
export interface BillAsTypeUnitView extends BillAsTypeRow {
  billAsTypeRateID: string;
  productID: string | null;
  rate: number | null;
  cost: number | null;
  billingUnitOfMeasureID: string;
  measureName: string | null;
}

/** A bill-as type with at most one billing unit. */
export interface BillAsTypeChoice extends BillAsTypeRow {
  /** The bill-as type's id, "_" and the unit's id, or the first alone. */
  id: string;
  /** The two names, joined in the same way by " - ". */
  display: string | null;
  billAsTypeRateID: string | null;
  billingUnitOfMeasureID: string | null;
  billingUnitOfMeasureName: string | null;
  rate: number | null;
}

// What the office has withdrawn is planned and offered for nothing new: bill-as type BT, or a rate in a unit.
export const isTypeInUse = raw('BT.isActive = 1 AND BT.deleted = 0');
export const isRateInUse = raw('r.deleted = 0 AND m.active = 1');

/** What labour and equipment is billed as. `selectedPairs` hold a bill-as type's id and a unit's id; they come first. */
export function getBillAsTypesForTimers(
  clientID: string | null | undefined,
  searchString?: string | null,
  selectedPairs?: readonly (readonly [unknown, unknown])[] | null,
): Sql {
  return sql`
    SELECT BT.*, r.billAsTypeRateID, r.productID, IFNULL(CBR.rate, r.rate) AS rate, r.cost,
      r.billingUnitOfMeasureID, m.name AS measureName
    FROM BillAsTypes BT
    JOIN BillAsTypeRates r ON r.billAsTypeID = BT.billAsTypeID
    LEFT JOIN ClientBillAsTypeRates CBR
      ON CBR.billAsTypeRateID = r.billAsTypeRateID AND CBR.clientID = ${clientID ?? null}
    JOIN BillingUnitsOfMeasure m ON m.billingUnitOfMeasureID = r.billingUnitOfMeasureID
    WHERE ${isTypeInUse} AND ${isRateInUse}
      AND BT.assignmentTypeID IS NOT NULL AND BT.includeInProductionSchedule = 1
      ${getSearchStringQuery(searchString, '', ['m.name', 'BT.name'], 'AND')}
    ORDER BY ${getOrderByClauseMultipleIDs(
      ['BT.billAsTypeID', 'r.billingUnitOfMeasureID'],
      selectedPairs,
      '',
      ',',
    )}
      BT.name, m.name
    LIMIT ${LIST_MAX_LIMIT}`;
}

export type ClientPrice = Pick<BillAsTypeChoice, 'billingUnitOfMeasureID' | 'rate'> & {
  billAsTypeID: string;
  billAsTypeRateID: string;
};

/** Rates that are in use. Here a client's row decides even if it names no price. */
export const getClientPricesQuery = (clientID: string | null | undefined): Sql => sql`
  SELECT r.billAsTypeID, r.billAsTypeRateID, r.billingUnitOfMeasureID, m.name AS billingUnitOfMeasureName,
    CBR.clientBillAsTypeRateID, IIF(CBR.clientBillAsTypeRateID IS NULL, r.rate, CBR.rate) AS rate
  FROM BillAsTypeRates r
  JOIN BillingUnitsOfMeasure m ON m.billingUnitOfMeasureID = r.billingUnitOfMeasureID AND ${isRateInUse}
  LEFT JOIN ClientBillAsTypeRates CBR
    ON CBR.billAsTypeRateID = r.billAsTypeRateID AND CBR.clientID = ${clientID ?? null}`;

const choiceColumns = raw(`
  BT.billAsTypeID || IFNULL('_' || UM.billingUnitOfMeasureID, '') AS id,
  BT.name || IFNULL(' - ' || UM.billingUnitOfMeasureName, '') AS display,
  UM.billAsTypeRateID, UM.billingUnitOfMeasureID, UM.billingUnitOfMeasureName, UM.rate`);

/**
 * The bill-as types of a template in its order. Each gets one unit: the first that has a price for the client, else
 * the first by name.
 */
export function getBillAsTypesOnForJobTemplateQuery(
  jobTemplateID: string,
  clientID: string | null | undefined,
): Sql {
  return sql`
    SELECT BT.*, ${choiceColumns}
    FROM JobTemplateBillAsTypes T
    JOIN BillAsTypes BT ON BT.billAsTypeID = T.billAsTypeID AND ${isTypeInUse}
    LEFT JOIN (
      SELECT *, ROW_NUMBER() OVER (
        PARTITION BY billAsTypeID
        ORDER BY clientBillAsTypeRateID IS NULL, billingUnitOfMeasureName COLLATE NOCASE, billAsTypeRateID
      ) AS place
      FROM (${getClientPricesQuery(clientID)}
        WHERE r.billAsTypeID IN (
          SELECT billAsTypeID FROM JobTemplateBillAsTypes WHERE jobTemplateID = ${jobTemplateID}
        )
      )
    ) UM ON UM.billAsTypeID = BT.billAsTypeID AND UM.place = 1
    WHERE T.jobTemplateID = ${jobTemplateID}
    ORDER BY T.sequenceNumber`;
}

/** Everything that a planned line of a job can be billed as, in each of its units. */
export function getAllBATForCreateJobQuery(clientID: string | null | undefined): Sql {
  return sql`
    SELECT BT.*, ${choiceColumns}
    FROM BillAsTypes BT
    LEFT JOIN (${getClientPricesQuery(clientID)}) UM ON UM.billAsTypeID = BT.billAsTypeID
    WHERE ${isTypeInUse} AND BT.assignmentTypeID IS NOT NULL AND BT.billAsTypeID != ${DefaultPartBillAsTypeID}
    ORDER BY BT.name COLLATE NOCASE, UM.billingUnitOfMeasureName COLLATE NOCASE`;
}
