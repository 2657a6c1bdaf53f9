import { store } from './store';
import { UserSettingActions, type UserSettingsState } from './userSettingsReducer';

/** Puts the user's setting rows into the store, in place of those that it held. */
export function setUserSettingsReducer(
  rows?: readonly { settingID: string | null; value: string | null }[] | null,
): void {
  const settings = new Map<string, string | null | (string | null)[]>();
  for (const { settingID, value } of rows ?? []) {
    const id = settingID ?? '';
    const held = settings.get(id);
    if (!settings.has(id)) settings.set(id, value);
    else settings.set(id, Array.isArray(held) ? [...held, value] : [held ?? null, value]);
  }
  const payload: UserSettingsState['userSettings'] = Object.fromEntries(settings);
  store.dispatch({ type: UserSettingActions.SET_USER_SETTINGS, payload });
}
