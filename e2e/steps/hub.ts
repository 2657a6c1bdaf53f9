import type { Locator } from 'playwright-core';

import type { App } from '@/e2e/appTest';
import { tapFast } from './gestures';
import { inFront, typeInto } from './screen';

/** Writes "Check <an asset> today" in the hub, and gives the post. */
export async function postAboutAsset(app: App): Promise<Locator> {
  await app.byID('New Post').click();
  await typeInto(inFront(app, 'messagetext'), 'Check #');
  await app.byID('suggestion').getByText('Asset').click();
  // Many people tap twice; the field lies beneath.
  await tapFast(app.byID('suggestion').filter({ hasText: '-' }).first());
  await app.page.keyboard.type(' today');
  expect(await inFront(app, 'messagetext').inputValue()).toMatch(/^Check A \S+ today$/);
  await app.page.getByRole('button', { name: 'Save' }).click();
  const post = app.byID('post').filter({ visible: true, hasText: /Check A/ });
  await post.waitFor();
  return post;
}
