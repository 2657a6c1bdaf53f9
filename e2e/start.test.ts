/*
 * Passes once the app has put an element into its root, visible or not.
 */
import { appTest } from './appTest';

appTest('the app opens', async (app) => {
  await app.page.locator('#root > *').first().waitFor({ state: 'attached' });
});
