import type { Locator } from 'playwright-core';

import type { App } from '@/e2e/appTest';
import { inFront, typeInto } from './screen';

/** Writes "Check <an asset> today" in the hub, and gives the post. */
export async function postAboutAsset(app: App): Promise<Locator> {
  await app.byID('New Post').click();
  await typeInto(inFront(app, 'messagetext'), 'Check #');
  await app.byID('suggestion').getByText('Asset').click();
  await app.byID('suggestion').filter({ hasText: '-' }).first().click();
  await app.page.keyboard.type(' today');
  expect(await inFront(app, 'messagetext').inputValue()).toMatch(/^Check A \S+ today$/);
  await app.page.getByRole('button', { name: 'Save' }).click();
  const post = app.byID('post').filter({ visible: true, hasText: /Check A/ });
  await post.waitFor();
  return post;
}
