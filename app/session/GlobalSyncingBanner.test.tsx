/*
 * Takes the banner through the real store and a forced connection state, and checks its wording
 * and when it draws nothing. Each step builds on the state the one before has left.
 */
import { act, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { setIsPendingPost } from '@/app/store/globalBannerStateReducer';
import { store } from '@/app/store/store';
import { forceReachable } from '@/platform/reachability';
import { GlobalSyncingBanner } from './GlobalSyncingBanner';

test('the banner counts what is pending, and shows only while something is', () => {
  render(
    <Provider store={store}>
      <GlobalSyncingBanner />
    </Provider>,
  );
  expect(screen.toJSON()).toBeNull();
  act(() => void store.dispatch(setIsPendingPost(true, 2, 5)));
  expect(screen.getByTestId('syncingChangesMessage')).toHaveTextContent('Syncing Changes 2/5');
  // Only the connection changes: 2 and 5 stay in the store, and the wording alone goes from
  // syncing to pending.
  act(() => forceReachable(false));
  expect(screen.getByTestId('syncingChangesMessage')).toHaveTextContent('Pending Changes 2/5');
  act(() => void store.dispatch(setIsPendingPost(false)));
  expect(screen.toJSON()).toBeNull();
});
