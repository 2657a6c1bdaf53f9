/*
 * Follows parts from check-out to the signed ticket against a test database, and checks what is
 * missing, what gets billed and what the stock shows afterwards. Every test starts from the same
 * stored job, with the line item 'belt' in the draft, then changes rows or the draft and validates
 * or saves. The stock starts at 20 in 'belt bin' with 3 reserved: taking parts raises the reserve,
 * and billing them lowers both numbers. Rows written directly leave the stock alone, so the tests
 * adjust the reserve themselves where the numbers must fit.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { EntityTypeID } from '@/app/constants/entityTypes';
import { canCheckOut } from '@/app/lineitems/lists/listRules';
import { readParts } from '@/app/lineitems/lists/readParts';
import { readPicks } from '@/app/lineitems/useTicketPicks';
import { openJobCheckout, serveJob } from '@/app/parts/checkout/jobCheckout';
import { JobPartCheckoutModel } from '@/app/parts/checkout/JobPartCheckoutModel';
import {
  addPartActionCreator,
  updatePartLineItemQuantityActionCreator,
} from '@/app/store/serviceTicketActions';
import { store } from '@/app/store/store';
import { addCheckoutLocation, type CheckoutRow } from '@/app/widgets/parts/checkout/checkout';
import { checkoutInventory } from '@/app/widgets/parts/checkout/checkoutInventory';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { DatabaseBase } from '@/KorvaneLib/Database/DatabaseBase';
import { tables } from '@/KorvaneLib/Database/registry';
import { forceReachable } from '@/platform/reachability';
import { storeJobWork } from '@/testing/jobWork';
import { withDatabase } from '@/testing/withDatabase';
import { currentDraft, fillDraft } from './draft';
import { saveServiceTicket, whatIsMissing } from './saveServiceTicket';
import { validateCheckout } from './validateCheckout';

withDatabase();
doubleTap.interval = 0;
// A look for news would wait until that is known.
beforeAll(() => forceReachable(false));

const { Assignments, AssociatedProducts, StockroomPartTable } = tables;

// The job has to be stored before the draft can be filled from it. Saving a signature goes through
// the native bridge, which is replaced here by a fixed file name.
beforeEach(async () => {
  jest.spyOn(KorvaneNative, 'saveFile').mockResolvedValue('signature.png');
  await storeJobWork();
  fillDraft((await tables.Jobs.getEntity('job'))!, await readPicks('job', ['belt']));
});
afterEach(() => jest.restoreAllMocks());

/** The window in which the parts that a ticket still lacks are taken. Gives what is called once they are. */
function showMissing(missing: Parameters<typeof JobPartCheckoutModel>[0]['selectedProduct']) {
  // The window reports completion through this mock alone, so the caller waits for it before going
  // on.
  const checkedOut = jest.fn();
  render(
    <Provider store={store}>
      <JobPartCheckoutModel
        job={currentDraft().job}
        selectedProduct={missing}
        validateQuantities
        isFromServiceTicket
        cancelCheckoutEvent={jest.fn()}
        checkoutCompleteEvent={checkedOut}
      />
    </Provider>,
  );
  return checkedOut;
}

test('what has come back, or was billed before, must be taken again, if the part lies anywhere', async () => {
  // A null from validateCheckout, which means that nothing is missing, turns into undefined here.
  const missing = async () =>
    (await validateCheckout(currentDraft()))?.map(({ assignmentID }) => assignmentID);
  expect(await missing()).toBeUndefined();
  // Three are out and the ticket needs three; with one billed before, two are left to bill.
  await AssociatedProducts.changeEntity('taken', { billed: 1 });
  expect(await missing()).toEqual(['belt']);
  await AssociatedProducts.changeEntity('taken', { billed: 0 });
  await AssociatedProducts.changeEntity('taken', { checkedIn: 2 });
  expect(await missing()).toEqual(['belt']);
  // Just one belt is still out, but with 'depot' deleted there is no place to take more from, so
  // the ticket is let through.
  await tables.StockroomTable.saveEntityLocally({ stockroomID: 'depot', deleted: 1 });
  expect(await missing()).toBeUndefined();
});

test('no ticket bills what somebody has brought back while it was being saved', async () => {
  // Kept before the spy replaces it, so that the mock can still make a real signature record.
  const { getNewSignatureFile } = tables.File;
  // The signature is made after the first check for missing parts and before the transaction
  // opens. Bringing a belt back at this point passes the first check, so the one inside the
  // transaction has to catch it.
  jest.spyOn(tables.File, 'getNewSignatureFile').mockImplementationOnce(async (image) => {
    await AssociatedProducts.changeEntity('taken', { checkedIn: 1 });
    return getNewSignatureFile.call(tables.File, image);
  });
  // whatIsMissing turns the refusal into its line items and throws any other failure again, so an
  // unrelated error still fails the test.
  const save = () => saveServiceTicket(currentDraft(), true).catch(whatIsMissing);
  expect(await save()).toMatchObject([{ assignmentID: 'belt' }]);
  expect(await Assignments.getEntity('belt')).toMatchObject({ serviceTicketID: null });
  // Four taken less one brought back gives the three that are needed. The mock worked once, so the
  // second try meets no further return.
  await AssociatedProducts.changeEntity('taken', { taken: 4 });
  expect(await save()).toEqual(expect.any(String));
  expect(await AssociatedProducts.getEntity('taken')).toMatchObject({ taken: 4, billed: 3 });
});

