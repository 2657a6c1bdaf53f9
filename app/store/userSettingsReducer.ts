export const UserSettingActions = {
  SET_USER_SETTINGS: 'set_user_settings',
} as const;

type SettingText = string | null;

/** The user's settings by `settingID`. A setting with several rows holds the list of their values. */
export interface UserSettingsState {
  userSettings: Record<string, SettingText | SettingText[] | undefined>;
}

export interface UserSettingsAction {
  type: typeof UserSettingActions.SET_USER_SETTINGS;
  payload: UserSettingsState['userSettings'];
}

const initialState: UserSettingsState = { userSettings: {} };

export function userSettingsReducer(
  state: UserSettingsState = initialState,
  action: UserSettingsAction,
): UserSettingsState {
  return action.type === UserSettingActions.SET_USER_SETTINGS
    ? { ...state, userSettings: action.payload }
    : state;
}
