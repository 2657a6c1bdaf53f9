/*
 * Runs the download window against the real store, a test database and a forced connection state.
 * The helper begin fills the store with categories and starts a download, and show mounts the
 * window on it; begin has to come first. The tests then report finished lists, cut the connection
 * or start anew, and look at ticks, warnings and alerts.
 */
import { act, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { clearDownloading, setDownloading, setDownloadingCategories } from '@/app/store/downloading';
import { store } from '@/app/store/store';
import { getCategories } from '@/KorvaneLib/server/catalogue';
import { currentAlert } from '@/platform/alerts';
import { databaseService } from '@/platform/database';
import { forceReachable } from '@/platform/reachability';
import { storeMark } from '@/platform/syncAgent/ledger';
import { withDatabase } from '@/testing/withDatabase';
import { SyncingUIModal } from './SyncingUIModal';

withDatabase();
// The connection state outlives a test, so each one starts from a known one.
beforeEach(() => forceReachable(true));

/**
 * The flag is reversed on its way: a full download passes false to setDownloading, a partial one
 * true.
 */
const begin = (lists: string[], isFullSync: boolean) => {
  store.dispatch(setDownloadingCategories(getCategories(lists, isFullSync)));
  store.dispatch(setDownloading(!isFullSync));
};

const show = async (isBlockingUI: boolean) => {
  render(
    <Provider store={store}>
      <SyncingUIModal isBlockingUI={isBlockingUI} />
    </Provider>,
  );
  // Lets pending promises settle, so that what the window loads on mounting is there before the
  // test looks.
  await act(async () => undefined);
};

test('a category is through with its last list; what is missing at the end is told', async () => {
  begin(['jobs', 'assignments', 'timers'], false);
  await show(false);
  // The counts stay 1 and 3 on each call, so the ticks have to come from the names.
  const complete = (name: string) => act(() => void store.dispatch(setDownloading(true, 1, 3, name)));
  complete('jobs');
  expect(screen.queryByTestId('check-circle')).not.toBeOnTheScreen();
  complete('timers');
  expect(screen.getAllByTestId('check-circle')).toHaveLength(1);
  expect(screen.getByTestId('Continue in Background')).toBeTruthy();
  act(() => void store.dispatch(clearDownloading()));
  // Of the three lists only 'assignments' was never reported, which leaves one category with a
  // warning beside the ticked one.
  expect(screen.getAllByTestId('alert-circle')).toHaveLength(1);
  expect(screen.getByText(/^Sync was not completed/)).toBeTruthy();
  expect(screen.getByTestId('Done')).toBeTruthy();
});

test.each([
  [true, 'stays covered until it is back'],
  [false, 'can be used meanwhile'],
])('without a connection the app (blocking: %p) %s', async (isBlockingUI) => {
  begin([], true);
  await show(isBlockingUI);
  expect(screen.getByTestId('Reports')).toBeTruthy();
  // Only some people have them.
  expect(screen.queryByTestId('PM Charts')).not.toBeOnTheScreen();
  await act(async () => {
    forceReachable(false);
    // Real time passes here, so that work started by the lost connection is done before the store
    // is read.
    await new Promise((resolve) => setTimeout(resolve, 50));
  });
  // The blocking window keeps its download going without a connection, the other one gives it up.
  // Both show the alert.
  expect(store.getState().downloading.isDownloading).toBe(isBlockingUI);
  expect(currentAlert()?.title).toBe('Internet Disconnected');
  await act(async () => forceReachable(true));
  expect(currentAlert()).toBeNull();
});

test('what a first download has brought stays ticked, however often it begins anew', async () => {
  for (const list of getCategories([], true).find(({ label }) => label === 'Reports')!.modelObject)
    await storeMark(databaseService, list, 'mark');
  // Only the database knows that the Reports lists are done; no progress is dispatched for them.
  begin(['jobs'], true);
  await show(true);
  await screen.findByTestId('check-circle');
  await act(async () => {
    store.dispatch(clearDownloading(true));
    begin([], true);
  });
  expect(screen.getAllByTestId('check-circle')).toHaveLength(1);
  // Between two tries, when it may wait long for an upload, nothing has ended.
  act(() => void store.dispatch(clearDownloading()));
  expect(screen.queryByTestId('alert-circle')).not.toBeOnTheScreen();
  expect(screen.queryByText(/^Sync was not completed/)).not.toBeOnTheScreen();
});
