import type { App } from './appTest';
import { typeInto, typeOver } from './steps/screen';

/** The page may still hold who was there last. */
export async function signIn(app: App, userName: string, password = 'sample'): Promise<void> {
  await typeOver(app.byID('username'), userName);
  await app.page.keyboard.press('Enter');
  await typeInto(app.byID('password'), password);
  await app.page.keyboard.press('Enter');
}

/** Waits until the first download has brought everything. */
export async function hasAllData(app: App, timeout = 60_000): Promise<void> {
  const isHere = () =>
    localStorage.getItem(`isHardReset_${localStorage.shardID}-${localStorage.userID}`) === 'false';
  await app.page.waitForFunction(isHere, null, { timeout });
  await app.byID('toolstab').waitFor();
}

/** From the tools screen. */
export async function pressLogout(app: App): Promise<void> {
  await app.byID('profilebutton').click();
  await app.page.getByRole('menuitem', { name: 'Logout' }).click();
}
