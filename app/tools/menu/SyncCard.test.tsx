import { NavigationContainer } from '@react-navigation/native';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { ToolsRoute } from '@/app/constants/routes';
import { createStack } from '@/app/kit/navigation/createStack';
import { store } from '@/app/store/store';
import { currentSession, currentSessionSubject } from '@/KorvaneLib/Database/currentSession';
import Korvane from '@/KorvaneLib/server/Korvane';
import { currentAlert } from '@/platform/alerts';
import { forceReachable } from '@/platform/reachability';
import { withDatabase } from '@/testing/withDatabase';
import { SyncCard } from './SyncCard';

withDatabase();

const { Navigator, Screen } = createStack();

test('Sync Now shows that it works while a session that has run out is renewed, and works again after a failure', async () => {
  forceReachable(true);
  const past = new Date(0).toISOString();
  currentSessionSubject.next({ ...currentSession()!, issued: past, expires: past, refreshExpiresIn: '1' });
  let fail = (_: Error) => {};
  const refresh = jest
    .spyOn(Korvane, 'refreshToken')
    .mockImplementation(() => new Promise((_, reject) => (fail = reject)));
  render(
    <Provider store={store}>
      <NavigationContainer>
        <Navigator>
          <Screen name={ToolsRoute.TOOLS} component={SyncCard} />
        </Navigator>
      </NavigationContainer>
    </Provider>,
  );
  fireEvent.press(await screen.findByText('Sync Now'));
  fireEvent.press(await screen.findByText('Syncing Changes'));
  await waitFor(() => expect(refresh).toHaveBeenCalledTimes(1));
  fail(new Error('Network Error'));
  await screen.findByText('Sync Now');
  await waitFor(() => expect(currentAlert()?.title).toBe('Authentication Failed'));
});
