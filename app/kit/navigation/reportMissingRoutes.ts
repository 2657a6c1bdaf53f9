import type { NavigationContainerProps, NavigationState, PartialState } from '@react-navigation/native';
import { Platform } from 'react-native';

import { TrackEvent } from '@/app/constants/events';
import { trackEvent } from '@/platform/analytics';

/** Names alone: parameters hold rows of the company. */
function report(route: string): void {
  trackEvent(TrackEvent.MISSING_ROUTE_ERROR, { route });
  // As if nobody had caught it: the console shows it, and a browser test fails.
  if (Platform.OS === 'web') reportError(new Error(`No stack within reach has the route "${route}".`));
}

const reported = new WeakSet<object>();

/** A stack that is opened at a screen which it lacks shows its first one, and tells nobody. */
function checkOpenedStacks(state: NavigationState | PartialState<NavigationState> | undefined): void {
  for (const { params, state: inner } of state?.routes ?? []) {
    if (params && 'screen' in params && typeof params.screen === 'string' && !reported.has(params)) {
      if (inner?.routeNames?.includes(params.screen) === false) {
        reported.add(params);
        report(params.screen);
      }
    }
    checkOpenedStacks(inner);
  }
}

/** For every navigation container. The compiler knows that a route is declared, but not which stacks mount it. */
export const reportMissingRoutes = {
  // Going back once too often names no route, and harms nobody.
  onUnhandledAction: ({ payload }) => {
    if (payload && 'name' in payload) report(String(payload.name));
  },
  onStateChange: checkOpenedStacks,
} satisfies Partial<NavigationContainerProps>;
