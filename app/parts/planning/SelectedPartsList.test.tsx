/*
 * Runs the planning window against a database and a real store, from picking a part to the result
 * handed to the save callback. The first test plans a part for a task from two places that can't
 * supply it, and goes through the alerts on the way. The second adds a part without any stockroom
 * to a job. Both wait for the picker to open by itself before they press a part in it.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { BILL_AS_TYPE_ID_DEFAULT_PART } from '@/app/constants/seededIDs';
import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { store } from '@/app/store/store';
import { DatabaseBase } from '@/KorvaneLib/Database/DatabaseBase';
import { tables } from '@/KorvaneLib/Database/registry';
import { getPartsForServiceTicket } from '@/KorvaneLib/Database/tables/billing/getPartsForServiceTicket';
import { getPartsListForTasks } from '@/KorvaneLib/Database/tables/inventory/getPartsListForTasks';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { withDatabase } from '@/testing/withDatabase';
import { SelectedPartsList } from './SelectedPartsList';

withDatabase();
// Without an interval, presses that follow each other at once aren't swallowed as double taps.
beforeEach(() => (doubleTap.interval = 0));

/**
 * The long timeout covers the delay before the picker opens and the queries that fill it.
 */
const press = async (testID: string) =>
  fireEvent.press(await screen.findByTestId(testID, {}, { timeout: 10_000 }));

/**
 * Alerts come up after asynchronous work, so the title is awaited first. The button is given by
 * its position in the alert, counted from 0.
 */
async function answer(title: string, button: number) {
  await waitFor(() => expect(currentAlert()?.title).toBe(title));
  const alert = currentAlert()!;
  await act(async () => answerAlert(alert, alert.buttons[button]!));
}

test('a part is planned in full, and what its places lack is requested', async () => {
  await tables.Products.saveEntityLocally({ productID: 'belt', name: 'Belt', active: 1, deleted: 0 });
  await tables.StockroomTable.saveEntitiesLocally(
    ['Main', 'Truck'].map((name) => ({ stockroomID: name, name, deleted: 0 })),
  );
  // Main has 1.2 - 0.9 = 0.3 available. Truck has 1 - 4 = -3, which counts as 0 when the shortage
  // is worked out.
  await tables.StockroomPartTable.saveEntitiesLocally([
    {
      stockroomPartID: 'main',
      stockroomID: 'Main',
      partID: 'belt',
      quantity: 1.2,
      reserved: 0.9,
      deleted: 0,
    },
    { stockroomPartID: 'truck', stockroomID: 'Truck', partID: 'belt', quantity: 1, reserved: 4, deleted: 0 },
  ]);
  const saved = jest.fn();
  render(
    <Provider store={store}>
      <SelectedPartsList
        entityTypeID={EntityTypeID.TASKS}
        associatedEntityTypeID="task"
        query={getPartsListForTasks('task')}
        onSelectedPartsListClose={jest.fn()}
        onSelectedPartsListSavePressed={saved}
      />
    </Provider>,
  );
  await press('Belt');
  const quantity = await screen.findByTestId('Quantity');
  // A lone point is no number, so nothing valid is requested and saving stops at the alert about
  // missing fields.
  fireEvent.changeText(quantity, '.');
  await press('Save');
  await answer('Error', 0);

  // The field takes 2 and refuses both the third decimal and the minus sign, so 2 must still stand
  // after all three.
  for (const typed of ['2', '2.345', '-2']) fireEvent.changeText(quantity, typed);
  expect(quantity.props.value).toBe('2');
  await press('Location Tab');
  await press('Main');
  await press('Add Location');
  await waitFor(() => expect(screen.getAllByTestId('Quantity')).toHaveLength(2));
  fireEvent.changeText(screen.getAllByTestId('Quantity')[1]!, '3');
  fireEvent.press(screen.getAllByTestId('Location Tab')[1]!);
  // Main already belongs to the first row. The second row has to refuse it before Truck is chosen.
  await press('Main');
  await answer('Duplicate Location', 0);
  fireEvent.press(screen.getAllByTestId('Location Tab')[1]!);
  await press('Truck');

  await press('Save');
  // Position 2 is the button that creates purchase requests, after adjusting and proceeding.
  await answer('Requested Quantity Greater Than Available Quantity', 2);
  await waitFor(() => expect(saved).toHaveBeenCalledTimes(1));
  // The usage is the sum of both rows, 2 + 3 = 5. The requests hold what each place lacks: 2 - 0.3
  // = 1.7 from Main and 3 - 0 = 3 from Truck.
  expect(saved.mock.calls[0][0]).toMatchObject({
    parts: [{ taskID: 'task', productID: 'belt', totalVolumeUsed: 5 }],
    por: [{ quantity: 1.7 }, { quantity: 3 }],
  });
  // The save callback is a bare mock, so these rows were stored before or without it.
  expect(await DatabaseBase.getFilteredData({ table: tables.AssociatedProducts })).toMatchObject([
    { stockroomPartID: 'main', requested: 2, taken: 0 },
    { stockroomPartID: 'truck', requested: 3, taken: 0 },
  ]);
}, 30_000);

test('a part that lies in no stockroom is added to a job without a place, and nothing is taken', async () => {
  await tables.Products.saveEntityLocally({ productID: 'arm', name: 'Arm', active: 1, deleted: 0 });
  await tables.BillAsTypes.saveEntityLocally({
    billAsTypeID: BILL_AS_TYPE_ID_DEFAULT_PART,
    isActive: 1,
    assignmentTypeID: 'part',
    includeInProductionSchedule: 0,
  });
  await tables.BillingUnitsOfMeasure.saveEntityLocally({
    billingUnitOfMeasureID: 'each',
    name: 'each',
    active: 1,
  });
  await tables.BillAsTypeRates.saveEntityLocally({
    billAsTypeRateID: 'arm',
    billAsTypeID: BILL_AS_TYPE_ID_DEFAULT_PART,
    billingUnitOfMeasureID: 'each',
    productID: 'arm',
  });
  const saved = jest.fn();
  render(
    <Provider store={store}>
      <SelectedPartsList
        entityTypeID={EntityTypeID.JOBS}
        associatedEntityTypeID="job"
        query={getPartsForServiceTicket()}
        locationRequired
        setCheckoutValue
        onSelectedPartsListClose={jest.fn()}
        onSelectedPartsListSavePressed={saved}
      />
    </Provider>,
  );
  // The title joins the product name and the unit of the rate, because the rate has the default
  // bill-as type.
  await press('Arm - each');
  fireEvent.changeText(await screen.findByTestId('Quantity'), '2');
  await press('Save');
  // No alert needs an answer here: a row without a stockroomPartID is left out of the shortages.
  await waitFor(() => expect(saved).toHaveBeenCalled());
  // Although setCheckoutValue is on, taken stays 0, since the row has no place to take from.
  expect(saved.mock.calls[0][0].parts).toMatchObject([
    {
      quantity: 2,
      associatedProducts: [{ requested: 2, taken: 0, billable: 1, billingUnitOfMeasureID: 'each' }],
    },
  ]);
});
