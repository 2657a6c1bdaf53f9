import { EntityTypeID } from '@/app/constants/entityTypes';
import { inList } from '@/KorvaneLib/Database/fragments';
import { isUnplanned, KEPT, TOTAL_PLANNED } from '@/KorvaneLib/Database/tables/inventory/checkOuts';
import { isStocked } from '@/KorvaneLib/Database/tables/inventory/getStockroomPartLocationsQuery';
import { raw, sql, type Sql } from '@/platform/database/sql';
import { formsOfTask } from './taskForms';
import type { TaskRow } from './TasksTable';

/** What completing a task has to ask for. The flags are 0 or 1. */
export type TaskCompletionDetails = TaskRow & {
  hasAsset: number;
  /** A required form has no submission yet, or one that is still a draft. */
  missingForm: number;
  /** The user hasn't proved to be at the asset in the last 8 hours. A task without an asset has this set too. */
  missingScan: number;
};

export function getTasksCompletionDetailsQuery(taskIDs: readonly unknown[], userID: string): Sql {
  return sql`
    SELECT T.*, T.assetID IS NOT NULL AS hasAsset,
      EXISTS (SELECT 1 FROM ${formsOfTask('requiredFormTemplateIDs')} AND IFNULL(S.isSubmitted, 0) = 0) AS missingForm,
      NOT EXISTS (
        SELECT 1 FROM PresenceAction PA
        WHERE PA.presentAtEntityID = T.assetID COLLATE NOCASE
          AND PA.presentAtEntityTypeID = ${String(EntityTypeID.assets)}
          AND PA.createdByID = ${userID} AND PA.deleted = 0
          AND datetime(PA.createdOn) > datetime('now', '-8 hours')) AS missingScan
    FROM Tasks T
    WHERE T.taskID IN (${inList(taskIDs)}) AND T.deleted = 0`;
}

/** A part that is planned for a task, with all that is planned of it. */
export type TaskProductRow = {
  id: string;
  productID: string;
  name: string | null;
  number: string | null;
  imageID: string | null;
  productTypeName: string | null;
  unitOfMeasureID: string | null;
  unitOfMeasureName: string | null;
  unitOfMeasureAbbreviation: string | null;
  totalVolumeUsed: number | null;
  taskProductID: string;
  taskID: string;
};

/** Of a part P with its type PT and a unit U. */
const partColumns = raw(
  `P.productID AS id, P.productID, P.name, P.number, P.imageID, PT.name AS productTypeName,
  U.unitOfMeasureID, U.name AS unitOfMeasureName, U.abbreviation AS unitOfMeasureAbbreviation`,
);

export function getTasksProductListQuery(taskIDs: readonly unknown[]): Sql {
  return sql`
    SELECT ${partColumns},
      ${TOTAL_PLANNED} AS totalVolumeUsed, MIN(PU.taskProductID) AS taskProductID, PU.taskID
    FROM ProductUsage PU
    JOIN Products P ON P.productID = PU.productID AND P.deleted = 0
    LEFT JOIN ProductTypes PT ON PT.productTypeID = P.productTypeID
    LEFT JOIN UnitsOfMeasure U ON U.unitOfMeasureID = PU.unitOfMeasureID
    WHERE PU.taskID IN (${inList(taskIDs)}) AND PU.deleted = 0
    GROUP BY PU.taskID, PU.productID
    ORDER BY MIN(PU.rowid)`;
}

/**
 * Parts that were taken for a task, and that nobody has planned: what was taken is their plan. A check-out stands for the row
 * that would plan them.
 */
export const getUnplannedPartsQuery = (taskID: string): Sql => sql`
  SELECT ${partColumns},
    ROUND(SUM(${KEPT}), 6) AS totalVolumeUsed, MIN(AP.associatedProductID) AS taskProductID, AP.associationID AS taskID
  FROM AssociatedProducts AP
  JOIN Products P ON P.productID = AP.productID AND P.deleted = 0
  LEFT JOIN ProductTypes PT ON PT.productTypeID = P.productTypeID
  LEFT JOIN UnitsOfMeasure U ON U.unitOfMeasureID = P.unitOfMeasureID
  WHERE AP.associationID = ${taskID} AND AP.deleted = 0
    AND ${isUnplanned}
  GROUP BY AP.productID
  HAVING SUM(${KEPT}) > 0
  ORDER BY P.name`;

export type TaskCheckout = {
  taskID: string;
  productID: string;
  /** 1 when less of the part was taken out than the task needs. Never for a part that lies in no stockroom. */
  requiresCheckout: number;
};

/**
 * Taken and planned amounts are summed apart: a part may be taken from several stock locations and planned more than
 * once. What came back wasn't needed, unless all did: then others may have served. As everywhere, hundredths decide. A
 * withdrawn part is left out, as in the check-out that would have to show it.
 */
export function getTaskCheckoutDetails(taskIDs: readonly unknown[]): Sql {
  return sql`
    SELECT PU.taskID, PU.productID, ${isStocked('PU.productID')} AND ROUND(IFNULL(SUM(PU.totalVolumeUsed), 0), 2) > (
        SELECT IIF(ROUND(SUM(${KEPT}), 2) > 0, ROUND(SUM(AP.taken), 2), 0) FROM AssociatedProducts AP
        WHERE AP.associationID = PU.taskID AND AP.productID = PU.productID AND AP.deleted = 0
      ) AS requiresCheckout
    FROM Tasks T
    JOIN ProductUsage PU ON PU.taskID = T.taskID AND PU.deleted = 0
    JOIN Products P ON P.productID = PU.productID AND P.deleted = 0
    WHERE T.taskID IN (${inList(taskIDs)}) AND T.deleted = 0
    GROUP BY PU.taskID, PU.productID`;
}
