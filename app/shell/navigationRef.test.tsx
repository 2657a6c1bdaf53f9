/*
 * Mounts the same container twice and ends the older one last but one, to check that
 * `holdNavigation` clears the ref only for the container it holds.
 */
import { NavigationContainer } from '@react-navigation/native';
import { render } from '@testing-library/react-native';

import { ToolsRoute } from '@/app/constants/routes';
import { createStack } from '@/app/kit/navigation/createStack';
import { holdNavigation, navigationRef } from './navigationRef';

const Stack = createStack();
const Screen = () => null;
const App = () => (
  <NavigationContainer ref={holdNavigation}>
    <Stack.Navigator>
      <Stack.Screen name={ToolsRoute.TOOLS} component={Screen} />
    </Stack.Navigator>
  </NavigationContainer>
);

test('the old root, which Android ends after the new one has begun, leaves the way to the new one open', () => {
  const old = render(<App />);
  const newer = render(<App />);
  // By now the ref holds the newer container, so the old one's cleanup finds another and leaves
  // it.
  old.unmount();
  expect(navigationRef.isReady()).toBe(true);
  newer.unmount();
  expect(navigationRef.isReady()).toBe(false);
});
