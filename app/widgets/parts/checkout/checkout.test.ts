/*
 * Takes check-outs through their whole course against a test database: stored rows are opened with
 * startCheckout, edited in memory as a screen would do it, and saved with checkoutInventory. Then
 * the rows, the stock and the queued records are read back. The entries are deliberately kept
 * across saves and across changes by others, because a save must count only the difference between
 * what was opened and what was typed. Stock is set up afresh before each test, with 10 of 20
 * reserved at each place, so expected figures are 10 plus or minus what moved.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { Refusal } from '@/app/constants/refusal';
import { DatabaseBase } from '@/KorvaneLib/Database/DatabaseBase';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssociatedProductRow } from '@/KorvaneLib/Database/tables/inventory/AssociatedProductsTable';
import { StockroomPartTable } from '@/KorvaneLib/Database/tables/inventory/StockroomPartTable';
import { withDatabase } from '@/testing/withDatabase';
import {
  addCheckoutLocation,
  type CheckoutEntry,
  type CheckoutLine,
  type CheckoutRow,
  deleteLastCheckoutLocation,
  isShort,
  startCheckout,
  takenAnew,
  validateCheckout,
} from './checkout';
import { checkoutInventory } from './checkoutInventory';

withDatabase();
// The last test replaces a method on a shared prototype, which would otherwise stay replaced for
// whatever runs after it.
afterEach(() => jest.restoreAllMocks());
beforeEach(async () => {
  await tables.StockroomTable.saveEntityLocally({ stockroomID: 'depot' });
  // Two places hold the belt and one the oil. 'made to order' is in none, which is what makes that
  // part lie nowhere.
  const places = { shelf: 'belt', truck: 'belt', tank: 'oil' };
  await tables.StockroomPartTable.saveEntitiesLocally(
    Object.entries(places).map(([stockroomPartID, partID]) => ({
      stockroomPartID,
      partID,
      stockroomID: 'depot',
      quantity: 20,
      reserved: 10,
    })),
  );
});

const target = { type: EntityTypeID.TASKS, associationID: 'task', productID: 'belt' };
const line = (quantity: number): CheckoutLine => ({ target, product: {}, quantity });

/**
 * Stores the rows as 'row 0', 'row 1' and so on, then opens the check-out. A row belongs to
 * `target` unless it overrides those fields itself.
 */
async function start(lines: CheckoutLine[], ...stored: Partial<AssociatedProductRow>[]) {
  const table = tables.AssociatedProducts;
  await table.saveEntitiesLocally(
    stored.map((row, index) => ({ ...target, associatedProductID: `row ${index}`, deleted: 0, ...row })),
  );
  const rows = await DatabaseBase.getFilteredData<AssociatedProductRow>({ table });
  // As the query does: once for each plan.
  return startCheckout(
    lines,
    lines.flatMap(() => rows),
  );
}

/**
 * Changes go by position, and a row without one stays as it is. `base` is untouched, so the save
 * still sees what was opened.
 */
const edit = (entry: CheckoutEntry, ...changes: Partial<CheckoutRow>[]): CheckoutEntry => ({
  ...entry,
  associatedProducts: entry.associatedProducts.map((row, index) => ({ ...row, ...changes[index] })),
});
/**
 * Shelf first, then truck.
 */
const reserved = () =>
  Promise.all(
    ['shelf', 'truck'].map(async (id) => (await tables.StockroomPartTable.getEntity(id))?.reserved),
  );

