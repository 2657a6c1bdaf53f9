import { type App, appTest } from './appTest';
import { hasAllData, pressLogout, signIn } from './signIn';
import { hold } from './steps/gestures';
import { press } from './steps/screen';

/** Leaves no room in the browser's storage, neither for files nor for short texts. */
async function fill(app: App): Promise<void> {
  const session = await app.context.newCDPSession(app.page);
  const { origin } = new URL(app.page.url());
  const { usage } = await app.page.evaluate(() => navigator.storage.estimate());
  await session.send('Storage.overrideQuotaForOrigin', { origin, quotaSize: usage });
  await app.page.evaluate(() => {
    for (let size = 4_000_000; size >= 1; size = Math.floor(size / 2)) {
      try {
        for (let at = 0; ; at += 1) localStorage.setItem(`full ${size} ${at}`, 'x'.repeat(size));
      } catch {
        // Smaller pieces may still fit.
      }
    }
  });
}

/** Puts a work order off. */
async function ignoreWorkOrder(app: App): Promise<void> {
  await app.byID('maintenancetab').click();
  await app.byID('All Open').click();
  await hold(app.byID('list').getByRole('button').first(), 'mouse');
  await app.byID('ignore').click();
  await app.byID('Ignore').click();
  await app.byID('ignore').waitFor({ state: 'hidden' });
}

appTest('on a full phone people sign out, and nobody is signed in at the next start', async (app) => {
  await signIn(app, 'lead@sample.test');
  await hasAllData(app);
  await press(app, 'toolstab');
  await fill(app);
  await pressLogout(app);
  await app.byID('username').waitFor();
  await app.killAndReopen();
  await app.byID('username').waitFor();
});

appTest('on a full phone work goes up, and a reset makes room', async (app) => {
  await signIn(app, 'lead@sample.test');
  await hasAllData(app);
  await app.goOffline();
  await ignoreWorkOrder(app);
  await fill(app);
  await app.goOnline();
  await app.until(() => app.server.received.length === 1);

  await press(app, 'toolstab');
  await press(app, 'settingsbutton');
  await press(app, 'Advanced');
  await press(app, 'Reset Data');
  await press(app, /^reset data$/i);
  // A browser counts the room of deleted data as free only when the page has ended.
  await app.sees('Save Error');
  await app.killAndReopen();
  await press(app, 'maintenancetab');
  await press(app, 'All Open');
  await app.byID('list').getByRole('button').first().waitFor();
  // The browser's engine reports some failed writes a second time, to nobody.
  expect(app.errors.splice(0).filter(({ name }) => name !== 'QuotaExceededError')).toEqual([]);
});
