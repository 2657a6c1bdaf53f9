/*
 * Wraps every screen of a navigator in a boundary that carries the route's name and, where going
 * back is possible, a way to close.
 */
import { useFocusEffect } from '@react-navigation/native';
import type { PropsWithChildren, ReactElement } from 'react';

import { FailureBoundary } from '@/app/kit/layouts/FailureBoundary';
import { openScene } from '@/app/kit/windows/secondTouch';
import { PlaceContext, useScreenPlace } from '@/app/kit/windows/useUnsavedInput';

interface LaidOutScreen {
  route: { name: string };
  navigation: { canGoBack(): boolean; goBack(): void };
  children: ReactElement;
}

/**
 * A component of its own, so that its hooks run beneath the boundary and a throw in them is caught
 * there too.
 */
function Scene({ children }: PropsWithChildren) {
  useFocusEffect(openScene);
  return <PlaceContext value={useScreenPlace()}>{children}</PlaceContext>;
}

/** Stands around each screen of a navigator, so that one which fails takes no other with it. */
export const screenLayout = ({ route, navigation, children }: LaidOutScreen) => (
  <FailureBoundary place={route.name} onClose={navigation.canGoBack() ? navigation.goBack : undefined}>
    <Scene>{children}</Scene>
  </FailureBoundary>
);
