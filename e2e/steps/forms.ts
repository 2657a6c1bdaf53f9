import type { App } from '@/e2e/appTest';

/** Answers a question that has a list to choose from. */
export async function pick(app: App, question: string, choice: string): Promise<void> {
  await app.page.getByRole('button', { name: `${question}, ` }).click();
  await app.byID('list').getByRole('button', { name: choice }).click();
  await app.byID('list').waitFor({ state: 'detached' });
}
