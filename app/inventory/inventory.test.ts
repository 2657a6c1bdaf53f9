/*
 * Runs the inventory functions against a test database, from the part search through check-out and
 * check-in to job lists and purchase requests. Two parts are stored before each test, and the
 * tests add the rows they need. Several of them read rows first and change the stored ones
 * afterwards, to act out two people working at once; there the order of the steps is the point of
 * the test.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { store } from '@/app/store/store';
import { checkoutInventory } from '@/app/widgets/parts/checkout/checkoutInventory';
import { tables } from '@/KorvaneLib/Database/registry';
import Korvane from '@/KorvaneLib/server/Korvane';
import { withDatabase } from '@/testing/withDatabase';
import { newEntry } from './checking/checkOutEntries';
import { saveCheckIn } from './checking/saveCheckIn';
import { partFacts } from './details/partFacts';
import { readOtherJobs } from './pickers/jobLists';
import { readRequests } from './requests/requests';

withDatabase();
// Undoes the spy on `getOnlineData`, so its canned answers don't reach a later test.
afterEach(() => jest.restoreAllMocks());
beforeEach(() =>
  tables.Products.saveEntitiesLocally([
    { productID: 'pump', name: 'Pump Été', number: 'A-12', active: 1, deleted: 0 },
    { productID: 'other', name: 'Pump 100%', number: 'A-7', active: 1, deleted: 0 },
  ]),
);

// A blank search finds both parts. "pump 12" is matched word by word, "pump" in the name and "12"
// in the number A-12. Case is ignored for accented letters too, and "%" is a plain character: as a
// wildcard it would find both.
test.each([
  ['  ', ['other', 'pump']],
  ['pump 12', ['pump']],
  ['éTÉ', ['pump']],
  ['%', ['other']],
])('the search for "%s" finds its parts', async (searchText, ids) => {
  const found = await tables.Products.getProductsByFilters({}, { searchText });
  expect(found.map(({ productID }) => productID)).toEqual(ids);
});

test('stock figures come without binary noise, and a part that lies nowhere has none', async () => {
  const values = async (id: string) =>
    partFacts((await tables.Products.getProductDetails(id))!).map(({ value }) => value);
  await tables.StockroomPartTable.saveEntityLocally({
    stockroomPartID: 's',
    partID: 'pump',
    quantity: 1.2,
    reserved: 0.9,
    deleted: 0,
  });
  // Available, reserved and rating, in that order; the other facts aren't set. In binary, 1.2 -
  // 0.9 falls just short of 0.3, which the rounding hides.
  expect(await values('pump')).toEqual(['0.3', '0.90', '0']);
  expect(await values('other')).toEqual(['', '0', '0']);
});

/**
 * A row with 2 parts out and nothing accounted for. It has no id of its own, so each test must add
 * one.
 */
const checkOut = { associationID: 'task', productID: 'pump', taken: 2, checkedIn: 0, consumed: 0, billed: 0 };

test('a deleted check-out holds nothing to bring back', async () => {
  await tables.AssociatedProducts.saveEntitiesLocally(
    [0, 1].map((deleted) => ({ ...checkOut, associatedProductID: `row ${deleted}`, deleted })),
  );
  expect(await tables.AssociatedProducts.getAssociatedProductViews('task')).toMatchObject([
    { associatedProductID: 'row 0' },
  ]);
});

test('a check-out that the office has deleted meanwhile keeps no other part from coming back', async () => {
  const { AssociatedProducts } = tables;
  await AssociatedProducts.saveEntitiesLocally(
    ['kept', 'gone'].map((associatedProductID) => ({ ...checkOut, associatedProductID })),
  );
  const rows = await AssociatedProducts.getAssociatedProductViews('task');
  // Deleted after the rows were read, so `saveCheckIn` still gets "gone" and has to find out from
  // the stored row.
  await AssociatedProducts.saveEntityLocally({ ...checkOut, associatedProductID: 'gone', deleted: 1 });

  const refused = await saveCheckIn(rows, { gone: { checkedIn: 1 }, kept: { checkedIn: 2 } });
  expect(refused).toEqual([expect.stringContaining('Pump')]);
  // Both rows have left the list: one is deleted, and of the other both parts taken are back.
  expect(await AssociatedProducts.getAssociatedProductViews('task')).toEqual([]);
});

