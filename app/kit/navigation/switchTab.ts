import { TabActions, type NavigationAction } from '@react-navigation/native';

interface Dispatcher {
  dispatch(action: NavigationAction): void;
}

/**
 * Brings a bottom tab to the front, from any screen. `params` may name a screen inside the tab, as
 * `{ screen, params }`.
 */
export function switchTab(navigation: Dispatcher, route: string, params?: object): void {
  navigation.dispatch(TabActions.jumpTo(route, params));
}
