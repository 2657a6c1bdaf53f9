import { createNavigationContainerRef, type NavigationContainerRef } from '@react-navigation/native';

import type { Routes } from '@/app/kit/navigation/routes';
import { isInputOnStack } from '@/app/kit/windows/openedWindows';
import { leaveUnasked } from '@/app/kit/windows/useUnsavedInput';

/** For what reaches the app from outside its screens. Ready while the tabs are there. */
export const navigationRef = createNavigationContainerRef<Routes>();

/** The `ref` of the app's container. Android may draw a new one before it ends the old, which then takes only itself away. */
export function holdNavigation(container: NavigationContainerRef<Routes> | null) {
  navigationRef.current = container;
  return () => {
    if (navigationRef.current === container) navigationRef.current = null;
  };
}

/** Where a screen holds input, all tabs begin anew at their first screens. */
export function discardInput(): void {
  const state = navigationRef.getRootState();
  if (!state || !isInputOnStack()) return;
  const firstScreens = { index: state.index, routes: state.routes.map(({ name }) => ({ name })) };
  leaveUnasked(() => navigationRef.resetRoot(firstScreens));
}
