/*
 * Takes the window of one asset through a selection while the database changes beneath it, and
 * checks which tasks end up completed. Of four tasks a, c and d are marked; then d moves to
 * another asset and b gets a new name. Only a and c may still count as marked.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { StackWindow } from '@/app/kit/navigation/StackWindow';
import { store } from '@/app/store/store';
import { tables } from '@/KorvaneLib/Database/registry';
import { haveTasks, queuedChanges } from '@/testing/taskGround';
import { withDatabase } from '@/testing/withDatabase';
import { WOTaskNavigator } from './WOTaskNavigator';

withDatabase();
// The presses below follow each other at once; with no interval to wait out, none is taken for a
// double tap.
doubleTap.interval = 0;

test("marks outlive a new read, and are completed though the work orders' tab was never opened", async () => {
  await haveTasks(
    ...['a', 'b', 'c', 'd'].map((taskID) => ({ taskID, assetID: 'pump', dueOn: '2020-01-01' })),
  );
  // Rows can be marked only where bulk editing is allowed.
  await tables.TaskCompletionSettings.saveEntityLocally({
    taskCompletionSettingsID: 's',
    allowTaskStatusBulkEditing: true,
  });
  render(
    <Provider store={store}>
      <StackWindow onClose={jest.fn()}>
        <WOTaskNavigator title="Pump" data={{ entityID: 'pump' }} onModalClose={jest.fn()} />
      </StackWindow>
    </Provider>,
  );
  await screen.findByTestId('Service-Complete');
  // The first mark goes through the long-press menu; after that a plain press is enough.
  fireEvent(screen.getByTestId('a-taskcell'), 'longPress');
  fireEvent.press(await screen.findByTestId('select'));
  fireEvent.press(await screen.findByTestId('c-taskcell'));
  fireEvent.press(await screen.findByTestId('d-taskcell'));
  // It goes to another machine.
  await act(() => tables.Tasks.saveEntityLocally({ taskID: 'd', assetID: 'fan' }));

  await act(async () =>
    tables.Tasks.saveEntityLocally({ ...(await tables.Tasks.getEntity('b')), description: 'renamed' }),
  );
  // The new name proves that the list has been read again since d left, so the two marks are
  // counted on fresh rows.
  await screen.findByTestId('renamed-taskcell');
  expect(screen.getAllByRole('checkbox', { checked: true })).toHaveLength(2);

  // The match also fixes the length of the array, so a queued change for d would fail the test.
  fireEvent.press(screen.getByTestId('Complete'));
  await waitFor(async () =>
    expect(await queuedChanges()).toMatchObject(['a', 'c'].map((id) => ({ id, boardColumnID: 'done' }))),
  );
  await waitFor(() => expect(screen.getAllByTestId('done')).toHaveLength(2));
});
