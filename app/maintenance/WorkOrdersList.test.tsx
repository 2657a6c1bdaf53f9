/*
 * Mounts the work order list in a real navigator and store over a test database, then changes
 * tables or filters underneath it and waits for the screen to follow. The cases cover due hours,
 * the day shown for completed work, and marks that must be dropped once their work order leaves
 * the list. Nothing is rendered a second time by hand, so the list itself has to notice each
 * change.
 */
import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { CompletedDateValue } from '@/app/constants/filterValues';
import { ReliabilityRoute } from '@/app/constants/routes';
import { FrequencyIDs } from '@/app/constants/seededIDs';
import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { createStack } from '@/app/kit/navigation/createStack';
import { store } from '@/app/store/store';
import { workOrderFilterInitialState } from '@/app/store/workOrderFiltersReducer';
import { tables } from '@/KorvaneLib/Database/registry';
import { currentAlert } from '@/platform/alerts';
import { haveTasks } from '@/testing/taskGround';
import { withDatabase } from '@/testing/withDatabase';
import { WorkOrdersList } from './WorkOrdersList';

withDatabase();
// The presses below follow each other at once, and none of them may be swallowed as a double tap.
doubleTap.interval = 0;

/**
 * Given params are spread over the default board, so a test names only what it is about.
 */
function show(params: Partial<RouteParams[typeof ReliabilityRoute.WORK_ORDERS]>) {
  const Stack = createStack();
  render(
    <Provider store={store}>
      <NavigationContainer>
        <Stack.Navigator>
          <Stack.Screen
            name={ReliabilityRoute.WORK_ORDERS}
            getComponent={() => WorkOrdersList}
            initialParams={{ boardID: 'board', ...params }}
          />
        </Stack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
}

test('corrected hours show at once in the list of a board that goes by them', async () => {
  await haveTasks({ taskID: 'grease' });
  // The text is the asset's hours minus `dueAt`: 100 − 80 gives the 20 at first, and 90 − 80 the
  // 10 after the correction.
  await tables.WorkOrders.changeEntity('wo', { assetID: 'pump', dueAt: 80 });
  show({ frequencyID: FrequencyIDs.FrequencyHours });
  await screen.findByText('20 hrs ago');
  await act(() => tables.Asset.changeEntity('pump', { hours: '90' }));
  await screen.findByText('10 hrs ago');
});

test('completed work shows the day of its last task, which a colleague may have added and done since', async () => {
  // Noon UTC is still March 4 in time zones from UTC−12 to UTC+11.
  await haveTasks({ taskID: 'grease', completedOn: '2025-03-04T12:00:00Z' });
  const stored = await tables.WorkOrders.getEntity('wo');
  // The row itself gets an earlier day than its task, so 'Mar 4' can't come from the row.
  await tables.WorkOrders.saveEntityLocally({ ...stored, completedOn: '2025-02-01T12:00:00Z' });
  const completedOnDate = { value: CompletedDateValue.CUSTOM, start: '2025-01-01', end: '2025-01-01' };
  show({ initialWorkOrderFilters: { ...workOrderFilterInitialState, completed: true, completedOnDate } });
  await screen.findByText('Completed Mar 4');
});

const hideOverdue = () => {
  fireEvent.press(screen.getByTestId('Workorder Filter Icon'));
  fireEvent(screen.getByRole('switch', { name: 'Show Overdue' }), 'valueChange', false);
  fireEvent.press(screen.getByTestId('Close'));
};
const change = (values: object) => act(() => tables.WorkOrders.changeEntity('wo', values));

// The last entry brings the work order back; null leaves the list empty when COMPLETE is pressed.
test.each<[string, () => unknown, (() => unknown) | null]>([
  ['the office closes', () => change({ closed: true }), null],
  ['the office closes and opens again', () => change({ closed: true }), () => change({ closed: false })],
  ['a filter hides', hideOverdue, null],
])('work that %s is no longer marked, or it would be completed unseen', async (_, leave, comeBack) => {
  await haveTasks({ taskID: 'grease' });
  await tables.TaskCompletionSettings.saveData([
    { taskCompletionSettingsID: 's', allowTaskStatusBulkEditing: true },
  ]);
  // Long past, so that the work counts as overdue and the filter case can hide it.
  await tables.WorkOrders.changeEntity('wo', { nextDue: '2020-01-01' });
  show({ frequencyID: FrequencyIDs.FrequencyDays });
  fireEvent(await screen.findByTestId('Service-workorder'), 'longPress');
  fireEvent.press(await screen.findByTestId('select'));
  // A search keeps the marks.
  fireEvent.changeText(screen.getByTestId('searchbar'), 'nothing');
  // Waiting for the empty list proves that the row was really gone before its mark is looked at
  // again.
  await screen.findByText('No Results Returned');
  fireEvent.changeText(screen.getByTestId('searchbar'), '');
  await screen.findByRole('checkbox', { checked: true });
  await leave();
  await screen.findByText('No Results Returned');
  if (comeBack) {
    await comeBack();
    await screen.findByTestId('Service-workorder');
  }
  // Selecting goes on without any mark, so the link is still in the header; pressing it must find
  // nothing to complete, even where the row is back on screen.
  fireEvent.press(screen.getByTestId('COMPLETE'));
  await waitFor(() => expect(currentAlert()?.title).toBe('No Selected Data'));
});
