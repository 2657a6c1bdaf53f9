/*
 * Runs the line item queries and edits of `Assignments` against a real database file that all
 * tests here share. The labour is saved once before the tests, with times relative to today, and
 * later tests add parts or change rows. Their order matters: the last test edits labour that the
 * listing tests expect untouched, and it counts on no patch having been queued before it.
 */
import dayjs from 'dayjs';

import { translator } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import { databaseService } from '@/platform/database';
import type { AssignmentRow } from './AssignmentsTable';
import type { LineItemFilter } from './lineItemAndPartsFilterQuery';
import type { PickedPart } from './makePartLineItems';

const { Assignments } = tables;

/** A local time some days from now. */
const at = (day: number, hour: number) =>
  serverTime(dayjs().startOf('day').add(day, 'day').hour(hour).toDate());

/** Rows are named by their ids. */
const labour = (
  assignmentID: string,
  start: string,
  end: string,
  values: Partial<AssignmentRow> = {},
): Partial<AssignmentRow> => ({
  assignmentID,
  jobID: 'job',
  includeInProductionSchedule: 1,
  billAsTypeID: 'welder',
  start,
  end,
  cancelled: 0,
  completed: 0,
  ...values,
});

const list = async (filter: Partial<LineItemFilter> = {}) =>
  (await Assignments.getAssignments('job', { includeInProductionSchedule: 1, ...filter })).map(
    (row) => row.assignmentID,
  );

beforeAll(async () => {
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'lineItems.db' });
  await tables.BillAsTypes.saveEntitiesLocally([
    { billAsTypeID: 'welder', name: 'Welder "Élite"' },
    { billAsTypeID: 'part', name: 'Part' },
  ]);
  await tables.Employee.saveEntitiesLocally([
    { employeeID: 'ann', firstName: 'Ann', lastName: "O'Neil" },
    { employeeID: 'bo', firstName: 'Bo' },
  ]);
  // The times sit on the edges of a day: "today late" ends exactly at midnight, "over night" began
  // yesterday and "into tomorrow" ends tomorrow. "cancelled" and "elsewhere" must not turn up in
  // any list of this job.
  await Assignments.saveEntitiesLocally([
    labour('today late', at(0, 16), at(1, 0), { employeeID: 'ann' }),
    labour('today early', at(0, 8), at(0, 12), { employeeID: 'bo', assetID: 'crane' }),
    labour('over night', at(-1, 22), at(0, 6), { completed: 1 }),
    labour('into tomorrow', at(0, 22), at(1, 6)),
    labour('next week', at(7, 8), at(7, 9)),
    labour('cancelled', at(0, 8), at(0, 9), { cancelled: 1 }),
    labour('elsewhere', at(0, 8), at(0, 9), { jobID: 'other' }),
  ]);
  // A null `cancelled` has to count as not cancelled. The queries wrap the column in IFNULL for
  // this; a plain `cancelled = 0` would drop "today early" from the lists.
  await databaseService.updateEntitiesByQuery({
    tableName: 'Assignments',
    query: "UPDATE Assignments SET cancelled = NULL WHERE assignmentID = 'today early'",
    values: [],
  });
});
afterAll(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'lineItems.db' });
});

test('labour is listed by day, newest first, the own line items first within a day', async () => {
  // The day is that of the start, so "into tomorrow" belongs to today and "over night" to
  // yesterday. Days run backwards, but the hours within a day run forwards: 8, 16, 22.
  const byDay = ['next week', 'today early', 'today late', 'into tomorrow', 'over night'];
  expect(await list()).toEqual(byDay);
  const timeFrame = { value: translator('scenes.jobs.filters.alltime'), start: null, end: null };
  // Empty choices must not filter: null and [] stand for no selection, and a time frame without a
  // start adds no condition.
  expect(await list({ employeeID: '', assignees: null, assets: [], timeFrame })).toEqual(byDay);
  // Ann's own labour at 16:00 now precedes Bo's at 8:00, because `employeeID IS NOT 'ann'` is 0
  // for her row and 1 for the others. The slice skips "next week", which stays first since the day
  // is compared before the person.
  expect((await list({ employeeID: 'ann' })).slice(1, 3)).toEqual(['today late', 'today early']);
  expect(await list({ assignees: [{ id: 'bo' }], assets: [{ id: 'crane' }] })).toEqual(['today early']);
  expect(await list({ hideCompleted: true })).not.toContain('over night');

  const rows = await Assignments.getAssignments('job', { includeInProductionSchedule: 1 });
  const people = rows.map((row) => JSON.parse(row.employee).name);
  // A missing employee gives an empty name, not null, and a missing last name leaves no trailing
  // space. The quotes in the names check that the JSON built in SQL stays parseable.
  expect(people).toEqual(['', 'Bo', "Ann O'Neil", '', '']);
  expect(JSON.parse(rows[0]!.billAsType).name).toBe('Welder "Élite"');
});

