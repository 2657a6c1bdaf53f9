/*
 * Checks the list of purchase order requests against one database filled before the first test,
 * from the linked names and the JSON text in its columns to its filters and sort orders. Requests
 * carry the id of what they are for, so an expected list of ids also tells which kinds came back.
 * The test of the names changes jobs, work orders and a setting on its way, and the tests after it
 * run on that changed data. They don't compare those names, so this doesn't disturb them.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { GlobalSettings } from '@/app/constants/seededIDs';
import type { PurchaseOrderRequestFilter } from '@/app/store/purchaseOrderReqReducer';
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';

const { PurchaseOrderRequests } = tables;

/**
 * A filter that narrows nothing: the id 0 and `allTime` set no condition. Tests lay only the parts
 * they are about over it.
 */
const everything: PurchaseOrderRequestFilter = {
  status: { seededID: 0, displayValue: '' },
  association: { seededID: 0, displayValue: '' },
  sortBy: { seededID: 'createdOn', displayValue: '' },
  requestedDate: { seededID: 'allTime', displayValue: '', start: null, end: null },
};
const list = (filter: object = {}) =>
  PurchaseOrderRequests.getPurchaseOrderRequests('me', { ...everything, ...filter });
const ids = async (filter: object) => (await list(filter)).map((row) => row.purchaseOrderRequestID);

/** Requests are named by what they are for. */
const request = (day: number, purchaseOrderRequestID: string, entityTypeID: number | null, values = {}) => ({
  purchaseOrderRequestID,
  entityTypeID,
  associatedEntityTypeID: purchaseOrderRequestID,
  productID: 'belt',
  purchaseOrderRequestStatus: 10,
  createdByID: 'me',
  createdOn: `2024-03-0${day}T23:30:00+00:00`,
  updatedOn: `2024-04-0${9 - day}T08:00:00+00:00`,
  ...values,
});

/**
 * Quotes, a line break, backslashes, a tab and a comma would each show a mistake in how the query
 * builds or escapes its JSON text.
 */
const words = 'We have "plenty"\non C:\\truck\t4, see';

beforeAll(async () => {
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'requests.db' });
  // The day in a request raises `createdOn` and lowers `updatedOn`: day 1 was updated on the 8th
  // of April, day 5 on the 4th. The two sort orders are therefore exact opposites. The three
  // requests of day 6 should not be listed: one has no kind, one is somebody else's and one is for
  // a deleted part.
  const rows = {
    UnitsOfMeasure: [{ unitOfMeasureID: 'each', name: 'Each', deleted: 1 }],
    Products: [
      { productID: 'belt', name: 'Belt 3/4"', unitOfMeasureID: 'each' },
      { productID: 'gone', name: 'Gone', unitOfMeasureID: 'each', deleted: 1 },
    ],
    Tasks: [
      { taskID: 'task', workOrderID: 'wo' },
      { taskID: 'job', workOrderID: 'wo', deleted: 1 },
    ],
    WorkOrders: [{ workOrderID: 'wo', displayID: 41 }],
    Jobs: [{ jobID: 'job', displayID: 700, jobNumber: 'J-12' }],
    Region: [{ regionID: 'region', name: 'Nord "É"' }],
    Employee: [{ employeeID: 'person', firstName: 'Ann', lastName: "O'Neil" }],
    User: [{ userID: 'boss', firstName: 'Bo', lastName: 'Ek' }],
    PurchaseOrderRequests: [
      request(1, 'task', EntityTypeID.TASKS),
      request(2, 'region', EntityTypeID.REGIONS, { purchaseOrderRequestStatus: 20 }),
      request(3, 'person', EntityTypeID.EMPLOYEES),
      request(4, 'job', EntityTypeID.JOBS),
      request(5, 'nobody', EntityTypeID.JOBS),
      request(6, 'kind unknown', null),
      request(6, "another's", EntityTypeID.JOBS, { createdByID: 'you' }),
      request(6, 'part deleted', EntityTypeID.JOBS, { productID: 'gone' }),
    ],
    PurchaseOrderRequestComments: [
      { purchaseOrderRequestCommentID: '1', comment: words, userID: 'boss', commentType: '1' },
      { purchaseOrderRequestCommentID: '2', userID: 'nobody' },
      { purchaseOrderRequestCommentID: '3', comment: 'taken back', deleted: 1 },
    ].map((comment) => ({ purchaseOrderRequestID: 'region', updatedOn: 'then', ...comment })),
  };
  for (const [name, values] of Object.entries(rows)) {
    await tables[name as 'Tasks'].saveEntitiesLocally(values);
  }
});
afterAll(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'requests.db' });
});

