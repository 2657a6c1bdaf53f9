import type { App } from './appTest';

export async function signIn(app: App, userName: string, password = 'sample'): Promise<void> {
  await app.byID('username').fill(userName);
  await app.page.keyboard.press('Enter');
  await app.byID('password').fill(password);
  await app.page.keyboard.press('Enter');
}

/** Waits until the first download has brought everything. */
export async function hasAllData(app: App, timeout = 60_000): Promise<void> {
  const isHere = () => localStorage.getItem('isHardReset') === 'false';
  await app.page.waitForFunction(isHere, null, { timeout });
  await app.byID('toolstab').waitFor();
}