test.each([
  ['utils.duedatefiltervalue.today', ['today early', 'today late', 'over night']],
  ['scenes.jobs.filters.custom', ['today early', 'today late']],
] as const)('the time frame %s', async (key, expected) => {
  // Both cases cover the same day. "Today" looks only at the last day, so "over night", which
  // ended at 6:00, is in. The custom range also wants the start inside it, which leaves that row
  // out. "into tomorrow" fails both, while "today late" passes both, as an end at midnight still
  // counts for the day before.
  const timeFrame = { value: translator(key), start: at(0, 0), end: at(0, 23) };
  expect(await list({ timeFrame })).toEqual(expected);
});

test('the picker offers labour that has begun or begins by tomorrow', async () => {
  const offered = async (request: object) =>
    (await Assignments.getSelectionListItems({ jobID: 'job', ...request })).map((row) => row.assignmentID);
  // The selected row comes first although it is the oldest; the rest follow by start, latest
  // first. "next week" begins later than tomorrow and isn't offered.
  expect(await offered({ selectedIDs: ['over night'] })).toEqual([
    'over night',
    'into tomorrow',
    'today late',
    'today early',
  ]);
  // Words are matched separately and regardless of case: "WELD" and the quoted "É" are not
  // adjacent in the name, yet both are found. Every word has to occur, so "weld part" finds
  // nothing.
  expect(await offered({ searchString: 'WELD "É' })).toHaveLength(4);
  expect(await offered({ searchString: 'weld part' })).toEqual([]);
  const dateFilter = { startDate: at(1, 0), endDate: at(3, 0) };
  // "today late" ends at the very moment the range starts, but its last day is still today, so it
  // stays out.
  expect(await offered({ filters: { dateFilter } })).toEqual(['into tomorrow']);

  const view = await Assignments.getAssignmentListView('today late');
  expect(Assignments.getSelectionListItemTitle(view!)).toBe('Welder "Élite" (Ann O\'Neil)');
  expect(Assignments.getSelectionListItemTitle({})).toBe('Assignment');
});

