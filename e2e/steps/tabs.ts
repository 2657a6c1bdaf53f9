import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { type MenuSettingID, MenuSettingIDs } from '@/app/constants/tabs';
import type { App } from '@/e2e/appTest';
import { hasAllData, signIn } from '@/e2e/signIn';

/** Stores an order of the areas for everybody who may sign in. */
export async function arrangeAreas(app: App, areas: MenuSettingID[]): Promise<void> {
  const keys = app.server
    .company('1001')
    .rows('users')
    .map(({ userID }) => `${AsyncStorageKeys.TAB_MENU_ORDER}-${String(userID)}`);
  const order = JSON.stringify(areas);
  await app.page.evaluate((stored) => stored.keys.forEach((key) => localStorage.setItem(key, stored.order)), {
    keys,
    order,
  });
}

/** Signs in as somebody who has put an area into the tab bar, and goes there. */
export async function openTab(app: App, userName: string, area: MenuSettingID, tabID: string): Promise<void> {
  await arrangeAreas(app, [MenuSettingIDs.Home, area]);
  await signIn(app, userName);
  await hasAllData(app);
  await app.byID(tabID).click();
}

export const openForms = (app: App, userName: string) =>
  openTab(app, userName, MenuSettingIDs.Forms, 'formstab');
