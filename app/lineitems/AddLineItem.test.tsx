/*
 * Fills in the line item form against a test database, changes the job's client between the pick
 * and the save, and checks the price handed to the caller.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import dayjs from 'dayjs';
import { Provider } from 'react-redux';

import { store } from '@/app/store/store';
import { tables } from '@/KorvaneLib/Database/registry';
import { storeJobWork } from '@/testing/jobWork';
import { withDatabase } from '@/testing/withDatabase';
import { AddLineItem } from './AddLineItem';

withDatabase();

test('a line item has the price of the client whom the office has named while it was filled in', async () => {
  const job = await storeJobWork();
  const { BillAsTypes, BillingUnitsOfMeasure, BillAsTypeRates, ClientBillAsTypeRates } = tables;
  const type = { billAsTypeID: 'fitter', name: 'Fitter', assignmentTypeID: 'labour', isActive: 1 };
  await BillAsTypes.saveEntityLocally({ ...type, includeInProductionSchedule: 1 });
  const unit = { billingUnitOfMeasureID: 'days' };
  await BillingUnitsOfMeasure.saveEntityLocally({ ...unit, name: 'days', active: 1 });
  const billAsTypeRateID = 'a day';
  // The general rate is 95. The client rate below points to it by the same ID and sets 88 for the
  // client "mill" alone.
  await BillAsTypeRates.saveEntityLocally({ ...unit, billAsTypeRateID, billAsTypeID: 'fitter', rate: 95 });
  await ClientBillAsTypeRates.saveEntityLocally({
    clientBillAsTypeRateID: 'of the mill',
    billAsTypeRateID,
    clientID: 'mill',
    rate: 88,
  });
  const closeModal = jest.fn();
  const form = (clientID: string | null) => (
    <Provider store={store}>
      <AddLineItem
        job={{ ...job, clientID }}
        initialStart={dayjs()}
        initialEnd={dayjs()}
        closeModal={closeModal}
      />
    </Provider>
  );
  render(form(job.clientID));
  fireEvent.press(await screen.findByTestId('Bill as Type'));
  fireEvent.press(await screen.findByText('Fitter - days'));
  // Only the job changes. The form stays mounted with its pick, which was read for the earlier
  // client, so the save has to look the price up again.
  screen.rerender(form('mill'));
  fireEvent.press(await screen.findByText(/^save$/i));
  await waitFor(() => expect(closeModal).toHaveBeenCalled());
  // The first argument of the first call is the entry. A rate of 95 here would mean that the
  // general rate was used.
  expect(closeModal.mock.calls[0][0].lineItem).toMatchObject({ clientID: 'mill', rate: 88 });
});
