import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { act, render } from '@testing-library/react-native';

import { TrackEvent } from '@/app/constants/events';
import { type JobsRoute, TabRoute, TimeRoute } from '@/app/constants/routes';
import { trackedEvents } from '@/platform/analytics';
import { createStack } from './createStack';
import { reportMissingRoutes } from './reportMissingRoutes';
import type { Navigation, Routes, ScreenProps, StackParams } from './routes';
import { switchTab } from './switchTab';

declare global {
  interface RouteParams {
    'Test list': undefined;
    'Test details': { id: string; onDone?: (saved: boolean) => void };
    'Test stack': StackParams<'Test details', { fromTab?: boolean }>;
  }
}

const { Navigator, Screen } = createStack();
const List = (_: ScreenProps<'Test list'>) => null;
const Details = (_: ScreenProps<'Test details'>) => null;
const Inner = () => (
  <Navigator>
    <Screen name="Test list" getComponent={() => List} />
  </Navigator>
);

test('a route that no stack has reaches the event sink, once and without its parameters', () => {
  const complaints = jest.spyOn(console, 'error').mockImplementation();
  const navigation = createNavigationContainerRef<Routes>();
  render(
    <NavigationContainer ref={navigation} {...reportMissingRoutes}>
      <Navigator>
        <Screen name="Test list" getComponent={() => List} />
        <Screen name="Test stack" getComponent={() => Inner} />
      </Navigator>
    </NavigationContainer>,
  );
  const reportsOf = (move: () => void) => {
    trackedEvents.length = 0;
    act(move);
    return trackedEvents.map(({ name, properties }) => [name, properties]);
  };
  const missing = [[TrackEvent.MISSING_ROUTE_ERROR, { route: 'Test details' }]];
  const openInner = () => navigation.navigate('Test stack', { screen: 'Test details', params: { id: '1' } });

  expect(reportsOf(() => navigation.goBack())).toEqual([]);
  expect(reportsOf(() => navigation.navigate('Test details', { id: '1' }))).toEqual(missing);
  expect(reportsOf(openInner)).toEqual(missing);
  expect(reportsOf(() => navigation.navigate('Test list'))).toEqual([]);
  // Now that stack is there already.
  expect(reportsOf(openInner)).toEqual(missing);
  complaints.mockRestore();
});

/** Never runs: `npm run types` is its test. */
export function whatCompiles(navigation: Navigation) {
  navigation.push('Test details', { id: '1', onDone: (saved) => saved.valueOf() });
  navigation.push('Test stack');
  navigation.push('Test stack', { fromTab: false, screen: 'Test details', params: { id: '1' } });

  // @ts-expect-error -- an undeclared route
  navigation.push('Test detail', { id: '1' });
  // @ts-expect-error -- no parameters
  navigation.navigate('Test details');
  // @ts-expect-error -- a misspelt one
  navigation.navigate('Test details', { ID: '1' });
  // @ts-expect-error -- a surplus one
  navigation.push('Test details', { id: '1', name: 'Pump' });
  // @ts-expect-error -- a surplus one, inside a stack
  navigation.push('Test stack', { screen: 'Test details', params: { id: '1', name: 'Pump' } });
  // @ts-expect-error -- none, inside a stack
  navigation.push('Test stack', { screen: 'Test details' });
  // @ts-expect-error -- a screen at which the stack can't be opened
  navigation.push('Test stack', { screen: 'Test list' });
  // @ts-expect-error -- the parent checks too
  navigation.getParent()?.navigate('Test details');
  // @ts-expect-error -- no tab
  switchTab(navigation, 'Test list');
  // @ts-expect-error -- not this tab's parameter
  switchTab(navigation, TabRoute.HOME, { id: '1' });
  // @ts-expect-error -- namesakes are two routes
  const landing: typeof JobsRoute.LANDING = TimeRoute.LANDING;
  // @ts-expect-error -- the wrong screen
  return <Screen name="Test list" getComponent={() => Details} navigationKey={landing} />;
}
