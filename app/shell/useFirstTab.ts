import { useEffect, useEffectEvent } from 'react';

import { switchTab } from '@/app/kit/navigation/switchTab';
import { useAppSelector } from '@/app/store/hooks';
import { navigationRef } from './navigationRef';

/**
 * Opens the user's first tab once there are tabs to choose from. Rearranging them later takes nobody away from where they
 * are.
 */
export function useFirstTab(hasTabs: boolean): void {
  const firstTab = useAppSelector((state) => state.menuSettings.initialRouteName);
  const open = useEffectEvent(() => {
    // A place in the bar can be empty.
    if (firstTab && navigationRef.getRootState()?.routeNames.includes(firstTab)) {
      switchTab(navigationRef, firstTab);
    }
  });
  const isKnown = firstTab !== null;
  useEffect(() => {
    if (hasTabs && isKnown) open();
  }, [hasTabs, isKnown]);
}
