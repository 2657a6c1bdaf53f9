import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { MenuSettingIDs } from '@/app/constants/tabs';
import type { App } from './appTest';
import { hasAllData, signIn } from './signIn';

/** Signs in as somebody who has put the forms into the tab bar, and goes there. */
export async function openForms(app: App, userName: string): Promise<void> {
  const keys = app.server
    .company('1001')
    .rows('users')
    .map(({ userID }) => `${AsyncStorageKeys.TAB_MENU_ORDER}-${String(userID)}`);
  const order = JSON.stringify([MenuSettingIDs.Home, MenuSettingIDs.Forms]);
  await app.page.evaluate((stored) => stored.keys.forEach((key) => localStorage.setItem(key, stored.order)), { keys, order });
  await signIn(app, userName);
  await hasAllData(app);
  await app.byID('formstab').click();
}
