import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { readPicks } from '@/app/lineitems/useTicketPicks';
import { JobPartCheckoutModel } from '@/app/parts/checkout/JobPartCheckoutModel';
import {
  addPartActionCreator,
  updatePartLineItemQuantityActionCreator,
} from '@/app/store/serviceTicketActions';
import { store } from '@/app/store/store';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { tables } from '@/KorvaneLib/Database/registry';
import { storeJobWork } from '@/testing/jobWork';
import { withDatabase } from '@/testing/withDatabase';
import { currentDraft, fillDraft } from './draft';
import { saveServiceTicket } from './saveServiceTicket';
import { checkOutForTicket, validateCheckout } from './validateCheckout';

withDatabase();
doubleTap.interval = 0;

const { Assignments, AssociatedProducts, StockroomPartTable } = tables;

beforeEach(async () => {
  jest.spyOn(KorvaneNative, 'saveFile').mockResolvedValue('signature.png');
  await storeJobWork();
  await fillDraft((await tables.Jobs.getEntity('job'))!, await readPicks('job', ['belt']));
});
afterEach(() => jest.restoreAllMocks());

/** The window in which the parts that a ticket still lacks are taken. Gives what is called once they are. */
function showMissing(missing: Parameters<typeof JobPartCheckoutModel>[0]['selectedProduct']) {
  const checkedOut = jest.fn();
  render(
    <Provider store={store}>
      <JobPartCheckoutModel
        job={currentDraft().job}
        selectedProduct={missing}
        saveEntries={checkOutForTicket}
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
  expect(await validateCheckout(currentDraft())).toBeNull();
  await AssociatedProducts.changeEntity('taken', { billed: 1 });
  expect(await validateCheckout(currentDraft())).toMatchObject([{ productID: 'v-belt', quantity: 4 }]);
  await AssociatedProducts.changeEntity('taken', { billed: 0 });
  await AssociatedProducts.changeEntity('taken', { checkedIn: 2 });
  expect(await validateCheckout(currentDraft())).toMatchObject([{ productID: 'v-belt', quantity: 3 }]);
  await tables.StockroomTable.saveEntityLocally({ stockroomID: 'depot', deleted: 1 });
  expect(await validateCheckout(currentDraft())).toBeNull();
});

test('a part that is added as taken, and raised afterwards, asks for the rest', async () => {
  // Some of it was taken before, for the job as a whole.
  const before = {
    ...(await AssociatedProducts.getEntity('taken'))!,
    assignmentCollectionID: null,
    taken: 5,
  };
  await AssociatedProducts.saveEntitiesLocally([
    { ...before, associatedProductID: 'before' },
    { ...before, associatedProductID: 'asked for', taken: 0, requested: 2 },
  ]);
  await StockroomPartTable.adjustStock('belt bin', { reserved: 5 });
  const taken = {
    ...(await AssociatedProducts.getNewRecord()),
    associationID: 'job',
    productID: 'v-belt',
    stockroomPartID: 'belt bin',
    requested: 4,
    taken: 4,
  };
  store.dispatch(
    addPartActionCreator({
      ...(await Assignments.getNewRecord()),
      jobID: 'job',
      quantity: 4,
      part: JSON.stringify({ productID: 'v-belt', name: 'V-belt' }),
      newAssignmentCollection: await tables.AssignmentCollections.getNewRecord(),
      associatedProducts: [taken],
    }),
  );
  expect(await validateCheckout(currentDraft())).toBeNull();
  store.dispatch(updatePartLineItemQuantityActionCreator(1, '6'));

  const checkedOut = showMissing((await validateCheckout(currentDraft()))!);
  await screen.findByText('4 of 6');
  fireEvent.changeText(screen.getAllByTestId('Quantity')[1]!, '6');
  fireEvent.press(screen.getByTestId('Submit'));
  await waitFor(() => expect(checkedOut).toHaveBeenCalled());
  screen.unmount();

  expect(await validateCheckout(currentDraft())).toBeNull();
  await saveServiceTicket(currentDraft());
  expect(await StockroomPartTable.getEntity('belt bin')).toMatchObject({ quantity: 11, reserved: 0 });
  expect(await AssociatedProducts.getEntity('asked for')).toMatchObject({ deleted: 0, requested: 2 });
});

test('what was taken for the job as a whole serves its line items, and is not taken twice', async () => {
  const belt = (await Assignments.getEntity('belt'))!;
  const more = { assignmentID: 'more', assignmentCollectionID: 'more belts', quantity: 5 };
  await Assignments.saveEntityLocally({ ...belt, ...more });
  const { billAsTypeID, billingUnitOfMeasureID } = belt;
  const rate = { billAsTypeRateID: 'price', billAsTypeID, billingUnitOfMeasureID, productID: 'v-belt' };
  await tables.BillAsTypeRates.saveEntityLocally(rate);
  // One was lost, and one more than is needed stays out for the job.
  await AssociatedProducts.changeEntity('taken', { assignmentCollectionID: null, taken: 10, consumed: 1 });
  // It was planned without a place, and the only one is that of what was taken.
  await AssociatedProducts.saveEntityLocally({
    associatedProductID: 'planned',
    associationID: 'job',
    assignmentCollectionID: 'more belts',
    productID: 'v-belt',
    requested: 5,
  });
  await StockroomPartTable.adjustStock('belt bin', { reserved: 7 });
  await fillDraft((await tables.Jobs.getEntity('job'))!, await readPicks('job', ['belt', 'more']));
  const missing = (await validateCheckout(currentDraft()))!;
  expect(missing).toMatchObject([{ quantity: 3 }, { quantity: 5 }]);

  const checkedOut = showMissing(missing);
  await screen.findByText('3 of 3 each');
  await screen.findByText('5 of 5 each');
  fireEvent.press(screen.getByTestId('Submit'));
  await waitFor(() => expect(checkedOut).toHaveBeenCalled());
  screen.unmount();

  expect(await validateCheckout(currentDraft())).toBeNull();
  await saveServiceTicket(currentDraft());
  expect(await StockroomPartTable.getEntity('belt bin')).toMatchObject({ quantity: 12, reserved: 2 });
  expect(await AssociatedProducts.getEntity('taken')).toMatchObject({ taken: 2, consumed: 1 });
});