test('each request tells whom or what it is for', async () => {
  const read = async () => (await list()).map((row) => JSON.parse(row.associatedEntityData));
  // The latest request comes first, so this runs from `nobody` down to `task`. A task is shown as
  // its work order, hence `wo` and 41. Where no row is found, both id and name are null, but the
  // request stays in the list.
  const expected = [
    { id: null, name: null },
    { id: 'job', name: '700' },
    { id: 'person', name: "Ann O'Neil" },
    { id: 'region', name: 'Nord "É"' },
    { id: 'wo', name: '41' },
  ];
  expect(await read()).toEqual(expected);
  const settingID = GlobalSettings.JOB_STATUS_REFERENCE_NUMBER;
  await tables.GlobalSettings.saveEntityLocally({ globalSettingID: 's', settingID, value: '1' });
  // With the setting at 1 a job goes by its `jobNumber` instead of its `displayID`.
  expect((await read())[1]).toEqual({ id: 'job', name: 'J-12' });
  await tables.JobsDispatch.saveEntityLocally({ jobID: 'nobody', displayID: 800 });
  // A job that isn't among `Jobs` is looked up in `JobsDispatch` as well.
  expect((await read())[0]).toEqual({ id: 'nobody', name: '800' });
  // Without a signal new things have no number.
  const unnumbered = { displayID: 0, name: 'New "seals"' };
  await tables.Jobs.saveEntityLocally({ jobID: 'job', jobNumber: '0', ...unnumbered });
  await tables.WorkOrders.saveEntityLocally({ workOrderID: 'wo', ...unnumbered });
  const names = (await read()).map(({ name }) => name);
  // A `displayID` of 0 and a `jobNumber` of '0' both count as no number, so the name takes their
  // place.
  expect([names[1], names[4]]).toEqual(['New "seals"', 'New "seals"']);
});

test('comments arrive as they were written', async () => {
  const rows = await list();
  // The column holds the objects with commas between them but without brackets, so a reader has to
  // add those before parsing.
  const comments = rows.map((row) => JSON.parse(`[${row.comments}]`));
  // Index 3 is the region's request. The deleted comment is left out, the type '1' arrives as a
  // number, and a missing text, type or user becomes an empty text, not null.
  expect(comments[3]).toEqual([
    { id: '1', comment: words, commentType: 1, userName: 'Bo Ek', updatedOn: 'then' },
    { id: '2', comment: '', commentType: '', userName: '', updatedOn: 'then' },
  ]);
  // A request without comments gives one object of empty fields, not an empty list. Only its empty
  // id tells it from a real comment.
  expect(comments[0]).toEqual([{ id: '', comment: '', commentType: '', userName: '', updatedOn: '' }]);
  expect(JSON.parse(rows[0]!.product)).toEqual({
    productID: 'belt',
    name: 'Belt 3/4"',
    number: '',
    imageID: '',
  });
  // The unit is deleted, yet its name still has to show on requests that use it.
  expect(JSON.parse(rows[0]!.UOM)).toEqual({ unitOfMeasureID: 'each', name: 'Each', abbreviation: '' });
});

test.each([
  [{ status: { seededID: 20 } }, ['region']],
  [{ association: { seededID: EntityTypeID.JOBS } }, ['nobody', 'job']],
  // Days are local ones: here the requests were made just after midnight.
  [{ requestedDate: { start: '2024-03-02T00:00:00Z', end: '2024-03-03T00:00:00Z' } }, ['region', 'task']],
  [{ requestedDate: { start: '2024-03-04T00:00:00Z', end: null } }, ['nobody', 'job', 'person']],
  [{ sortBy: { seededID: 'updatedOn' } }, ['task', 'region', 'person', 'job', 'nobody']],
])('requests narrowed or sorted by %j', async (filter, expected) => {
  // The end day is included: the request of the 2nd at 23:30 UTC falls on the local 3rd and is
  // found. This needs the tests to run in a time zone ahead of UTC.
  expect(await ids(filter)).toEqual(expected);
});

test('a new request asks for what a part lacks', async () => {
  const [made] = await PurchaseOrderRequests.createNewPurchaseOrderRequests(
    [{ productID: 'belt', requested: 2 }],
    EntityTypeID.TASKS,
    'task',
    'me',
  );
  expect(made).toMatchObject({ associatedEntityTypeID: 'task', quantity: 2, purchaseOrderRequestStatus: 10 });
  expect(made!.createdOn).toMatch(/\+00:00$/);
  // The request is only made, not stored, so the caller has to save it.
  expect(await PurchaseOrderRequests.getEntity(made!.purchaseOrderRequestID)).toBeNull();
});
