// eslint-disable-next-line no-restricted-imports -- this is the one place
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import type { ComponentProps } from 'react';

import type { Routes } from './routes';
import { screenLayout } from './screenLayout';

/** A stack that takes only declared routes, each with the screen that declared it. Each screen fails by itself. */
export function createStack() {
  const { Navigator: Bare, Screen, Group } = createNativeStackNavigator<Routes>();
  const Navigator = (props: ComponentProps<typeof Bare>) => <Bare {...props} screenLayout={screenLayout} />;
  return { Navigator, Screen, Group };
}
