/*
 * Opens the picker for a job with two line items, presses Bob and Save, and checks which unsaved
 * timers the close callback gets. The two cases differ in the hours that Bob's stored timer is
 * given beforehand.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { readPicks } from '@/app/lineitems/useTicketPicks';
import { store } from '@/app/store/store';
import { tables } from '@/KorvaneLib/Database/registry';
import { at, storeJobWork } from '@/testing/jobWork';
import { withDatabase } from '@/testing/withDatabase';
import { AddPeopleToLineItem } from './AddPeopleToLineItem';

withDatabase();

test.each([
  ['in the morning is added to the other line item alone', at(8), at(12), ['grind']],
  ['in the evening is added to both for the day', at(18), at(21), ['weld', 'grind']],
])('who is on one of two line items %s', async (_, start, end, expected) => {
  const job = await storeJobWork();
  // Bob's stored timer is on weld. At 8 to 12 it conflicts with the new timer there, so just grind
  // is left; at 18 to 21 nothing conflicts and he gets both.
  await tables.Timers.changeEntity("bob's", { start, end });
  const { selectedLabor } = await readPicks('job', ['weld', 'grind']);
  const onModalClosed = jest.fn();
  render(
    <Provider store={store}>
      <AddPeopleToLineItem job={job} lineItems={selectedLabor} onModalClosed={onModalClosed} />
    </Provider>,
  );
  fireEvent.press(await screen.findByText('Bob Lee'));
  fireEvent.press(screen.getByTestId('Save'));
  await waitFor(() => expect(onModalClosed).toHaveBeenCalled());
  expect(onModalClosed.mock.lastCall[0]).toMatchObject(
    expected.map((entityID) => ({ employeeID: 'bob', newTimerAssociations: [{ entityID }, {}] })),
  );
});
