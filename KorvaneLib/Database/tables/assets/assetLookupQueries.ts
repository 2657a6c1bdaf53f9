import { sql, type Sql } from '@/platform/database/sql';
import { inHealthBand } from './assetListQuery';
import type { AssetRow } from './AssetTable';

export interface AssetPoint extends Pick<
  AssetRow,
  'assetID' | 'unitID' | 'description' | 'assetImageID' | 'healthScore'
> {
  xHealthCoordinate: number;
  yHealthCoordinate: number | null;
  hexCode: string | null;
}

/** The live assets that have a place on the map of a group, which may be thousands: only what a point shows. */
export function getAssetPointsQuery(assetGroupID: string): Sql {
  return sql`
    SELECT A.assetID, A.unitID, A.description, A.assetImageID, A.healthScore,
      AGA.xHealthCoordinate, AGA.yHealthCoordinate, EC.hexCode
    FROM Asset A
    JOIN AssetGroupAsset AGA ON AGA.assetID = A.assetID
    LEFT JOIN AssetHealthEventColor EC ON ${inHealthBand}
    WHERE A.deleted = 0 AND AGA.assetGroupID = ${assetGroupID} AND AGA.xHealthCoordinate IS NOT NULL`;
}

export interface AssetOnRoute extends AssetRow {
  latitude: number | null;
  longitude: number | null;
  locName: string;
  /** 1 when the work order has no open task on it. */
  complete: number;
}

/** The assets of a work order in the order of its tasks; one with several tasks comes several times. */
export function getAssetsByTaskWorkOrderQuery(workOrderID: string): Sql {
  return sql`
    SELECT A.*, CAST(L.latitude AS REAL) AS latitude, CAST(L.longitude AS REAL) AS longitude,
      IFNULL(L.name, '') AS locName, S.complete
    FROM Tasks T
    JOIN Asset A ON A.assetID = T.assetID
    LEFT JOIN Location L ON L.locationID = A.locationID AND L.isDeleted <> 1
    JOIN (
      SELECT assetID, MIN(completedOn IS NOT NULL) AS complete
      FROM Tasks WHERE workOrderID = ${workOrderID} AND deleted <> 1 GROUP BY assetID
    ) S ON S.assetID = A.assetID
    WHERE T.workOrderID = ${workOrderID} AND T.deleted <> 1
    ORDER BY T.workOrderSequence, DATETIME(T.dueOn), T.taskID`;
}

export function getAssetByTaskQuery(taskID: string): Sql {
  return sql`SELECT A.* FROM Tasks T JOIN Asset A ON A.assetID = T.assetID WHERE T.taskID = ${taskID}`;
}

export function getAssetByWorkOrderQuery(workOrderID: string): Sql {
  return sql`
    SELECT A.* FROM WorkOrders W JOIN Asset A ON A.assetID = W.assetID AND A.deleted = 0
    WHERE W.workOrderID = ${workOrderID}`;
}

export function getAssetByAssignmentQuery(assignmentID: string): Sql {
  return sql`
    SELECT A.* FROM Assignments T JOIN Asset A ON A.assetID = T.assetID
    WHERE T.assignmentID = ${assignmentID}`;
}

/** The assets of a group with maintenance tasks that are on no route. */
export function getAssetsWithUnscheduledTasksQuery(assetGroupID: string): Sql {
  return sql`
    SELECT A.* FROM Asset A
    WHERE A.deleted = 0 AND A.assetID IN (
      SELECT AGA.assetID FROM AssetGroupAsset AGA
      JOIN AssetGroups AG ON AG.assetGroupID = AGA.assetGroupID
      WHERE AGA.assetGroupID = ${assetGroupID}
    ) AND EXISTS (
      SELECT 1 FROM Components C
      JOIN ComponentTasks CT ON CT.componentID = C.componentID
      WHERE C.assetID = A.assetID AND C.deleted = 0 AND CT.deleted = 0 AND NOT EXISTS (
        SELECT 1 FROM ComponentTaskRoutes CTR WHERE CTR.componentTaskID = CT.componentTaskID AND CTR.deleted = 0
      )
    )`;
}

export interface ChartCounts {
  sectionCount: number;
  componentCount: number;
  componentTaskCount: number;
}

/** How much there is to copy from an asset: one row, of zeros when it is unknown or deleted. */
export function getChartCountsQuery(assetID: string): Sql {
  return sql`
    WITH live AS (SELECT assetID FROM Asset WHERE assetID = ${assetID} AND deleted = 0),
      parts AS (SELECT componentID FROM Components WHERE assetID IN live AND deleted = 0)
    SELECT
      (SELECT COUNT(*) FROM AssetSections WHERE assetID IN live AND deleted = 0) AS sectionCount,
      (SELECT COUNT(*) FROM parts) AS componentCount,
      (SELECT COUNT(*) FROM ComponentTasks WHERE componentID IN parts AND deleted = 0) AS componentTaskCount`;
}
