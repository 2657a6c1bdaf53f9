/*
 * Runs the task form against a test database, from opening a stored task to reading the saved row.
 * It covers the conversion between the minutes in the table and the hours on the screen, and the
 * frequency of a task that is due by hours.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { store } from '@/app/store/store';
import { tables } from '@/KorvaneLib/Database/registry';
import { withDatabase } from '@/testing/withDatabase';
import { CreateEditComponentTaskScreen } from './CreateEditComponentTaskScreen';

withDatabase();

test('a typed duration counts in the unit beside it; a task that is due by its hours gets no days', async () => {
  await tables.TaskTypes.saveData([{ taskTypeID: 'check', description: 'Check' }]);
  await tables.MaintenanceMethods.saveData([{ maintenanceMethodTypeID: 'hand', description: 'By hand' }]);
  // With this flag at 0 the board's durations are shown and typed in hours.
  await tables.Boards.saveData([{ boardID: 'hours', name: 'Hours', isWorkedDurationMinutes: 0 }]);
  await tables.ComponentTasks.saveData([
    {
      componentTaskID: 'oil',
      taskTypeID: 'check',
      maintenanceMethodTypeID: 'hand',
      boardID: 'hours',
      taskDurationMinutes: 5,
      frequencyHours: 250,
    },
  ]);
  const saved = jest.fn();
  render(
    <Provider store={store}>
      <CreateEditComponentTaskScreen
        componentTaskID="oil"
        applicationTypeID="pump"
        onModalCancel={jest.fn()}
        onSavePressed={saved}
      />
    </Provider>,
  );
  // The form appears only after its task was read, so the first lookup has to wait; the later ones
  // needn't.
  const duration = await screen.findByTestId('Estimated Duration');
  // The stored 5 minutes are 5 / 60 = 0.083 hours, shown with two decimals.
  expect(duration.props.value).toBe('0.08');
  fireEvent.changeText(duration, '5');
  fireEvent.changeText(screen.getByTestId('Frequency'), '0');
  fireEvent.press(screen.getByTestId('Save'));
  await waitFor(() => expect(saved).toHaveBeenCalled());
  // The typed 5 now means hours, so 5 × 60 = 300 minutes are stored. The 0 typed as frequency must
  // leave the days at null, not 0.
  expect(await tables.ComponentTasks.getEntity('oil')).toMatchObject({
    taskDurationMinutes: 300,
    frequencyDays: null,
  });
});