// Each case has a plan of 5. Asked for 3 and 4, the places give 3 and the remaining 2. Asked for 1
// and 2, they leave 2 over, which the first adds to its 1. In the last case something was taken
// already, so the plan no longer counts: the shelf row stays with 0, the second has 4 - 1 = 3, and
// the third, with neither place nor quantity, is dropped.
test.each<[string, Partial<AssociatedProductRow>[], number[]]>([
  ['nothing stored: the planned quantity', [], [5]],
  ['more planned than was asked for: the planned quantity', [{ taken: null, requested: 4 }], [5]],
  ['less planned than was asked for: the planned quantity', [{ taken: 0, requested: 7 }], [5]],
  [
    'a plan for two places: each its share of what is planned now',
    [
      { taken: 0, requested: 3 },
      { taken: 0, requested: 4 },
    ],
    [3, 2],
  ],
  [
    'a plan for two places that has grown: the rest from the first',
    [
      { taken: 0, requested: 1 },
      { taken: 0, requested: 2 },
    ],
    [3, 2],
  ],
  [
    'otherwise what was taken and has not come back, and nothing planned without a place',
    [
      { taken: 0, requested: 4, stockroomPartID: 'shelf' },
      { taken: 4, checkedIn: 1 },
      { taken: 0, requested: 4 },
    ],
    [0, 3],
  ],
])('a check-out starts, with %s', async (_, stored, taken) => {
  const [entry] = await start([line(5)], ...stored);
  expect(entry!.associatedProducts.map((row) => row.taken)).toEqual(taken);
});

// The line item's key is built from 'belts' and the job's row from 'job', so that row is not its
// own and it starts with a new one.
test('what is planned for a line item stands in though its job had taken some, which came back', async () => {
  const ofJob = { type: EntityTypeID.JOBS, associationID: 'job', productID: 'belt' };
  const planned = { ...line(4), target: { ...ofJob, assignmentCollectionID: 'belts' } };
  const [entry] = await start([planned], { ...ofJob, taken: 4, checkedIn: 4, stockroomPartID: 'truck' });
  expect(entry!.associatedProducts).toMatchObject([{ taken: 4, stockroomPartID: null }]);
});

test('a part that is planned twice is one entry, and its stock moves once', async () => {
  const entries = await start([line(2), line(3)], { taken: 2, stockroomPartID: 'shelf' });
  // `start` passes the stored row once for each line, so it arrives twice here and must be opened
  // once. Going from 2 to 5 then reserves 3.
  expect(entries).toMatchObject([{ quantity: 5, associatedProducts: [{ taken: 2 }] }]);
  await checkoutInventory([edit(entries[0]!, { taken: 5 })]);
  expect(await reserved()).toEqual([13, 10]);
});

// In floating point 0.7 + 0.1 falls just below 0.8, so the first case holds only if sums are
// rounded. Where one change is given, the truck row keeps its 1.
test.each<[Partial<CheckoutRow>[], boolean, boolean]>([
  [[{ taken: 0.7 }, { taken: 0.1 }], true, true],
  [[{ taken: 0.7 }, { taken: 0 }], true, false],
  [[{ taken: NaN }], false, false],
  [[{ taken: -1 }], false, false],
  [[{ stockroomPartID: null }], false, false],
])('%j of 0.8 is valid: %s, and enough: %s', async (changes, isValid, isEnough) => {
  const [entry] = await start(
    [line(0.8)],
    { taken: 1, stockroomPartID: 'shelf' },
    { taken: 1, stockroomPartID: 'truck' },
  );
  const entries = [edit(entry!, ...changes)];
  // Enough counts only for valid entries. The case without a place has 2 in total and still
  // expects false.
  const isAllTaken = validateCheckout(entries) && !entries.some(isShort);
  expect([validateCheckout(entries), isAllTaken]).toEqual([isValid, isEnough]);
});

test('a row that gets its first place reserves all; one that is stored is not removed', async () => {
  const [entry] = await start([line(5)], { taken: 3 }, { taken: 2, stockroomPartID: 'truck' });
  const added = await addCheckoutLocation(target);
  const withNew = { ...entry!, associatedProducts: [...entry!.associatedProducts, added] };
  // The first call drops the new row; the second finds a stored one last and changes nothing.
  const removed = deleteLastCheckoutLocation(deleteLastCheckoutLocation(withNew));
  expect(removed.associatedProducts).toHaveLength(2);
  // The quantity stays 3, but the row had no place before, so all 3 are reserved at the shelf.
  await checkoutInventory([edit(removed, { stockroomPartID: 'shelf' })]);
  expect(await reserved()).toEqual([13, 10]);
});