test('what two people bring back at once is counted for both, and a second submit for none', async () => {
  const { AssociatedProducts } = tables;
  await AssociatedProducts.saveEntityLocally({ ...checkOut, associatedProductID: 'out', taken: 3 });
  const rows = await AssociatedProducts.getAssociatedProductViews('task');
  // A colleague's 2 are stored after `rows` was read with 0. The first save adds 1 - 0 to the
  // stored 2, which makes 3. It also writes the count into `rows`, so the second save adds 1 - 1 =
  // 0.
  await AssociatedProducts.changeEntity('out', { checkedIn: 2 });
  await saveCheckIn(rows, { out: { checkedIn: 1 } });
  await saveCheckIn(rows, { out: { checkedIn: 1 } });
  expect(await AssociatedProducts.getEntity('out')).toMatchObject({ checkedIn: 3, consumed: 0 });
});

test('a spare part is offered where it was taken for, and comes back', async () => {
  const { AssociatedProducts, ProductUsage, StockroomPartTable, StockroomTable, Tasks } = tables;
  await Tasks.saveEntityLocally({ taskID: 'task', deleted: 0 });
  await StockroomTable.saveEntityLocally({ stockroomID: 'depot', deleted: 0 });
  const place = { stockroomPartID: 'shelf', stockroomID: 'depot', partID: 'pump', quantity: 20, deleted: 0 };
  await StockroomPartTable.saveEntityLocally(place);
  const plan = { taskProductID: 'plan', taskID: 'task', productID: 'pump', totalVolumeUsed: 2, deleted: 0 };
  await ProductUsage.saveEntityLocally(plan);

  const entry = await newEntry({ workOrder: {}, task: { taskID: 'task' } } as never, { productID: 'pump' });
  const [row] = entry.associatedProducts;
  // Takes 3 where the plan says 2, so one of them is spare. The shelf starts with 20.
  await checkoutInventory([
    { ...entry, associatedProducts: [{ ...row!, taken: 3, stockroomPartID: 'shelf' }] },
  ]);
  // Taking a part out doesn't change what the task plans to use.
  expect(await Tasks.getTaskProductList(['task'])).toMatchObject([{ totalVolumeUsed: 2 }]);
  // Kept from before the completion, to play the part of a check-in that was opened too early.
  const seenBefore = await AssociatedProducts.getAssociatedProductViews('task');
  await Tasks.changeEntity('task', { completedOn: new Date().toISOString() });
  await AssociatedProducts.updateConsumedValue([{ taskID: 'task' }]);
  // The completion uses the 2 that were planned: 20 - 2 = 18 remain, and the spare one is still
  // reserved.
  expect(await StockroomPartTable.getEntity('shelf')).toMatchObject({ quantity: 18, reserved: 1 });

  // Counts one more than the given rows show, so with old rows it still adds exactly one to what
  // is stored.
  const bringBack = async (rows: typeof seenBefore) =>
    saveCheckIn(rows, { [row!.associatedProductID]: { checkedIn: (rows[0]!.checkedIn ?? 0) + 1 } });
  const planned = async () => (await ProductUsage.getEntity('plan'))!.totalVolumeUsed;
  // The spare part comes back. That makes 2 used and 1 returned of the 3 taken, and the plan stays
  // at 2.
  await bringBack(await AssociatedProducts.getAssociatedProductViews('task'));
  expect(await planned()).toBe(2);
  // What counts as used can come back as well.
  expect(await AssociatedProducts.getAssociatedProductViews('task')).toMatchObject([
    { consumed: 2, checkedIn: 1 },
  ]);
  // Somebody had opened his check-in before the completion: what he brings wasn't used either, and the task says so.
  await bringBack(seenBefore);
  // The old rows show nothing returned, so their count of 1 is added to the stored 1. With 2 of 3
  // back, one can have been used.
  expect(await AssociatedProducts.getEntity(row!.associatedProductID)).toMatchObject({
    consumed: 1,
    checkedIn: 2,
  });
  expect(await planned()).toBe(1);
  // Now 1 of the 20 counts as used, which leaves 19.
  expect(await StockroomPartTable.getEntity('shelf')).toMatchObject({ quantity: 19 });
  // Who says otherwise in the finished task is believed, whatever else is taken for it.
  await ProductUsage.changeEntity('plan', { totalVolumeUsed: 3 });
  // Names another part, so the 3 entered for the pump must survive it.
  await AssociatedProducts.updateConsumedValue([{ taskID: 'task', productID: 'other' }]);
  expect(await planned()).toBe(3);
  // Reads the rows anew for each count, so the difference that `saveCheckIn` stores leads to
  // exactly the given numbers.
  const count = async (checkedIn: number, consumed: number) =>
    saveCheckIn(await AssociatedProducts.getAssociatedProductViews('task'), {
      [row!.associatedProductID]: { checkedIn, consumed },
    });
  // All 3 are back and none is used, so the task's own figure has to drop to 0.
  await count(3, 0);
  expect(await planned()).toBe(0);
  // Whatever was a mistake can be corrected.
  for (const used of [2, 3, 1]) {
    // A consumed count that is given outright changes the task's figure with it, upwards from 2 to
    // 3 as well as down to 1.
    await count(0, used);
    expect([
      await planned(),
      (await AssociatedProducts.getEntity(row!.associatedProductID))!.consumed,
    ]).toEqual([used, used]);
  }
});

