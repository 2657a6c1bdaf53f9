/*
 * Checks how quantities of checked-out parts become billed or consumed, and how that moves the
 * stock of the place they came from. The tests write rows straight into a real local database,
 * trigger a booking through a bill, a completed task, a changed plan or news of other tables, and
 * then compare each row's use with the stock. The shelf starts at 20 in stock and 10 reserved, and
 * saving a check-out moves neither, so an expected stock tells just what the booking did.
 * `quantity` follows what is used, while `reserved` follows what is still held. Some tests also
 * look at the queued patches, to prove that nothing is booked twice.
 */
import { Console } from '@/KorvaneLib/bridges/Console';
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';
import type { AssociatedProductRow } from './AssociatedProductsTable';

const { AssociatedProducts, ProductUsage, StockroomPartTable } = tables;

beforeEach(async () => {
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'checkOuts.db' });
  await StockroomPartTable.saveEntityLocally({ stockroomPartID: 'shelf', quantity: 20, reserved: 10 });
});
// The connection is closed before its file is deleted. Restoring the mocks keeps a spy of one test
// from reaching the next.
afterEach(async () => {
  jest.restoreAllMocks();
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'checkOuts.db' });
});

/**
 * `values` is spread last, so it can override each default, even `taken`. The row is stored as
 * given: a `consumed` passed here counts as booked earlier and has not lowered the shelf.
 */
const take = (id: string, taken: number | null, values: Partial<AssociatedProductRow> = {}) =>
  AssociatedProducts.saveEntityLocally({
    associatedProductID: id,
    associationID: 'task',
    assignmentCollectionID: 'collection',
    productID: 'belt',
    stockroomPartID: 'shelf',
    consumed: 0,
    billed: 0,
    checkedIn: 0,
    taken,
    ...values,
  });

/** What is billed and consumed of each row, and what is left at the place they came from. */
async function state() {
  // Deleted rows are read too, which lets a test show that they were left alone.
  const rows = await AssociatedProducts.db.getFilteredData<AssociatedProductRow>({
    table: AssociatedProducts,
  });
  // The `!` relies on the shelf that is saved before each test.
  const { quantity, reserved } = (await StockroomPartTable.getEntity('shelf'))!;
  return {
    used: Object.fromEntries(rows.map((row) => [row.associatedProductID, row.billed! + row.consumed!])),
    stock: [quantity, reserved],
  };
}

// The rows can give 0, 3, 4 and 5, in the order of their IDs. The bills of 5 and 3 make 8: 3 from
// 'partly back', 4 from 'whole' and 1 from 'without place'. Only 7 of these have a shelf to leave,
// hence 20 - 7 = 13 and 10 - 7 = 3. The collection matches in either case, a quantity in text is
// read as a number, and an unreadable quantity or a null collection bills nothing.
test('a billed quantity is spread over the rows, and leaves the stock once', async () => {
  const log = jest.spyOn(Console, 'debug');
  await take('nothing known', null, { checkedIn: 1 });
  await take('partly back', 4, { checkedIn: 1 });
  await take('whole', 4);
  await take('without place', 5, { stockroomPartID: null });
  await take('deleted', 9, { deleted: 1 });

  // Two line items of one collection must not bill the same parts.
  await AssociatedProducts.updateBilledValue([
    { assignmentCollectionID: 'collection', quantity: 5 },
    { assignmentCollectionID: 'COLLECTION', quantity: '3' as never },
    { assignmentCollectionID: 'collection', quantity: 'some' as never },
    { assignmentCollectionID: null, quantity: 9 },
  ]);
  const used = { 'nothing known': 0, 'partly back': 3, whole: 4, 'without place': 1, deleted: 0 };
  expect(await state()).toEqual({ used, stock: [13, 3] });
  expect(log).not.toHaveBeenCalled();

  // 'without place' has 4 left of its 5, so a bill of 6 raises it to 5 and lacks 2, which is
  // logged and not thrown.
  await AssociatedProducts.updateBilledValue([{ assignmentCollectionID: 'collection', quantity: 6 }]);
  expect((await state()).used['without place']).toBe(5);
  expect(log).toHaveBeenCalledWith('Billed Quantity remaining is larger than 0: 2');
  const { posts, patches } = await databaseService.getPostables();
  expect(posts).toEqual([]);
  // The first bill of 5 sets 3 and 2, the second raises 2 to 4 and adds 1, and the last one ends
  // at 5. Each patch holds the row's new total, not the difference.
  expect(patches.map((patch) => JSON.parse(String(patch.changes)).patch.changes)).toEqual(
    [3, 2, 4, 1, 5].map((billed) => ({ billed })),
  );
});

