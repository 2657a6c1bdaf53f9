import { appTest } from './appTest';
import { hasAllData, signIn } from './signIn';

appTest('what is changed without a connection reaches the server later, once', async (app) => {
  await signIn(app, 'lead@sample.test');
  await hasAllData(app);
  await app.byID('maintenancetab').click();
  await app.byID('All Open').click();
  await app.goOffline();
  await app.byID('list').getByRole('button').first().click({ delay: 800 });
  await app.byID('ignore').click();
  await app.byID('Ignore').click();

  // The server takes the change, but the app doesn't hear of it and sends it again.
  app.server.faults.add({ kind: 'drop-after', path: 'MobileAsync/Data/' });
  await app.goOnline();
  const uploads = () => app.server.requests.filter(({ path }) => path === 'MobileAsync/Data/');
  while (uploads().length < 2) await app.page.waitForTimeout(50);
  expect(app.server.received.map(({ kind, entityType }) => [kind, entityType])).toEqual([
    ['change', 'WorkOrders'],
  ]);
});