test('what is taken for a completed task is used at once, up to what it plans', async () => {
  await tables.Tasks.saveEntityLocally({ taskID: 'task', completedOn: '2024-03-05T10:00:00Z' });
  const plan = { taskProductID: 'plan', taskID: 'task', productID: 'belt', totalVolumeUsed: 2 };
  await tables.ProductUsage.saveEntityLocally(plan);
  const [entry] = await start([line(2)]);
  await checkoutInventory([edit(entry!, { taken: 3, stockroomPartID: 'shelf' })]);
  expect(await DatabaseBase.getFilteredData({ table: tables.AssociatedProducts })).toMatchObject([
    { taken: 3, consumed: 2 },
  ]);
  // Of the 3 taken, the 2 planned are used up and leave the stock: 20 - 2 = 18. The third stays
  // reserved: 10 + 3 - 2 = 11.
  expect(await tables.StockroomPartTable.getEntity('shelf')).toMatchObject({ quantity: 18, reserved: 11 });
});

test('what came back can be taken anew, and a part that lies nowhere asks for no place', async () => {
  const unknown = { ...line(2), target: { ...target, productID: 'made to order' } };
  const [belt, made] = await start([line(4), unknown], { taken: 4, checkedIn: 3, stockroomPartID: 'shelf' });
  // Of the belt 4 - 3 = 1 is still there, short of the 4 planned. The other part starts with 0
  // despite its plan of 2, so it needs no place.
  expect([isShort(belt!), validateCheckout([made!])]).toEqual([true, true]);
  expect(validateCheckout([edit(made!, { taken: 2 })])).toBe(false);
  // Booked without a place and left at 1, it equals its base and passes, whereas the 2 typed above
  // did not.
  const booked = { ...unknown.target, taken: 1 } as AssociatedProductRow;
  expect(validateCheckout(await startCheckout([unknown], [booked]))).toBe(true);
  const wanted = [{ taken: 4 }, { taken: 4, stockroomPartID: 'truck' }].map((change) =>
    takenAnew(edit(belt!, change).associatedProducts[0]!),
  );
  // One is there already, so the same place gives 3 more, while the truck would have to give all
  // 4.
  expect(wanted).toEqual([3, 4]);
  await checkoutInventory([edit(belt!, { taken: 4 }), made!]);
  expect(await reserved()).toEqual([13, 10]);
  const rows = await DatabaseBase.getFilteredData({ table: tables.AssociatedProducts });
  // The 3 taken anew are added to the 4 stored, and what came back stays counted. The part left at
  // 0 gets no row.
  expect(rows).toMatchObject([{ taken: 7, checkedIn: 3 }]);
});

// The numbers are what is typed, what is then stored as taken, and what the shelf has reserved.
// The line is signed, so `billed` is left out on opening and the first three cases open with 3 - 1
// = 2. Typing 3 adds 1. Typing 1 would give 2, but the 3 billed are the lower limit. Typing 0
// gives 1 and frees 2. In the last case 4 came back of 3, so it opens with 0, and typing 1 makes 4
// + 1 = 5.
test.each<[string, Partial<AssociatedProductRow>, number, number, number]>([
  ['one more is out after one came back of what a customer has signed for', { billed: 3 }, 3, 4, 10],
  ['less was taken, but not less than was billed', { billed: 3 }, 1, 3, 10],
  ['less was taken, and what came back was', { billed: 0 }, 0, 1, 8],
  ['what two have brought back was taken twice', { checkedIn: 4 }, 1, 5, 11],
])('%s', async (_, counts, typed, taken, held) => {
  const stored = { taken: 3, checkedIn: 1, stockroomPartID: 'shelf', ...counts };
  const [entry] = await start([{ ...line(3), isSigned: true }], stored);
  await checkoutInventory([edit(entry!, { taken: typed })]);
  expect(await tables.AssociatedProducts.getEntity('row 0')).toMatchObject({ taken });
  expect(await reserved()).toEqual([held, 10]);
});

test('a part that is left out asks for no place, and leaves no row', async () => {
  const [belt, oil] = await start([line(5), { ...line(1), target: { ...target, productID: 'oil' } }]);
  const entries = [edit(belt!, { taken: 2, stockroomPartID: 'shelf' }), edit(oil!, { taken: 0 })];
  expect(validateCheckout(entries)).toBe(true);
  await checkoutInventory(entries);
  const rows = await DatabaseBase.getFilteredData({ table: tables.AssociatedProducts });
  expect(rows).toMatchObject([{ productID: 'belt', taken: 2 }]);
});

