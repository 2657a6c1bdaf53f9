/*
 * Runs the status row of the task details against a test database: each test opens task "a", lets
 * a change arrive as if from the office, and picks a column. The order matters, since the screen
 * is opened with a view that was read before the change. The tests then check the stored row or
 * the alert, not just what is drawn.
 */
import { NavigationContainer } from '@react-navigation/native';
import {
  act,
  fireEvent,
  render,
  screen,
  waitFor,
  waitForElementToBeRemoved,
} from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { TaskRoute } from '@/app/constants/routes';
import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { createStack } from '@/app/kit/navigation/createStack';
import { store } from '@/app/store/store';
import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { TaskRow } from '@/KorvaneLib/Database/tables/maintenance/TasksTable';
import { currentAlert } from '@/platform/alerts';
import { haveTasks } from '@/testing/taskGround';
import { withDatabase } from '@/testing/withDatabase';
import { TaskDetails } from './TaskDetails';

withDatabase();
// The presses follow one another at once here, and with an interval they could be dropped as
// double taps.
doubleTap.interval = 0;

/**
 * Reads the stored row first and lays the changes over it, so that the fields not named keep their
 * values. Wrapped in `act`, as the open screen reacts to the write.
 */
const download = (changes: Partial<TaskRow>) =>
  act(async () => tables.Tasks.saveEntityLocally({ ...(await tables.Tasks.getEntity('a')), ...changes }));

/** Opens the details of task "a". What the office changes of it then comes while they are open. */
async function complete(task: Partial<TaskRow>, ofTheOffice: Partial<TaskRow> = {}, column = 'done') {
  await haveTasks({ taskID: 'a', ...task });
  // Read before the download below, so the route parameter is already out of date when the column
  // is picked.
  const [taskView] = await tables.Tasks.getTaskViewsByIDs(['a']);
  const Stack = createStack();
  render(
    <Provider store={store}>
      <NavigationContainer>
        <Stack.Navigator>
          <Stack.Screen
            name={TaskRoute.TASK_DETAILS}
            getComponent={() => TaskDetails}
            initialParams={{ taskView }}
          />
        </Stack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  await screen.findByTestId('Status Tab');
  await download(ofTheOffice);
  fireEvent.press(screen.getByTestId('Status Tab'));
  fireEvent.press(await screen.findByTestId(column));
}

test('an open task that stands in the complete column can be completed there', async () => {
  // The chosen column is the one the task stands in, but `completedOn` is unset, so `moveTo`
  // passes both early exits and opens the completion.
  await complete({ boardColumnID: 'done' });
  await waitFor(async () => expect((await tables.Tasks.getEntity('a'))?.completedOn).toBeTruthy());
});

test('who completes a task that the office has deleted meanwhile is told', async () => {
  await complete({}, { deleted: true });
  await waitFor(() => expect(currentAlert()?.message).toMatch(/deleted/));
  // Being told isn't enough: the window has to go as well, since no task is left to complete in
  // it.
  await waitFor(() => expect(Boolean(screen.queryByText('Complete Tasks'))).toBe(false));
});

test('what a colleague completes while the evidence is gathered stays as it is', async () => {
  // Asking for the date keeps the window open until Complete is pressed, which leaves time for the
  // colleague's change.
  await tables.TaskCompletionSettings.saveData([{ taskCompletionSettingsID: 's', completedDate: true }]);
  await complete({}, {}, 'billed');
  await screen.findByTestId('Day');
  // The colleague uses "done" while the person here has picked "billed", so an overwritten row
  // would show in the column as well as in the name.
  const ofColleague = { completedOn: serverTime(), completedByEmployeeID: 'bob', boardColumnID: 'done' };
  await download(ofColleague);
  fireEvent.press(screen.getByTestId('Complete'));
  // The row is compared only once the window has gone. Checked right after the press, it would
  // match simply because nothing had happened yet.
  await waitForElementToBeRemoved(() => screen.queryByTestId('Day'));
  expect(await tables.Tasks.getEntity('a')).toMatchObject(ofColleague);
});