const complete = (taskID: string, completedOn: string | null = new Date().toISOString()) =>
  tables.Tasks.saveEntityLocally({ taskID, completedOn });

// The plans for 'belt' come to 0.5 + 2 = 2.5, without the deleted 0.25. With 3 each for 'oil' and
// 'elsewhere' that makes 8.5, so the stock goes from 20 to 11.5 and from 10 to 1.5. 'pin' is
// planned but was never taken, and changes nothing.
test('a completed task consumes its planned parts', async () => {
  await take('belt', 3);
  await take('oil', 3, { productID: 'oil' });
  await take('elsewhere', 3, { associationID: 'other' });
  // The ID is made of part and volume, so plans within one test must differ in one of them.
  const plan = (productID: string, totalVolumeUsed: number, deleted = 0) =>
    ProductUsage.saveEntityLocally({
      taskProductID: `${productID} ${totalVolumeUsed}`,
      taskID: 'task',
      productID,
      totalVolumeUsed,
      deleted,
    });
  await plan('belt', 0.5);
  // The server and this phone may spell the part differently.
  await plan('BELT', 2);
  await plan('belt', 0.25, 1);
  await plan('pin', 2);
  // A task without a completion time consumes nothing, even when it is asked to.
  await complete('task', null);
  await AssociatedProducts.updateConsumedValue([{ taskID: 'task' }]);
  expect((await state()).stock).toEqual([20, 10]);
  await complete('other');
  await complete('task');
  await AssociatedProducts.updateConsumedValue([{ taskID: 'other' }, { taskID: 'task' }]);
  // Nobody has planned the others: what was taken is their plan.
  expect(await state()).toEqual({ used: { belt: 2.5, oil: 3, elsewhere: 3 }, stock: [11.5, 1.5] });
  expect((await databaseService.getPostables()).patches).toHaveLength(3);
});

// With 3 of 5 consumed already, a plan of 3.5 books just the missing 0.5. At the end 1.5 is used
// instead of the initial 3, so the shelf has 1.5 more than at its start: 21.5 and 11.5.
test('what was told at a check-in to be used is not used again when the task is completed', async () => {
  await take('belt', 5, { consumed: 3 });
  await ProductUsage.saveEntityLocally({
    taskProductID: 'plan',
    taskID: 'task',
    productID: 'belt',
    totalVolumeUsed: 3.5,
  });
  await complete('task');
  await AssociatedProducts.updateConsumedValue([{ taskID: 'task' }]);
  expect(await state()).toEqual({ used: { belt: 3.5 }, stock: [19.5, 9.5] });
  // A correction of the plan says that more was used, or less.
  await ProductUsage.changeEntity('plan', { totalVolumeUsed: 4 });
  expect((await state()).used).toEqual({ belt: 4 });
  await ProductUsage.changeEntity('plan', { totalVolumeUsed: 1.5 });
  expect(await state()).toEqual({ used: { belt: 1.5 }, stock: [21.5, 11.5] });
});

// The rows have used 5 against a plan of 2. Lowering the plan by 1 gives back 1, not the 4 that
// would bring the use down to the new plan. The last row gives back first, so 'more' falls from 3
// to 2.
test('a corrected plan takes back only what it had booked', async () => {
  await take('belt', 2, { consumed: 2 });
  // Three more were told to be lost than are planned.
  await take('more', 4, { consumed: 3 });
  const plan = { taskProductID: 'plan', taskID: 'task', productID: 'belt', totalVolumeUsed: 2 };
  await ProductUsage.saveEntityLocally(plan);
  await complete('task');
  await ProductUsage.changeEntity('plan', { totalVolumeUsed: 1 });
  expect((await state()).used).toEqual({ belt: 2, more: 2 });
});

