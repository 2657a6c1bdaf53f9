/*
 * Builds the statement that turns a set of task row numbers into complete task views. The field
 * maps at the top serve twice: they produce the JSON records inside the query, and the TypeScript
 * types of those records are derived from them. Callers supply a statement that finds row numbers
 * and may append their own ORDER BY, using aliases such as T from the query. The list of tables at
 * the end is taken from the statements themselves, so a new join needs no second entry.
 */
import {
  getFilterQuery,
  jsonList,
  JSONQUERY,
  containsID,
  type SelectedItems,
} from '@/KorvaneLib/Database/fragments';
import { tablesOf } from '@/KorvaneLib/Database/tablesOf';
import { raw, sql, type Sql } from '@/platform/database/sql';
import { isTagged } from './filterConditions';
import { getAssociatedFormsForTasks, type TaskForm } from './taskForms';
import type { TaskRow } from './TasksTable';

/** Of the details record: what the task itself says. All of it is text, numbers too. */
const ownDetails = {
  desc: 'T.description',
  duration: 'T.dueOn',
  /** Minutes, whatever the name says. */
  estimatedDurationHours: 'T.estimatedTaskDurationMinutes',
  status: 'BC.name',
  actualTaskDurationMinutes: 'T.actualTaskDurationMinutes',
  taskExternalMessagingID: 'T.taskExternalMessagingID',
  totalVolumeUsed: 'T.totalVolumeUsed',
  instructions: 'T.instructions',
  volumePerPoint: 'T.volumePerPoint',
  pointsPerApplication: 'T.pointsPerApplication',
} as const;

/** And what the task points to. */
const relatedDetails = {
  /** The type of the component, which needn't be the task's own. */
  applicationType: {
    id: 'AT.applicationTypeID',
    applicationTypeID: 'AT.applicationTypeID',
    name: 'AT.name',
    desc: 'AT.description',
    description: 'AT.description',
  },
  asset: {
    id: 'A.assetID',
    assetID: 'A.assetID',
    make: 'A.make',
    model: 'A.model',
    regionID: 'A.regionID',
    name: 'A.description',
    unitID: 'A.unitID',
    mileage: 'A.mileage',
    hours: 'A.hours',
    locationID: 'A.locationID',
    assetTypeID: 'A.assetTypeID',
    assetImageID: 'A.assetImageID',
    assetGroupDescription: 'AG.description',
    assetGroupID: 'AG.assetGroupID',
  },
  assetLocation: {
    locationID: 'L.locationID',
    name: 'L.name',
    latitude: 'L.latitude',
    longitude: 'L.longitude',
  },
  assetType: { assetTypeID: 'ATY.assetTypeID', name: 'ATY.name' },
  assetSection: { id: 'ASE.assetSectionID', name: 'ASE.name', number: 'ASE.number' },
  component: {
    id: 'C.componentID',
    name: 'C.description',
    number: 'C.number',
    quantity: 'C.applicationQuantity',
    componentImageID: 'C.componentImageID',
    componentTypeName: 'AT.name',
    componentTypeDescription: 'AT.description',
  },
  fieldRank: { id: 'FR.fieldRankID', name: 'FR.name' },
  maintenanceMethodType: { id: 'MM.maintenanceMethodTypeID', desc: 'MM.description' },
  taskType: { id: 'TT.taskTypeID', desc: 'TT.description' },
  taskRegion: { id: 'T.regionID', name: 'TR.name' },
  assetRegion: { id: 'A.regionID', name: 'AR.name' },
  unitOfMeasure: { id: 'U.unitOfMeasureID', name: 'U.name', abbreviation: 'U.abbreviation' },
  boards: { name: 'B.name' },
} as const;

/**
 * P and PT exist only inside the products subquery, so these columns can't be used in the outer
 * SELECT.
 */
const product = {
  id: 'P.productID',
  name: 'P.name',
  number: 'P.number',
  productTypeName: 'PT.name',
} as const;
const tag = { name: 'TG.tagName' } as const;

/**
 * Keeps a map's keys and makes every value a nullable text. Code that calculates with one has to
 * convert it first, as the volumes of a cell do.
 */
type Texts<Fields> = { [Key in keyof Fields]: string | null };

/** Every record is there; when the task has no such thing, its values are null. */
export type TaskDetails = Texts<typeof ownDetails> & {
  /**
   * Since the record itself is present even without a match, test its id and not the record: a
   * task without a component still has a component object, with a null id.
   */
  [Name in keyof typeof relatedDetails]: Texts<(typeof relatedDetails)[Name]>;
};
/**
 * Holds no amounts: a view names the parts, while planned volumes come from the product list
 * query.
 */
export type TaskProduct = Texts<typeof product>;
export type TaskTag = Texts<typeof tag>;

/** A task as lists, pickers and detail screens show it. */
export type TaskView = TaskRow & {
  /** The signature of the completion. */
  fileID: string | null;
  workOrderName: string | null;
  /**
   * Read from the task's own board, T.boardID, even where workOrderOrTaskBoardID names the board
   * of the work order.
   */
  isWorkedDurationMinutes: number | null;
  completedByEmployeeFirstName: string | null;
  completedByEmployeeLastName: string | null;
  /**
   * Reached through the board column: the task points to a column, and the column to this status.
   * A task without a column therefore has neither.
   */
  boardStatusID: string | null;
  boardStatus: string | null;
  /** The name of the board column. */
  status: string | null;
  /** When the task is due. */
  duration: string | null;
  /** Estimated minutes. */
  timeRemaining: number | null;
  /**
   * The work order's board wins. With 'b1' on the work order and 'b2' on the task this is 'b1';
   * without a work order, or when that has no board, it is 'b2'.
   */
  workOrderOrTaskBoardID: string | null;
  /**
   * A part planned twice for the task is listed once, since its usage rows are reduced to distinct
   * product IDs first. Deleted and inactive parts are left out.
   */
  products: TaskProduct[];
  /**
   * Holds only the chosen tags when the query was given some, so it isn't always the full set of
   * the task.
   */
  tags: TaskTag[];
  taskDetails: TaskDetails;
  requiredForms: TaskForm[];
  optionalForms: TaskForm[];
};

