import { UNSUBMITTED } from '@/app/constants/timers';
import { JSONQUERY, nameOf } from '@/KorvaneLib/Database/fragments';
import { sql, type Sql } from '@/platform/database/sql';
import type { AssignmentCollectionRow } from './AssignmentCollectionsTable';

/** A planned line as the job builder shows it. `billAsTypeDisplay` is the type's name of today. */
export interface AssignmentCollectionView extends AssignmentCollectionRow {
  billingUnitOfMeasureName: string | null;
  /** 0; the builder sets it when the user changes the row. */
  edited: number;
  /** JSON text of {id, name, desc}, all null without a phase. */
  phase: string;
  /** JSON texts of {id, name}, or null. */
  asset: string | null;
  employee: string | null;
}

const phase = JSONQUERY([
  { key: 'id', column: 'P.jobPhaseID' },
  { key: 'name', column: 'P.name' },
  { key: 'desc', column: 'P.description' },
]);
const asset = JSONQUERY([
  { key: 'id', column: 'A.assetID' },
  { key: 'name', column: 'A.description' },
]);
const employee = JSONQUERY([
  { key: 'id', column: 'E.employeeID' },
  { key: 'name', column: nameOf('E'), default: '' },
]);

export const getAssignmentCollectionListForJobQuery = (jobID: string): Sql => sql`
  SELECT AC.*, UOM.name AS billingUnitOfMeasureName, BAT.name AS billAsTypeDisplay, 0 AS edited,
    ${phase} AS phase,
    CASE WHEN A.assetID IS NOT NULL THEN ${asset} END AS asset,
    CASE WHEN E.employeeID IS NOT NULL THEN ${employee} END AS employee
  FROM AssignmentCollections AC
  LEFT JOIN BillAsTypes BAT ON BAT.billAsTypeID = AC.billAsTypeID
  LEFT JOIN BillingUnitsOfMeasure UOM ON UOM.billingUnitOfMeasureID = AC.billingUnitOfMeasureID
  LEFT JOIN JobPhases P ON P.jobPhaseID = AC.jobPhaseID
  LEFT JOIN Employee E ON E.employeeID = AC.employeeID
  LEFT JOIN Asset A ON A.assetID = AC.assetID
  WHERE AC.cancelled = 0 AND AC.jobID = ${jobID}
  ORDER BY BAT.name COLLATE NOCASE`;

/** The line items of a planned line that are more than a plan: on a service ticket, completed, or with somebody's hours. */
export const getWorkedLineItemsQuery = (assignmentCollectionID: string): Sql => sql`
  SELECT A.* FROM Assignments A
  WHERE A.assignmentCollectionID = ${assignmentCollectionID} AND A.cancelled IS NOT 1
    AND (A.serviceTicketID IS NOT NULL OR A.completed = 1 OR EXISTS (
      SELECT 1 FROM TimerAssociations TA
      JOIN Timers T ON T.timerID = TA.timerID AND T.deleted = 0
      WHERE TA.entityID = A.assignmentID AND TA.deleted = 0
        AND (T.start IS NOT NULL OR T.status <> ${UNSUBMITTED})
    ))
  ORDER BY A.start`;
