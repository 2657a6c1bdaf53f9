/*
 * Compares the app's queries for the task list with SQL written by hand for exactly this case:
 * once for the first page of tasks with all their related records, once for the count. The
 * hand-written page is put together from fragments, namely a condition, an order and the nested
 * JSON of `details`. All statements only read, so one large database serves both comparisons.
 */
import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { tables } from '@/KorvaneLib/Database/registry';
import {
  findWorkOrderTasks,
  taskListForWorkOrdersQuery,
} from '@/KorvaneLib/Database/tables/maintenance/taskListQuery';
import { raw, sql, type Sql } from '@/platform/database/sql';
import { compare } from './compare';
import { closeLargeCompany, openLargeCompany } from './largeCompany';

const file = 'benchTaskList.db';
beforeAll(() => openLargeCompany(file));
afterAll(() => closeLargeCompany(file));

/**
 * A task counts as open until 30 days after its completion: one completed 10 days ago is in, one
 * completed 40 days ago is out. The page and the count share this fragment, so that both speak of
 * the same tasks.
 */
const open = sql`deleted = 0 AND (completedOn IS NULL OR datetime(completedOn) > datetime('now', '-30 days'))`;
/**
 * The taskID settles ties, so that the limit cuts at the same task in every run.
 */
const order = sql`workOrderSequence, datetime(dueOn), taskID`;

/** The nested records by the engine's own means, numbers as texts. */
const record = (fields: Record<string, string>): Sql =>
  raw(
    `json_object(${Object.entries(fields)
      .map(([key, column]) => `'${key}', ${column.startsWith('json') ? column : `${column} || ''`}`)
      .join(', ')})`,
  );
/**
 * Appending '' turns 12 into '12' and leaves NULL as NULL. An inner record is passed as its SQL
 * text, which starts with "json" and is therefore taken over as it is; with '' appended it would
 * arrive as a quoted string instead of an object. So `boards` becomes json_object('name', B.name
 * || '') within the outer json_object. The letters before the columns are the aliases of the joins
 * in handWritten, and a renamed alias has to change here too.
 */
const details = record({
  desc: 'T.description',
  duration: 'T.dueOn',
  estimatedDurationHours: 'T.estimatedTaskDurationMinutes',
  status: 'K.name',
  actualTaskDurationMinutes: 'T.actualTaskDurationMinutes',
  taskExternalMessagingID: 'T.taskExternalMessagingID',
  totalVolumeUsed: 'T.totalVolumeUsed',
  instructions: 'T.instructions',
  volumePerPoint: 'T.volumePerPoint',
  pointsPerApplication: 'T.pointsPerApplication',
  applicationType: record({
    id: 'Y.applicationTypeID',
    applicationTypeID: 'Y.applicationTypeID',
    name: 'Y.name',
    desc: 'Y.description',
    description: 'Y.description',
  }).sql,
  asset: record({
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
    assetGroupDescription: 'G.description',
    assetGroupID: 'G.assetGroupID',
  }).sql,
  assetLocation: record({
    locationID: 'L.locationID',
    name: 'L.name',
    latitude: 'L.latitude',
    longitude: 'L.longitude',
  }).sql,
  assetType: record({ assetTypeID: 'AT.assetTypeID', name: 'AT.name' }).sql,
  assetSection: record({ id: 'S.assetSectionID', name: 'S.name', number: 'S.number' }).sql,
  component: record({
    id: 'C.componentID',
    name: 'C.description',
    number: 'C.number',
    quantity: 'C.applicationQuantity',
    componentImageID: 'C.componentImageID',
    componentTypeName: 'Y.name',
    componentTypeDescription: 'Y.description',
  }).sql,
  fieldRank: record({ id: 'F.fieldRankID', name: 'F.name' }).sql,
  maintenanceMethodType: record({ id: 'M.maintenanceMethodTypeID', desc: 'M.description' }).sql,
  taskType: record({ id: 'TT.taskTypeID', desc: 'TT.description' }).sql,
  taskRegion: record({ id: 'T.regionID', name: 'R.name' }).sql,
  assetRegion: record({ id: 'A.regionID', name: 'AR.name' }).sql,
  unitOfMeasure: record({ id: 'U.unitOfMeasureID', name: 'U.name', abbreviation: 'U.abbreviation' }).sql,
  boards: record({ name: 'B.name' }).sql,
});

