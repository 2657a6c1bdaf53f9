import type { Page } from 'playwright-core';

interface Opened {
  page: Page;
}

export async function signIn({ page }: Opened, userName: string, password = 'sample'): Promise<void> {
  await page.getByTestId('username').fill(userName);
  await page.keyboard.press('Enter');
  await page.getByTestId('password').fill(password);
  await page.keyboard.press('Enter');
}

/** Waits until the first download has brought everything. */
export async function hasAllData({ page }: Opened, timeout = 60_000): Promise<void> {
  const isHere = () => localStorage.getItem('isHardReset') === 'false';
  await page.waitForFunction(isHere, null, { timeout });
  await page.getByTestId('toolstab').waitFor();
}