test.each<[string, number | null, Partial<AssociatedProductRow>[], number[], number[], (number | null)?]>([
  ['up to the plan, and a spare stays out', 2, [{ taken: 3 }], [2], [18, 8]],
  ['all that was taken, and perhaps others', 2, [{ taken: 1 }], [1], [19, 9]],
  ['up to the plan, and none of what came back', 2, [{ taken: 3, checkedIn: 2 }], [1], [19, 9], 1],
  ['what was taken, where nobody has planned it', null, [{ taken: 3, checkedIn: 1 }], [2], [18, 8]],
  [
    'less than was booked, once some came back',
    2,
    [{ taken: 2, consumed: 2, checkedIn: 1.5 }],
    [0.5],
    [21.5, 10],
    0.5,
  ],
  ['none, once all came back', 2, [{ taken: 2, consumed: 2, checkedIn: 2 }], [0], [22, 10], 0],
  ['others instead', 2, [{ taken: 2, consumed: 2, checkedIn: 1 }, { taken: 2 }], [1, 1], [20, 9]],
  ['more than the plan, if somebody says so', 2, [{ taken: 3, consumed: 3 }], [3], [20, 10]],
])('after news, a finished task has used %s', async (_, planned, rows, used, stock, said = planned) => {
  const plan = { taskProductID: 'plan', taskID: 'task', productID: 'belt', totalVolumeUsed: planned };
  if (planned) await ProductUsage.saveEntityLocally(plan);
  // Saved under rising IDs, so that the rows are served in the order in which the case lists them.
  for (const [index, row] of rows.entries()) await take(`row ${index}`, row.taken!, row);
  await complete('task');
  await AssociatedProducts.handleNews(['tasks', 'productUsage', 'associatedProducts']);
  expect(await state()).toEqual({
    used: Object.fromEntries(used.map((each, index) => [`row ${index}`, each])),
    stock,
  });
  expect((await ProductUsage.getEntity('plan'))?.totalVolumeUsed ?? null).toBe(said);
});

// The part is planned twice, 1 each, and the sum of both plans is checked. `consumed` already
// equals what was kept, so the stock must not move. If all came back, the plan stays at 2; here
// `consumed` starts at 0, unlike in the news case where it starts at 2 and the plan drops to 0.
test.each([
  ['what was kept', 1, 1],
  ['what was planned, if all came back: others may have served', 2, 2],
])('a completed task says that it has used %s', async (_, checkedIn, said) => {
  await ProductUsage.saveEntitiesLocally(
    ['first', 'second'].map((taskProductID) => ({
      taskProductID,
      taskID: 'task',
      productID: 'belt',
      totalVolumeUsed: 1,
    })),
  );
  // At a check-in somebody has said what became of each.
  await take('belt', 2, { checkedIn, consumed: 2 - checkedIn });
  await complete('task');
  await AssociatedProducts.updateConsumedValue([{ taskID: 'task' }]);
  const plans = await ProductUsage.getPlans('task', 'belt');
  expect(plans.reduce((sum, { totalVolumeUsed }) => sum + totalVolumeUsed!, 0)).toBe(said);
  expect(await state()).toEqual({ used: { belt: 2 - checkedIn }, stock: [20, 10] });
});

// Without a plan all 3 count as used. Correcting the total to 2 gives 1 back, which leaves 18 and
// 8, and moves the part from the unplanned list to the planned one.
test('a part that nobody has planned is listed, and whoever corrects it says how much of it was used', async () => {
  await tables.Products.saveEntityLocally({ productID: 'belt', name: 'Belt', deleted: 0 });
  await take('belt', 3);
  await complete('task');
  await AssociatedProducts.updateConsumedValue([{ taskID: 'task' }]);
  expect((await state()).used).toEqual({ belt: 3 });
  const [part] = await tables.Tasks.getUnplannedParts('task');
  expect(part).toMatchObject({ name: 'Belt', totalVolumeUsed: 3 });
  await ProductUsage.changeTotal(part!, 2);
  expect(await state()).toEqual({ used: { belt: 2 }, stock: [18, 8] });
  expect(await tables.Tasks.getUnplannedParts('task')).toEqual([]);
  expect(await tables.Tasks.getTaskProductList(['task'])).toMatchObject([{ totalVolumeUsed: 2 }]);
});

