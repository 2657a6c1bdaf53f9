import { JSONQUERY } from '@/KorvaneLib/Database/fragments';
import { tablesOf } from '@/KorvaneLib/Database/tablesOf';
import { empty, raw, sql, type Sql } from '@/platform/database/sql';
import type { ComponentTaskRow } from './ComponentTasksTable';
import type { ProgramComponentTaskRow } from './ProgramComponentTasksTable';

/** A component task with its asset, group, section and route. */
export interface ComponentTaskView extends ComponentTaskRow {
  componentTaskID: string;
  assetID: string;
  assetUnitID: string | null;
  assetDescription: string | null;
  assetImageID: string | null;
  assetGroupID: string | null;
  assetGroupDescription: string | null;
  /** Of the task's board: which of the task's intervals counts. */
  frequencyID: string | null;
  componentDescription: string | null;
  assetSectionID: string | null;
  assetSectionName: string | null;
  assetSectionNumber: number | null;
  taskTypeDescription: string | null;
  unitOfMeasureAbbreviation: string | null;
  productName: string | null;
  /** Of the component. */
  applicationTypeID: string | null;
  applicationTypeName: string | null;
  applicationTypeDescription: string | null;
  /** The key of the link to the route. */
  componentTaskRouteID: string | null;
  routeID: string | null;
}

/** One row for each live task, each group that its asset is in, and each live link to a route. */
export function getComponentTaskViewBase(condition: Sql, orderBy: Sql = empty): Sql {
  // Without the plus, SQLite indexes all links by `deleted` for each read, and goes through them for each task.
  return sql`
    SELECT CT.*, A.assetID, A.unitID AS assetUnitID, A.description AS assetDescription, A.assetImageID,
      AG.assetGroupID, AG.description AS assetGroupDescription, B.frequencyID,
      C.description AS componentDescription, ASec.assetSectionID, ASec.name AS assetSectionName,
      ASec.number AS assetSectionNumber, TT.description AS taskTypeDescription,
      IFNULL(UOM.abbreviation, UOM.name) AS unitOfMeasureAbbreviation, P.name AS productName,
      C.applicationTypeID, AT.name AS applicationTypeName, AT.description AS applicationTypeDescription,
      CTR.mobileID AS componentTaskRouteID, CTR.routeID
    FROM ComponentTasks CT
    JOIN Components C ON C.componentID = CT.componentID
    JOIN ApplicationTypes AT ON AT.applicationTypeID = C.applicationTypeID
    JOIN Asset A ON A.assetID = C.assetID AND A.deleted = 0
    LEFT JOIN AssetGroupAsset AGA ON AGA.assetID = A.assetID
    LEFT JOIN AssetGroups AG ON AG.assetGroupID = AGA.assetGroupID
    LEFT JOIN Boards B ON B.boardID = CT.boardID AND B.deleted = 0
    LEFT JOIN Products P ON P.productID = CT.productID AND P.deleted = 0
    LEFT JOIN UnitsOfMeasure UOM ON UOM.unitOfMeasureID = CT.unitOfMeasureID AND UOM.deleted = 0
    LEFT JOIN TaskTypes TT ON TT.taskTypeID = CT.taskTypeID
    LEFT JOIN AssetSections ASec ON ASec.assetSectionID = C.assetSectionID AND ASec.deleted = 0
    LEFT JOIN ComponentTaskRoutes CTR ON CTR.componentTaskID = CT.componentTaskID AND +CTR.deleted = 0
    WHERE CT.deleted = 0 AND C.deleted = 0 AND ${condition}
    ${orderBy}`;
}

export const COMPONENT_TASK_VIEW_TABLES = tablesOf(getComponentTaskViewBase(sql`TRUE`));

/** JSON texts of records; those after the first two are null when the task names none. */
interface RelatedRecords {
  taskType: string;
  maintenanceMethod: string;
  board: string | null;
  product: string | null;
  unitOfMeasure: string | null;
}

export type ComponentTaskDetails = ComponentTaskRow & RelatedRecords;
export type ProgramComponentTaskDetails = ProgramComponentTaskRow & RelatedRecords;

/**
 * A task of an asset's or of a program's component, for the editor that both share. A task comes also without its type
 * or method, since that is where they are added.
 */
export function getComponentTaskDetailsQuery(
  table: 'ComponentTasks' | 'ProgramComponentTasks',
  id: string,
): Sql {
  const key = raw(table === 'ComponentTasks' ? 'componentTaskID' : 'programComponentTaskID');
  const optional = (column: string, record: Sql) =>
    sql`CASE WHEN ${raw(column)} IS NOT NULL THEN ${record} END`;
  const board = JSONQUERY([
    { key: 'id', column: 'b.boardID' },
    { key: 'name', column: 'b.name' },
    { key: 'isWorkedDurationMinutes', column: 'b.isWorkedDurationMinutes', isString: false },
  ]);
  const product = JSONQUERY([
    { key: 'id', column: 'p.productID' },
    { key: 'name', column: 'p.name' },
    { key: 'number', column: 'p.number' },
  ]);
  const unit = JSONQUERY([
    { key: 'id', column: 'ct.unitOfMeasureID' },
    { key: 'name', column: 'uom.name' },
    { key: 'abbreviation', column: 'uom.abbreviation' },
  ]);
  return sql`
    SELECT ct.*,
      ${JSONQUERY([
        { key: 'id', column: 'tt.taskTypeID' },
        { key: 'name', column: 'tt.description' },
      ])} AS taskType,
      ${JSONQUERY([
        { key: 'id', column: 'mm.maintenanceMethodTypeID' },
        { key: 'name', column: 'mm.description' },
      ])} AS maintenanceMethod,
      ${optional('ct.boardID', board)} AS board,
      ${optional('ct.productID', product)} AS product,
      ${optional('ct.unitOfMeasureID', unit)} AS unitOfMeasure
    FROM ${raw(table)} ct
    LEFT JOIN TaskTypes tt ON tt.taskTypeID = ct.taskTypeID
    LEFT JOIN MaintenanceMethods mm ON mm.maintenanceMethodTypeID = ct.maintenanceMethodTypeID
    LEFT JOIN Boards b ON b.boardID = ct.boardID
    LEFT JOIN Products p ON p.productID = ct.productID AND p.deleted = 0
    LEFT JOIN UnitsOfMeasure uom ON uom.unitOfMeasureID = ct.unitOfMeasureID
    WHERE ct.${key} = ${id}`;
}