/**
 * The inner query filters, sorts and limits on Tasks alone and hands on nothing but rowids, so the
 * joins run for one page of tasks and not for all. CROSS JOIN makes SQLite keep `page` as the
 * outer loop. The other joins are LEFT joins, since a task without an asset or a work order must
 * stay in the list. Products and tags are subqueries because a task may have several: joined, two
 * tags would give the task two rows. Of an asset's groups, `->> 0` takes the first in the JSON
 * array.
 */
const handWritten = sql`
  SELECT T.*, T.signatureFileID AS fileID, W.name AS workOrderName, B.isWorkedDurationMinutes,
    E.firstName AS completedByEmployeeFirstName, E.lastName AS completedByEmployeeLastName,
    BS.boardStatusID, BS.name AS boardStatus, K.name AS status, T.dueOn AS duration,
    T.estimatedTaskDurationMinutes AS timeRemaining, IFNULL(W.boardID, T.boardID) AS workOrderOrTaskBoardID,
    (SELECT json_group_array(json_object('id', P.productID, 'name', P.name, 'number', P.number, 'productTypeName', PT.name))
      FROM ProductUsage PU JOIN Products P ON P.productID = PU.productID AND P.deleted = 0 AND P.active = 1
      LEFT JOIN ProductTypes PT ON PT.productTypeID = P.productTypeID
      WHERE PU.taskID = T.taskID AND PU.deleted = 0) AS products,
    (SELECT json_group_array(json_object('name', tagName)) FROM TaskTags WHERE taskID = T.taskID) AS tags,
    ${details} AS taskDetails
  FROM (SELECT rowid AS task FROM Tasks WHERE ${open} ORDER BY ${order} LIMIT ${LIST_MAX_LIMIT}) page
  CROSS JOIN Tasks T ON T.rowid = page.task
  LEFT JOIN Asset A ON A.assetID = T.assetID
  LEFT JOIN AssetGroups G ON G.assetGroupID = A.assetGroupIDs ->> 0
  LEFT JOIN AssetType AT ON AT.assetTypeID = A.assetTypeID
  LEFT JOIN Region R ON R.regionID = T.regionID
  LEFT JOIN Region AR ON AR.regionID = A.regionID
  LEFT JOIN Location L ON L.locationID = A.locationID
  LEFT JOIN Boards B ON B.boardID = T.boardID
  LEFT JOIN Components C ON C.componentID = T.componentID
  LEFT JOIN ApplicationTypes Y ON Y.applicationTypeID = C.applicationTypeID
  LEFT JOIN AssetSections S ON S.assetSectionID = T.assetSectionID
  LEFT JOIN FieldRanks F ON F.fieldRankID = T.fieldRankID
  LEFT JOIN MaintenanceMethods M ON M.maintenanceMethodTypeID = T.maintenanceMethodTypeID
  LEFT JOIN TaskTypes TT ON TT.taskTypeID = T.taskTypeID
  LEFT JOIN UnitsOfMeasure U ON U.unitOfMeasureID = T.unitOfMeasureID
  LEFT JOIN BoardColumns K ON K.boardColumnID = T.boardColumnID
  LEFT JOIN BoardStatuses BS ON BS.boardStatusID = K.boardStatusID
  LEFT JOIN WorkOrders W ON W.workOrderID = T.workOrderID
  LEFT JOIN Employee E ON E.employeeID = T.completedByEmployeeID`;

test('the first tasks of all work orders, and how many there are', async () => {
  // Both sides go through the same getData2, so the difference lies in the statements and not in
  // how rows are fetched.
  const read = (statement: Sql) => tables.Tasks.db.getData2('Tasks', statement);
  await compare('The first 100 of 60,000 tasks', {
    // The app's query is built anew in each call, so the time for building it counts as well;
    // handWritten is built once, when the module loads.
    ours: () => read(taskListForWorkOrdersQuery({ limit: LIST_MAX_LIMIT })),
    bare: () => read(handWritten),
    goal: 1.2,
  });
  await compare('The count of 60,000 tasks', {
    ours: () => read(sql`SELECT COUNT(*) FROM (${findWorkOrderTasks({})})`),
    // The condition needs columns of Tasks alone, so the count does without joins.
    bare: () => read(sql`SELECT COUNT(*) FROM Tasks WHERE ${open}`),
    goal: 1.2,
  });
});