test("the server's jobs are kept for when it doesn't answer, and cancelled ones are offered to no check-out", async () => {
  const names = async () =>
    (await readOtherJobs(undefined, { employeeID: 'me' }, true)).jobs.map(({ name }) => name);
  const moved = { jobID: 'moved', name: 'Moved' };
  await tables.JobsDispatch.saveEntityLocally(moved);
  const jobs = [
    { jobID: 'far', name: 'Far away' },
    { ...moved, cancelled: true },
  ];
  // The server answers once and gives null from then on. The first call leaves out the job that it
  // reports as cancelled, though the device has it stored; the second has to do with what was
  // kept.
  jest.spyOn(Korvane, 'getOnlineData').mockResolvedValueOnce({ jobs }).mockResolvedValue(null);
  expect(await names()).toEqual(['Far away']);
  expect(await names()).toEqual(['Far away']);
  // A cancellation known from the `Jobs` table alone is enough to take the job off the list.
  await tables.Jobs.saveEntityLocally({ jobID: 'far', cancelled: true });
  expect(await names()).toEqual([]);
});

test('a request is listed by its local day, also for a part without a unit', async () => {
  const request = { productID: 'pump', entityTypeID: EntityTypeID.REGIONS, createdByID: 'me' };
  // At +01:00 the first is from 00:30 on 2 March and the second from 00:30 on 3 March, though in
  // UTC they fall on the 1st and the 2nd.
  await tables.PurchaseOrderRequests.saveEntitiesLocally([
    { ...request, purchaseOrderRequestID: 'just after midnight', createdOn: '2024-03-01T23:30:00+00:00' },
    { ...request, purchaseOrderRequestID: 'next day', createdOn: '2024-03-02T23:30:00+00:00' },
  ]);
  const noon = '2024-03-02T12:00:00+01:00';
  // Start and end are the same noon, so a match shows that the whole local day is searched and not
  // that one moment.
  const requestedDate = { seededID: 'custom', displayValue: '', start: noon, end: noon };
  expect(
    await readRequests('me', { ...store.getState().purchaseOrderReqReducer, requestedDate }),
  ).toMatchObject([{ purchaseOrderRequestID: 'just after midnight', comments: [] }]);
});