/** Adds to the ticket a part of which 10 were typed, from a place. */
async function addTyped() {
  // This row is not stored yet: it lives in the draft until the ticket is saved, and its 10 are
  // what was typed, not what has left the bin.
  const typed = {
    ...(await AssociatedProducts.getNewRecord()),
    associatedProductID: 'typed',
    associationID: 'job',
    productID: 'v-belt',
    stockroomPartID: 'belt bin',
    requested: 10,
    taken: 10,
  };
  // The part lands behind 'belt', which is why the tests change its quantity at index 1.
  store.dispatch(
    addPartActionCreator({
      ...(await Assignments.getNewRecord()),
      jobID: 'job',
      quantity: 10,
      part: JSON.stringify({ productID: 'v-belt', name: 'V-belt' }),
      newAssignmentCollection: await tables.AssignmentCollections.getNewRecord(),
      associatedProducts: [typed],
    }),
  );
}

test('of what was typed for a new part, only what the ticket bills and nobody has taken before is taken', async () => {
  // The counts of what was used up are left out, so that the copies below start unspent.
  const { consumed, billed, checkedIn, ...before } = (await AssociatedProducts.getEntity('taken'))!;
  // Without a collection a row belongs to the job as a whole and can serve any of its line items.
  const ofJob = { ...before, assignmentCollectionID: null };
  await AssociatedProducts.saveEntitiesLocally([
    { ...ofJob, associatedProductID: 'before', taken: 2 },
    { ...ofJob, associatedProductID: 'asked for', taken: 0, requested: 2 },
  ]);
  // Stands for the two belts of 'before', whose row was written without touching the stock.
  await StockroomPartTable.adjustStock('belt bin', { reserved: 2 });
  await addTyped();
  store.dispatch(updatePartLineItemQuantityActionCreator(1, '3'));
  expect(await validateCheckout(currentDraft())).toBeNull();
  await saveServiceTicket(currentDraft());
  // Billed are 3 for 'belt' and 3 for the new part, of which 2 come from 'before' and 1 from what
  // was typed. So 20 - 6 leaves 14, and the reserve of 3 + 2 + 1 falls to 0.
  expect(await StockroomPartTable.getEntity('belt bin')).toMatchObject({ quantity: 14, reserved: 0 });
  expect(await AssociatedProducts.getEntity('typed')).toMatchObject({ requested: 10, taken: 1, billed: 1 });
  // A request from which nothing was taken is neither used up nor removed by the ticket.
  expect(await AssociatedProducts.getEntity('asked for')).toMatchObject({ deleted: 0, requested: 2 });
});

test("what was taken in the ticket's own check-out stays out, whatever the ticket bills in the end", async () => {
  await addTyped();
  store.dispatch(updatePartLineItemQuantityActionCreator(1, '12'));
  const checkedOut = showMissing((await validateCheckout(currentDraft()))!);
  // The window offers the 10 that were typed against the 12 that the ticket now bills.
  await screen.findByText('10 of 12');
  fireEvent.changeText(screen.getAllByTestId('Quantity')[1]!, '12');
  fireEvent.press(screen.getByTestId('Submit'));
  await waitFor(() => expect(checkedOut).toHaveBeenCalled());
  screen.unmount();

  // Lowered after all 12 were taken, so one more is out than the ticket bills.
  store.dispatch(updatePartLineItemQuantityActionCreator(1, '11'));
  expect(await validateCheckout(currentDraft())).toBeNull();
  await saveServiceTicket(currentDraft());
  // 3 + 11 are billed, which leaves 6 of 20; of the 3 + 12 reserved, one stays out.
  expect(await StockroomPartTable.getEntity('belt bin')).toMatchObject({ quantity: 6, reserved: 1 });
});

