/*
 * Opens an area by way of the tab bar, whose order is written to the browser's storage before the
 * sign-in.
 */
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { type MenuSettingID, MenuSettingIDs } from '@/app/constants/tabs';
import type { App } from './appTest';
import { hasAllData, signIn } from './signIn';

/** Signs in as somebody who has put an area into the tab bar, and goes there. */
export async function openTab(app: App, userName: string, area: MenuSettingID, tabID: string): Promise<void> {
  // One key for each user of the company, so nobody has to look up whose ID belongs to `userName`.
  const keys = app.server
    .company('1001')
    .rows('users')
    .map(({ userID }) => `${AsyncStorageKeys.TAB_MENU_ORDER}-${String(userID)}`);
  const order = JSON.stringify([MenuSettingIDs.Home, area]);
  // The function runs in the page and sees only what is passed to it.
  await app.page.evaluate((stored) => stored.keys.forEach((key) => localStorage.setItem(key, stored.order)), {
    keys,
    order,
  });
  await signIn(app, userName);
  await hasAllData(app);
  await app.byID(tabID).click();
}

export const openForms = (app: App, userName: string) =>
  openTab(app, userName, MenuSettingIDs.Forms, 'formstab');
