/*
 * Runs the job picker with the app's store and local tables, while two server calls are mocked.
 * One mounted picker goes through waiting, an empty answer, a search and a retry, so each step
 * builds on the state that the last one left.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { store } from '@/app/store/store';
import { tables } from '@/KorvaneLib/Database/registry';
import Korvane from '@/KorvaneLib/server/Korvane';
import { forceReachable } from '@/platform/reachability';
import { withDatabase } from '@/testing/withDatabase';
import { SelectJob } from './SelectJob';

withDatabase();

test("whoever waits for the server's list of jobs sees those of before; when none comes, that is told, and a search asks the server", async () => {
  forceReachable(true);
  await tables.JobsDispatch.saveEntitiesLocally([{ jobID: 'lent', name: 'Lent before' }]);
  // Replaced by the promise's own resolve below, so that the test decides when the first answer
  // comes.
  let answer = (_: null) => {};
  const getOnlineData = jest
    .spyOn(Korvane, 'getOnlineData')
    .mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  jest
    .spyOn(Korvane, 'getOnlineJobsBySearchText')
    .mockResolvedValue({ jobs: [{ jobID: 'far', name: 'Far away' }] });
  render(
    <Provider store={store}>
      <SelectJob onSelect={jest.fn()} />
    </Provider>,
  );
  await screen.findByText('Lent before');
  // Reachable but without jobs: the stored ones are then marked `areOld`, which brings up Retry.
  answer(null);
  const retry = await screen.findByText('Retry');
  fireEvent.changeText(screen.getByTestId('searchbar'), 'far');
  await screen.findByText('Far away');
  expect(screen.queryByText('Retry')).not.toBeOnTheScreen();

  fireEvent.changeText(screen.getByTestId('searchbar'), '');
  // Clearing the search doesn't fetch the list again, so this answer is still there for Retry.
  getOnlineData.mockResolvedValueOnce({ jobs: [{ jobID: 'near', name: 'Near by' }] });
  fireEvent.press(await screen.findByText('Retry'));
  await screen.findByText('Near by');
  expect(retry).not.toBeOnTheScreen();
});