test('a part is listed once, with the product of its stock or else of its rate', async () => {
  await tables.Products.saveEntitiesLocally(
    ['belt', 'fuse', 'oil'].map((productID) => ({
      productID,
      name: `${productID} 3/4"`,
      price: 2.5,
      // What was taken keeps its name when the office retires the product.
      active: productID === 'oil' ? 0 : 1,
    })),
  );
  // The index serves as the rate: belt 0, fuse 1, oil 2. All three share type and unit, so only
  // the price can tell them apart.
  await tables.BillAsTypeRates.saveEntitiesLocally(
    ['belt', 'fuse', 'oil'].map((productID, index) => ({
      billAsTypeRateID: productID,
      billAsTypeID: 'part',
      billingUnitOfMeasureID: 'each',
      productID,
      rate: index,
    })),
  );
  // Two products lie in one collection, and the query takes the greater id, "oil", with 2 + 3 = 5
  // taken. The deleted "pin" would win by id and add 9 if it weren't excluded.
  await tables.AssociatedProducts.saveEntitiesLocally([
    { associatedProductID: '1', assignmentCollectionID: 'stock', productID: 'belt', taken: 2 },
    { associatedProductID: '2', assignmentCollectionID: 'stock', productID: 'oil', taken: 3 },
    { associatedProductID: '3', assignmentCollectionID: 'stock', productID: 'pin', taken: 9, deleted: 1 },
  ]);
  const part = { jobID: 'job', billAsTypeID: 'part', billingUnitOfMeasureID: 'each', quantity: 4 };
  // Rate 0 alone would point to the belt, but stock takes precedence. Rate 1 fits the fuse only.
  // Rate 9 fits none of the three, so no product is chosen. "fee" has no stored type, hence its
  // null name.
  await Assignments.saveEntitiesLocally([
    { ...part, assignmentID: 'from stock', assignmentCollectionID: 'stock', rate: 0 },
    { ...part, assignmentID: 'by rate', rate: 1 },
    { ...part, assignmentID: 'of any product', rate: 9, specialInstructions: 'B' },
    { ...part, assignmentID: 'fee', billAsTypeID: 'fee', rate: 7, specialInstructions: 'A "fee"' },
  ]);
  const rows = await Assignments.getAssignments('job', { includeInProductionSchedule: 0 });
  // Parts sort by product name, else by special instructions: A "fee", B, fuse, oil. "by rate" is
  // placed by its product "fuse" although it shows the name of its type.
  expect(rows.map((row) => [row.assignmentID, JSON.parse(row.part!)])).toEqual([
    ['fee', expect.objectContaining({ name: null, price: 7, productID: '', specialInstructions: 'A "fee"' })],
    ['of any product', expect.objectContaining({ name: 'Part', price: 9, productID: '' })],
    ['by rate', expect.objectContaining({ name: 'Part', price: 2.5, productID: 'fuse', totalTaken: 0 })],
    ['from stock', expect.objectContaining({ name: 'oil 3/4"', productID: 'oil', totalTaken: 5 })],
  ]);
});

test('picked parts become line items, each with a collection of its own', async () => {
  const picked = { billAsTypeID: 'part', billingUnitOfMeasureID: 'each', rate: 3, quantity: 2 } as PickedPart;
  // With stock attached, the quantity is the sum of what was requested. An entry without an amount
  // and one that isn't a number add nothing, which leaves 2.
  const taken = {
    ...picked,
    price: 1,
    associatedProducts: [{ requested: 2 }, {}, { requested: 'x' as never }],
  };
  const [entered, stocked] = await Assignments.createNewPartAssignments([picked, taken], 'job', 'me');
  expect(entered).toMatchObject({ quantity: 2, costPerUnit: 0, billAsType: { name: 'Part' }, fileIDs: [] });
  expect(stocked).toMatchObject({ quantity: 2, costPerUnit: 1, rate: 3, createdByID: 'me' });
  expect(JSON.parse(stocked!.part).quantity).toBe(2);
  expect(stocked!.newAssignmentCollection).toMatchObject({
    jobID: 'job',
    monday: 0,
    rate: 0,
    shouldCreateAssignments: false,
  });
  // Creating only prepares the records; the line item isn't in the table until somebody saves it.
  expect(await Assignments.getEntity(stocked!.assignmentID)).toBeNull();
});

test('an edit sends what the server leaves to the device', async () => {
  const changes = async () =>
    (await databaseService.getPostables()).patches.map(
      (patch) => JSON.parse(String(patch.changes)).patch.changes,
    );
  expect(await Assignments.setEmployeeIfNoneExists('today late', 'bo')).toMatchObject({ employeeID: 'ann' });
  // Ann already has this line item, so Bo isn't put in and nothing is queued. The local saves of
  // the earlier tests left no patches either.
  expect(await changes()).toEqual([]);
  await Assignments.setEmployeeIfNoneExists('next week', 'bo');
  await Assignments.setQuantity('next week', 3);
  await Assignments.changeEntity('next week', { clientID: 'c', displayID: 5, rate: 9 });
  // Setting an employee or a quantity sends a flag along with the value. Of the last edit only
  // `rate` goes out; `clientID` and `displayID` are left out of the patch.
  expect(await changes()).toEqual([
    { employeeID: 'bo', ignoreTimerOnCreate: true },
    { quantity: 3, userModifiedQuantity: true },
    { rate: 9 },
  ]);
  await expect(Assignments.setEmployee('nobody', 'bo')).rejects.toThrow();
});