test('what was taken for the job as a whole serves its line items in their order, and none of it moves', async () => {
  const belt = (await Assignments.getEntity('belt'))!;
  const more = { assignmentID: 'more', assignmentCollectionID: 'more belts', quantity: 5 };
  await Assignments.saveEntityLocally({ ...belt, ...more });
  const { billAsTypeID, billingUnitOfMeasureID } = belt;
  const rate = { billAsTypeRateID: 'price', billAsTypeID, billingUnitOfMeasureID, productID: 'v-belt' };
  await tables.BillAsTypeRates.saveEntityLocally(rate);
  // One was lost, and one more than is needed stays out for the job.
  const ofJob = { assignmentCollectionID: null, taken: 10, consumed: 1 };
  await AssociatedProducts.saveEntityLocally({ ...(await AssociatedProducts.getEntity('taken')), ...ofJob });
  // It was planned without a place, and the only one is that of what was taken.
  await AssociatedProducts.saveEntityLocally({
    associatedProductID: 'planned',
    associationID: 'job',
    assignmentCollectionID: 'more belts',
    productID: 'v-belt',
    requested: 5,
  });
  // Brings the reserve from 3 to 9, which is 10 taken less the one lost.
  await StockroomPartTable.adjustStock('belt bin', { reserved: 6 });

  const rows = await readParts('job', { assets: [], assignees: [], hideCompleted: false });
  // Nine are out: 'belt' is served its 3 first, then 'more' its 5, and one is left over.
  expect(rows.map(({ part }) => JSON.parse(part!).totalTaken)).toEqual([3, 5]);
  const entries = await openJobCheckout(rows, await serveJob('job'));
  expect(entries).toMatchObject([
    { quantity: 3, associatedProducts: [{ taken: 3, stockroomPartID: 'belt bin' }] },
    { quantity: 5, associatedProducts: [{ taken: 5, stockroomPartID: 'belt bin' }] },
  ]);
  // A colleague brings some back while the window is open.
  await AssociatedProducts.saveEntityLocally({
    ...(await AssociatedProducts.getEntity('taken')),
    checkedIn: 1,
  });
  // The entries were read before the return. Confirming them must leave no PATCH row, since the
  // job's own row already covers both line items.
  await checkoutInventory(entries);
  expect(await DatabaseBase.getFilteredData({ table: tables.PATCH })).toEqual([]);

  fillDraft((await tables.Jobs.getEntity('job'))!, await readPicks('job', ['belt', 'more']));
  // 10 less one lost and one brought back is exactly the 8 that both line items need.
  expect(await validateCheckout(currentDraft())).toBeNull();
  await saveServiceTicket(currentDraft());
  // Eight billed leave 12 of 20. The reserve falls from 9 to 1, as the return was written to its
  // row without the stock.
  expect(await StockroomPartTable.getEntity('belt bin')).toMatchObject({ quantity: 12, reserved: 1 });
  expect(await AssociatedProducts.getEntity('taken')).toMatchObject({ taken: 10, billed: 8 });
});

test('after the signature, what is taken for its line item is billed at once, and what is handed out for the job is not', async () => {
  // One of three was handed out before.
  const ofJob = { assignmentCollectionID: null, taken: 1, type: EntityTypeID.JOBS };
  await AssociatedProducts.saveEntityLocally({ ...(await AssociatedProducts.getEntity('taken')), ...ofJob });
  // Lowers the reserve from 3 to 1, to match the single belt that is now out.
  await StockroomPartTable.adjustStock('belt bin', { reserved: -2 });
  const rate = { billAsTypeRateID: 'price', productID: 'v-belt', billingUnitOfMeasureID: 'each' };
  const { billAsTypeID } = (await Assignments.getEntity('belt'))!;
  await tables.BillAsTypeRates.saveEntityLocally({ ...rate, billAsTypeID });
  // Saved without requiring check-out, so the ticket goes through with one of its three belts
  // taken and bills that one.
  await saveServiceTicket(currentDraft());
  const stock = async () => {
    const { quantity, reserved } = (await StockroomPartTable.getEntity('belt bin'))!;
    return [quantity, reserved];
  };
  // The number given is the new total of the row and not an addition: 2 and later 3 take one more
  // belt the second time.
  const take = (row: CheckoutRow, taken: number) =>
    checkoutInventory([{ associatedProducts: [{ ...row, taken, stockroomPartID: 'belt bin' }] }]);
  expect(await stock()).toEqual([19, 0]);

  const target = { type: EntityTypeID.JOBS, associationID: 'job', productID: 'v-belt' };
  await take(await addCheckoutLocation(target), 3);
  expect(await stock()).toEqual([19, 3]);
  // These three belong to the job and not to the signed line item, so they stay reserved and
  // unbilled.
  expect(await AssociatedProducts.getAssociatedProductViews('job')).toMatchObject([{ taken: 3, billed: 0 }]);

  const read = () => readParts('job', { assets: [], assignees: [], hideCompleted: false });
  const rows = await read();
  expect(rows.map(canCheckOut)).toEqual([true]);
  const [entry] = await openJobCheckout(rows, await serveJob('job'));
  // The line item still lacks two of its three, although three lie ready for the job.
  expect(entry).toMatchObject({ quantity: 2, associatedProducts: [{ taken: 2 }] });
  const row = entry!.associatedProducts[0]!;
  await take(row, 2);
  // Both are billed as they are taken, so the quantity drops by 2 while the reserve keeps the
  // job's 3.
  expect(await stock()).toEqual([17, 3]);
  expect((await read()).map(canCheckOut)).toEqual([false]);
  // One more is a spare.
  await take(row, 3);
  // The line item has its three by now, so the spare is reserved and not billed.
  expect(await stock()).toEqual([17, 4]);
});