// Of the four tasks just 'new' is booked: 'old' was completed longer ago than `SETTLED_AFTER`,
// 'open' isn't completed, and the colleague's check-out came in by a merge, not by a change on
// this phone.
test('after news, what was taken on this phone for a task that somebody else has completed is used', async () => {
  const daysAgo = (days: number) => new Date(Date.now() - days * 86_400_000).toISOString();
  const news = ['tasks', 'productUsage', 'associatedProducts'];
  for (const [taskID, completedOn] of Object.entries({ new: daysAgo(1), old: daysAgo(100), open: null })) {
    await complete(taskID, completedOn);
    await ProductUsage.saveEntityLocally({
      taskProductID: taskID,
      taskID,
      productID: 'belt',
      totalVolumeUsed: 2,
    });
    await take(`for ${taskID}`, 3, { associationID: taskID });
  }
  await complete("a colleague's", daysAgo(1));
  await databaseService.mergeEntities({
    tableName: 'AssociatedProducts',
    entities: [
      { associatedProductID: 'not mine', associationID: "a colleague's", productID: 'belt', taken: 2 },
    ],
  });
  await ProductUsage.saveEntityLocally({
    taskProductID: 'theirs',
    taskID: "a colleague's",
    productID: 'belt',
    totalVolumeUsed: 2,
  });
  // News of tasks alone books nothing; the stock moves once all three tables are named.
  await AssociatedProducts.handleNews(['tasks']);
  expect((await state()).stock).toEqual([20, 10]);
  await AssociatedProducts.handleNews(news);
  // The second round must find nothing left to book, which the single patch below confirms.
  await AssociatedProducts.handleNews(news);
  expect(await state()).toEqual({
    used: { 'for new': 2, 'for old': 0, 'for open': 0, 'not mine': 0 },
    stock: [18, 8],
  });
  expect((await databaseService.getPostables()).patches).toHaveLength(1);
});

// The failure hits the first row's stock change. Its `billed` must then stay 0, so that row and
// shelf agree, while the second row is still billed, and the caller gets the error nonetheless.
test('a row that cannot be stored keeps its stock, and the others go on', async () => {
  await take('first', 2);
  await take('second', 2, { assignmentCollectionID: 'other' });
  jest.spyOn(StockroomPartTable, 'adjustStock').mockRejectedValueOnce(new Error('disk full'));
  const both = ['collection', 'other'].map((assignmentCollectionID) => ({
    assignmentCollectionID,
    quantity: 2,
  }));
  await expect(AssociatedProducts.updateBilledValue(both)).rejects.toThrow('disk full');
  expect(await state()).toEqual({ used: { first: 0, second: 2 }, stock: [18, 8] });
});

// In binary, 0.7 + 0.1 comes to slightly less than 0.8, so without rounding 'used up' would still
// seem to hold something. 'unknown' drops out because a comparison with a null `taken` is never
// true in SQL. A part that is no longer active is still listed, as long as some of it is out.
test('what was used or brought back to the last decimal is no longer out', async () => {
  await tables.Products.saveEntitiesLocally([
    { productID: 'belt', name: 'Belt', active: 1, description: 'V' },
    { productID: 'oil', name: 'Oil', active: 0 },
  ]);
  await tables.StockroomTable.saveEntityLocally({ stockroomID: 'main', name: 'Main' });
  await StockroomPartTable.saveEntityLocally({ stockroomPartID: 'shelf', stockroomID: 'main' });
  await take('used up', 0.8, { consumed: 0.7, checkedIn: 0.1 });
  await take('held', 0.8, { consumed: 0.7, updatedOn: 'then' });
  await take('unknown', null);
  await take('of an old part', 1, { productID: 'oil' });
  expect(await AssociatedProducts.getAssociatedProductViews('task')).toEqual([
    expect.objectContaining({
      associatedProductID: 'held',
      updatedOn: 'then',
      name: 'Belt',
      description: 'V',
      stockroomName: 'Main',
      stockroomID: 'main',
    }),
    expect.objectContaining({ associatedProductID: 'of an old part', name: 'Oil' }),
  ]);
});

// A plan finds check-outs by task and part, so just 'belt'; a line item finds them by its
// collection whatever the part, so 'oil' as well. Neither returns the deleted row.
test('check-outs are found by planned parts and by line items', async () => {
  await take('belt', 1);
  await take('oil', 1, { productID: 'oil' });
  await take('gone', 1, { deleted: 1 });
  await ProductUsage.saveEntityLocally({ taskProductID: 'plan', taskID: 'task', productID: 'belt' });
  await tables.Assignments.saveEntityLocally({ assignmentID: 'item', assignmentCollectionID: 'collection' });
  const ids = (rows: AssociatedProductRow[]) => rows.map((row) => row.associatedProductID);
  expect(ids(await AssociatedProducts.getAssociatedProductsForTaskProducts(['plan']))).toEqual(['belt']);
  expect(ids(await AssociatedProducts.getAssociatedProductsForAssignmentIDs(['item']))).toEqual([
    'belt',
    'oil',
  ]);
});
