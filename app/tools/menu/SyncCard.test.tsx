/*
 * Drives SyncCard through what it listens to: the session, the connection, the upload agent's
 * events and the token refresh. The card is rendered with the real store and inside a navigator,
 * while the slow parts are spied on, so that each test decides when an upload or a renewal ends.
 */
import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { ToolsRoute } from '@/app/constants/routes';
import { createStack } from '@/app/kit/navigation/createStack';
import { store } from '@/app/store/store';
import { KorvaneNativePost } from '@/KorvaneLib/bridges/KorvaneNativePost';
import { Database } from '@/KorvaneLib/Database/Database';
import { currentSession, currentSessionSubject } from '@/KorvaneLib/Database/currentSession';
import Korvane from '@/KorvaneLib/server/Korvane';
import { currentAlert } from '@/platform/alerts';
import { forceReachable } from '@/platform/reachability';
import { postEvents } from '@/platform/uploadAgent';
import { withDatabase } from '@/testing/withDatabase';
import { SyncCard } from './SyncCard';

withDatabase();

const { Navigator, Screen } = createStack();

const DAY = 86_400_000;

const show = () =>
  render(
    <Provider store={store}>
      <NavigationContainer>
        <Navigator>
          <Screen name={ToolsRoute.TOOLS} component={SyncCard} />
        </Navigator>
      </NavigationContainer>
    </Provider>,
  );

/**
 * Spreads over the session that is already there, so one must exist. The two times decide its
 * state: enter(0, 0) expires in 1970 and has run out, while now until now plus DAY is valid.
 */
const enter = (from: number, until: number) =>
  currentSessionSubject.next({
    ...currentSession()!,
    userID: 'u1',
    shardID: '7',
    issued: new Date(from).toISOString(),
    expires: new Date(until).toISOString(),
    refreshExpiresIn: '1',
  });

test('a photo that goes up shows, and a tap tries it anew', async () => {
  forceReachable(true);
  enter(Date.now(), Date.now() + DAY);
  const isSending = jest.spyOn(KorvaneNativePost, 'isSendingContents').mockReturnValue(true);
  jest.spyOn(Database, 'countPending').mockResolvedValue(1);
  const tryAll = jest.spyOn(KorvaneNativePost, 'tryAll');
  show();
  const row = await screen.findByText('Pushing Changes');
  // Calls made before the tap are forgotten, so the expectation below can be met only by one that
  // follows it.
  tryAll.mockClear();
  fireEvent.press(row);
  await waitFor(() => expect(tryAll).toHaveBeenCalled());
  // The event carries no state for the card, which asks isSendingContents again when it arrives.
  // The mock therefore has to change first.
  isSending.mockReturnValue(false);
  act(() => postEvents.emit('PostAgent.contentSettled', { hasArrived: true }));
  await waitFor(() => expect(screen.queryByText('Pushing Changes')).not.toBeOnTheScreen());
});

test('Sync Now shows that it works while a session that has run out is renewed, and works again after a failure', async () => {
  forceReachable(true);
  enter(0, 0);
  // Takes the promise's reject once refreshToken is called, which keeps the renewal pending until
  // the test ends it.
  let fail = (_: Error) => {};
  const refresh = jest
    .spyOn(Korvane, 'refreshToken')
    .mockImplementation(() => new Promise((_, reject) => (fail = reject)));
  show();
  fireEvent.press(await screen.findByText('Sync Now'));
  // The second tap lands while the renewal is pending; the count of one below shows that it starts
  // no other.
  fireEvent.press(await screen.findByText('Syncing Changes'));
  await waitFor(() => expect(refresh).toHaveBeenCalledTimes(1));
  fail(new Error('Network Error'));
  await screen.findByText('Sync Now');
  await waitFor(() => expect(currentAlert()?.title).toBe('Authentication Failed'));
  // A valid session changes the status that the card watches, and that takes the alert back
  // without an answer.
  act(() => enter(Date.now(), Date.now() + DAY));
  await waitFor(() => expect(currentAlert()).toBeNull());
});
