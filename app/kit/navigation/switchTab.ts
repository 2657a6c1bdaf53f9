import { TabActions, type NavigationAction } from '@react-navigation/native';

import type { TabName } from '@/app/constants/routes';
import type { Routes } from './routes';

interface Dispatcher {
  dispatch(action: NavigationAction): void;
}

/**
 * Brings a bottom tab to the front, from any screen. `params` may name a screen inside the tab, as
 * `{ screen, params }`.
 */
export function switchTab<Name extends TabName>(
  navigation: Dispatcher,
  route: Name,
  params?: Routes[Name],
): void {
  navigation.dispatch(TabActions.jumpTo(route, params));
}