test('what was downloaded while the check-out was open stays', async () => {
  const [entry] = await start([line(5)], { taken: 2, stockroomPartID: 'unknown here' });
  // Stands for a download: the stored row now has a return that the open entry knows nothing of.
  await tables.AssociatedProducts.saveEntityLocally({ ...entry!.associatedProducts[0], checkedIn: 1 });
  await checkoutInventory([edit(entry!, { taken: 4 })]);
  expect(await tables.AssociatedProducts.getEntity('row 0')).toMatchObject({ taken: 4, checkedIn: 1 });
  // Brought back, so it was taken.
  await checkoutInventory([edit(entry!, { taken: 0 })]);
  expect(await tables.AssociatedProducts.getEntity('row 0')).toMatchObject({ taken: 1, checkedIn: 1 });
});

test('what was taken here is added to what colleagues have done meanwhile, and counts once', async () => {
  const entries = await start(
    [line(5)],
    { taken: 2, stockroomPartID: 'shelf' },
    { taken: 1, stockroomPartID: 'truck' },
  );
  // The office has found out where it came from, and a colleague took 3 more.
  await tables.AssociatedProducts.changeEntity('row 0', { taken: 5, stockroomPartID: 'truck' });
  const edited = [edit(entries[0]!, { taken: 3 })];
  // Opened with 2 and set to 3, the row gains 1 on top of the 5 now stored. The second save of the
  // same entries must add nothing.
  await checkoutInventory(edited);
  await checkoutInventory(edited);
  expect(await DatabaseBase.getFilteredData({ table: tables.AssociatedProducts })).toMatchObject([
    { taken: 6, stockroomPartID: 'truck' },
    { taken: 1, stockroomPartID: 'truck' },
  ]);
  // Only the 1 taken here moves stock, and at the truck, where the row lies by now, not at the
  // shelf it was opened with.
  expect(await reserved()).toEqual([10, 11]);
  const changes = await DatabaseBase.getFilteredData<{ changes: string }>({ table: tables.PATCH });
  // The first record is the colleague's step from 2 to 5, the second this check-out's. The
  // repeated save queues none.
  expect(changes.map((record) => JSON.parse(record.changes).counts)).toEqual([{ taken: 3 }, { taken: 1 }]);
});

test('nothing is taken for a task that was deleted meanwhile', async () => {
  // Opened before the task is deleted, so the refusal has to come from the save itself.
  const entries = await start([line(5)]);
  await tables.Tasks.saveEntityLocally({ taskID: 'task', deleted: 1 });
  await expect(checkoutInventory(entries)).rejects.toThrow(Refusal);
});

test('a failed save leaves nothing, and further tries reserve once', async () => {
  const lines = [line(5), { ...line(1), target: { ...target, productID: 'oil' } }];
  const [belt, oil] = await start(lines);
  const entries = [edit(belt!, { stockroomPartID: 'shelf' }), edit(oil!, { stockroomPartID: 'truck' })];
  const queued = () => DatabaseBase.getFilteredData({ table: tables.POST });

  // Kept before the spy replaces it, so that the first call can still do the real work.
  const { adjustStock } = StockroomPartTable.prototype;
  jest
    .spyOn(StockroomPartTable.prototype, 'adjustStock')
    .mockImplementationOnce(adjustStock)
    .mockRejectedValueOnce(new Error('disk full'));
  // By now the first stock change has gone through and the second has failed, so the first must be
  // undone along with any queued record.
  await expect(checkoutInventory(entries)).rejects.toThrow('disk full');
  expect([await reserved(), await queued()]).toEqual([[10, 10], []]);

  await checkoutInventory(entries);
  // The same entries again, still marked as new: they must neither reserve twice nor queue more
  // than one record for each row.
  await checkoutInventory(entries);
  expect(await reserved()).toEqual([15, 11]);
  expect(await queued()).toHaveLength(2);
});
