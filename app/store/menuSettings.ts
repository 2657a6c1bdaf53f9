/*
 * Keeps the user's menu: the ordered areas, how many of them are tabs, and the route to start on.
 * The details come in together with one create action; later the order and the tab count can be
 * changed separately, and a reset empties the menu again.
 */
import {
  CREATE_TAB_MENU_DETAILS,
  RESET_TAB_MENU_DETAILS,
  SET_TAB_COUNT,
  SET_TAB_MENU_SETTINGS,
} from '@/app/constants/actionTypes';
import type { TabName } from '@/app/constants/routes';
import type { MenuSettingID } from '@/app/constants/tabs';

export interface MenuSettings {
  /** The areas that the user may see, in the user's order. */
  menuItems: MenuSettingID[];
  /** How many of the first ones are bottom tabs. */
  tabCount: number;
  /** The first tab, to which the app jumps once it is ready. */
  initialRouteName: TabName | null;
}

export type MenuSettingsAction =
  | { type: typeof CREATE_TAB_MENU_DETAILS; payload: MenuSettings }
  | { type: typeof SET_TAB_MENU_SETTINGS; payload: MenuSettingID[] }
  | { type: typeof SET_TAB_COUNT; payload: number }
  | { type: typeof RESET_TAB_MENU_DETAILS };

export function createMenuSettingsDetails(
  menuItems: MenuSettingID[],
  tabCount: number,
  initialRouteName: TabName | null,
): MenuSettingsAction {
  return { type: CREATE_TAB_MENU_DETAILS, payload: { menuItems, tabCount, initialRouteName } };
}

/**
 * Expects the complete list in its new order, as it takes the place of the old one.
 */
export function setMenuSettingsData(menuItems: MenuSettingID[]): MenuSettingsAction {
  return { type: SET_TAB_MENU_SETTINGS, payload: menuItems };
}

export function setTabCount(tabCount: number): MenuSettingsAction {
  return { type: SET_TAB_COUNT, payload: tabCount };
}

export function resetMenuSettingsDetails(): MenuSettingsAction {
  return { type: RESET_TAB_MENU_DETAILS };
}

/**
 * One shared object for the start and for resets, so it must not be mutated. An empty menu with 0
 * tabs is the state before the details were created.
 */
const initialState: MenuSettings = { menuItems: [], tabCount: 0, initialRouteName: null };

export function menuSettings(state: MenuSettings = initialState, action: MenuSettingsAction): MenuSettings {
  switch (action.type) {
    case CREATE_TAB_MENU_DETAILS:
      return action.payload;
    // `tabCount` isn't adjusted to the new list: with a count of 4, a list of 3 areas still leaves
    // 4 until `SET_TAB_COUNT` comes.
    case SET_TAB_MENU_SETTINGS:
      return { ...state, menuItems: action.payload };
    case SET_TAB_COUNT:
      return { ...state, tabCount: action.payload };
    case RESET_TAB_MENU_DETAILS:
      return initialState;
    default:
      return state;
  }
}