/**
 * The values are column names, which makes a record usable only where its aliases are joined.
 * Renaming an alias in the query means changing the map too.
 */
const record = (fields: Record<string, string>): Sql =>
  JSONQUERY(Object.entries(fields).map(([key, column]) => ({ key, column })));

/**
 * A nested record is already JSON; isString false keeps it an object instead of a text within the
 * outer record.
 */
const detailsRecord = JSONQUERY([
  ...Object.entries(ownDetails).map(([key, column]) => ({ key, column })),
  ...Object.entries(relatedDetails).map(([key, fields]) => ({
    key,
    column: record(fields),
    isString: false,
  })),
]);

/**
 * The views of the tasks whose row numbers the given statement finds, without an order. It goes first, so that only
 * those tasks are joined with anything. Where tags or asset groups were chosen, the views show the chosen ones.
 */
export function getTaskViewsBaseQuery(
  rowNumbers: Sql,
  chosen: { tags?: SelectedItems; assetGroups?: SelectedItems } = {},
): Sql {
  // TRUE stands in when no tags were chosen, so the AND before it in the subquery stays valid.
  const ofChosenTags = chosen.tags?.length ? isTagged(chosen.tags) : sql`TRUE`;
  // Left joins keep a task whose asset, component or work order is missing. Each must match at
  // most one row, or the task would appear twice. An asset can be in several groups, hence the
  // subquery with LIMIT 1: of 'Trucks' and 'Cranes' it takes 'Cranes', unless only 'Trucks' was
  // chosen. Deleted tasks aren't filtered here, because the check-in list needs them; the row
  // number statement decides. The WHERE stays last so that callers can add an order.
  return sql`
    SELECT T.*, T.signatureFileID AS fileID, WO.name AS workOrderName, B.isWorkedDurationMinutes,
      E.firstName AS completedByEmployeeFirstName, E.lastName AS completedByEmployeeLastName,
      BS.boardStatusID, BS.name AS boardStatus, BC.name AS status, T.dueOn AS duration,
      T.estimatedTaskDurationMinutes AS timeRemaining, IFNULL(WO.boardID, T.boardID) AS workOrderOrTaskBoardID,
      (SELECT ${jsonList(record(product))}
        FROM (SELECT DISTINCT productID FROM ProductUsage WHERE taskID = T.taskID AND deleted = 0) PU
        JOIN Products P ON P.productID = PU.productID AND P.deleted = 0 AND P.active = 1
        LEFT JOIN ProductTypes PT ON PT.productTypeID = P.productTypeID) AS products,
      (SELECT ${jsonList(record(tag))}
        FROM TaskTags TG WHERE TG.taskID = T.taskID AND ${ofChosenTags}) AS tags,
      ${detailsRecord} AS taskDetails
    FROM Tasks T
    LEFT JOIN Asset A ON A.assetID = T.assetID
    LEFT JOIN AssetGroups AG ON AG.assetGroupID = (
      SELECT G.assetGroupID FROM AssetGroups G
      WHERE ${containsID('A.assetGroupIDs', raw('G.assetGroupID'))}
        ${getFilterQuery(chosen.assetGroups, 'G.assetGroupID')}
      ORDER BY G.description, G.assetGroupID LIMIT 1)
    LEFT JOIN AssetType ATY ON ATY.assetTypeID = A.assetTypeID
    LEFT JOIN Region TR ON TR.regionID = T.regionID
    LEFT JOIN Region AR ON AR.regionID = A.regionID
    LEFT JOIN Location L ON L.locationID = A.locationID AND L.isDeleted IS NOT 1
    LEFT JOIN Boards B ON B.boardID = T.boardID
    LEFT JOIN Components C ON C.componentID = T.componentID
    LEFT JOIN ApplicationTypes AT ON AT.applicationTypeID = C.applicationTypeID AND AT.isDeleted = 0
    LEFT JOIN AssetSections ASE ON ASE.assetSectionID = IFNULL(T.assetSectionID, C.assetSectionID)
    LEFT JOIN FieldRanks FR ON FR.fieldRankID = T.fieldRankID
    LEFT JOIN MaintenanceMethods MM ON MM.maintenanceMethodTypeID = T.maintenanceMethodTypeID
    LEFT JOIN TaskTypes TT ON TT.taskTypeID = T.taskTypeID
    LEFT JOIN UnitsOfMeasure U ON U.unitOfMeasureID = T.unitOfMeasureID
    LEFT JOIN BoardColumns BC ON BC.boardColumnID = T.boardColumnID
    LEFT JOIN BoardStatuses BS ON BS.boardStatusID = BC.boardStatusID
    LEFT JOIN WorkOrders WO ON WO.workOrderID = T.workOrderID
    LEFT JOIN Employee E ON E.employeeID = T.completedByEmployeeID
    WHERE T.rowid IN (${rowNumbers})`;
}

/** What task views are made of. Their forms are read beside them. */
export const TASK_VIEW_TABLES = [
  ...tablesOf(getTaskViewsBaseQuery(sql`NULL`)),
  ...tablesOf(getAssociatedFormsForTasks([])),
];
