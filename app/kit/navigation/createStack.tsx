// eslint-disable-next-line no-restricted-imports -- this is the one place
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { type ComponentProps, useContext } from 'react';

import { LayerContext } from '@/app/kit/windows/LayerContext';
import { rootLayer } from '@/app/kit/windows/rootLayer';
import { PlainStack } from './PlainStack';
import type { Routes } from './routes';
import { screenLayout } from './screenLayout';

/** A stack that takes only declared routes, each with the screen that declared it. Each screen fails by itself. */
export function createStack() {
  const { Navigator: Bare, Screen, Group } = createNativeStackNavigator<Routes>();
  function Navigator(props: ComponentProps<typeof Bare>) {
    const Stack = useContext(LayerContext) === rootLayer ? Bare : (PlainStack as typeof Bare);
    return <Stack {...props} screenLayout={screenLayout} />;
  }
  return { Navigator, Screen, Group };
}
