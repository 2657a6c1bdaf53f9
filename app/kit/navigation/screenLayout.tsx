import { useFocusEffect } from '@react-navigation/native';
import type { ReactElement } from 'react';

import { FailureBoundary } from '@/app/kit/layouts/FailureBoundary';
import { openScene } from '@/app/kit/windows/secondTouch';

interface LaidOutScreen {
  route: { name: string };
  navigation: { canGoBack(): boolean; goBack(): void };
  children: ReactElement;
}

function Scene(): null {
  useFocusEffect(openScene);
  return null;
}

/** Stands around each screen of a navigator, so that one which fails takes no other with it. */
export const screenLayout = ({ route, navigation, children }: LaidOutScreen) => (
  <FailureBoundary place={route.name} onClose={navigation.canGoBack() ? navigation.goBack : undefined}>
    <Scene />
    {children}
  </FailureBoundary>
);
