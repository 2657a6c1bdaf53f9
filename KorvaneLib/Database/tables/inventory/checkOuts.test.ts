import { Console } from '@/KorvaneLib/bridges/Console';
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';
import type { AssociatedProductRow } from './AssociatedProductsTable';

const { AssociatedProducts, ProductUsage, StockroomPartTable } = tables;

beforeEach(async () => {
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'checkOuts.db' });
  await StockroomPartTable.saveEntityLocally({ stockroomPartID: 'shelf', quantity: 20, reserved: 10 });
});
afterEach(async () => {
  jest.restoreAllMocks();
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'checkOuts.db' });
});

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
  const rows = await AssociatedProducts.db.getFilteredData<AssociatedProductRow>({
    table: AssociatedProducts,
  });
  const { quantity, reserved } = (await StockroomPartTable.getEntity('shelf'))!;
  return {
    used: Object.fromEntries(rows.map((row) => [row.associatedProductID, row.billed! + row.consumed!])),
    stock: [quantity, reserved],
  };
}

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

  await AssociatedProducts.updateBilledValue([{ assignmentCollectionID: 'collection', quantity: 6 }]);
  expect((await state()).used['without place']).toBe(5);
  expect(log).toHaveBeenCalledWith('Billed Quantity remaining is larger than 0: 2');
  const { posts, patches } = await databaseService.getPostables();
  expect(posts).toEqual([]);
  expect(patches.map((patch) => JSON.parse(String(patch.changes)).patch.changes)).toEqual(
    [3, 2, 4, 1, 5].map((billed) => ({ billed })),
  );
});

test('a completed task consumes its planned parts', async () => {
  await take('belt', 3);
  await take('oil', 3, { productID: 'oil' });
  await take('elsewhere', 3, { associationID: 'other' });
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
  await AssociatedProducts.updateConsumedValue([{ taskID: 'other' }, { taskID: 'task' }]);
  expect(await state()).toEqual({ used: { belt: 2.5, oil: 0, elsewhere: 0 }, stock: [17.5, 7.5] });
  expect((await databaseService.getPostables()).patches).toHaveLength(1);
});

test('what was told at a check-in to be used is not used again when the task is completed', async () => {
  await take('belt', 5, { consumed: 3 });
  await ProductUsage.saveEntityLocally({
    taskProductID: 'plan',
    taskID: 'task',
    productID: 'belt',
    totalVolumeUsed: 3.5,
  });
  await AssociatedProducts.updateConsumedValue([{ taskID: 'task' }]);
  expect(await state()).toEqual({ used: { belt: 3.5 }, stock: [19.5, 9.5] });
});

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
