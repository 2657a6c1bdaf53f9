/*
 * Opens the editor on a stored work order and checks two edits that amount to nothing. Choosing
 * the same board again must queue no change, and a custom field typed back to its old value must
 * let the window close without a question.
 */
import { act, fireEvent, render, screen, waitFor, within } from '@testing-library/react-native';
import { Modal } from 'react-native';
import { Provider } from 'react-redux';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { store } from '@/app/store/store';
import { tables } from '@/KorvaneLib/Database/registry';
import { currentAlert } from '@/platform/alerts';
import { haveTasks, queuedChanges } from '@/testing/taskGround';
import { withDatabase } from '@/testing/withDatabase';
import { CreateEditWorkOrder } from './CreateEditWorkOrder';

withDatabase();
doubleTap.interval = 0;

test('a second tap on the chosen board leaves the work order on it', async () => {
  await haveTasks();
  await tables.Boards.saveData([{ boardID: 'board', name: 'Line 1' }]);
  const close = jest.fn();
  render(
    <Provider store={store}>
      <CreateEditWorkOrder workOrder={{ workOrderID: 'wo' }} onModalCancel={close} />
    </Provider>,
  );
  fireEvent.press(await screen.findByTestId('Board Tab'));
  // The selected entry is the board that the work order is already on; tapping it takes the choice
  // away, and the form has to put the board back.
  fireEvent.press(await screen.findByRole('button', { selected: true }));
  await waitFor(() => expect(within(screen.getByTestId('Board Tab')).getByText('Line 1')).toBeTruthy());
  fireEvent.press(screen.getByTestId('Save'));
  await waitFor(() => expect(close).toHaveBeenCalled());
  // Saving went through, yet nothing differs from what was opened, so nothing may wait to be sent.
  expect(await queuedChanges()).toEqual([]);
});

test('a custom field that was typed back leaves nothing to ask about', async () => {
  await haveTasks();
  const customFieldID = 'site';
  await tables.CustomFields.saveData([{ customFieldID, name: 'Site', dataType: 'text' }]);
  await tables.CustomFieldConditions.saveData([
    { customFieldConditionID: '1', customFieldID, entityTypeID: EntityTypeID.WORK_ORDER },
  ]);
  const close = jest.fn();
  render(
    <Provider store={store}>
      <CreateEditWorkOrder workOrder={{ workOrderID: 'wo' }} onModalCancel={close} />
    </Provider>,
  );
  const site = await screen.findByTestId('Site');
  // Ends on the empty text that the field started with.
  for (const typed of ['Port', '']) {
    fireEvent.changeText(site, typed);
    fireEvent(site, 'blur');
  }
  // `requestClose` is what the Android back button sends to a modal. The async `act` lets pending
  // promises settle before the checks.
  await act(async () => fireEvent(screen.UNSAFE_getByType(Modal), 'requestClose'));
  expect(currentAlert()).toBeNull();
  expect(close).toHaveBeenCalled();
});
