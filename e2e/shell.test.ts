/*
 * Checks which screen wins when links, notifications, forms, an open scanner or a second window
 * compete. Links and notifications are fed into the running app with feed, and the tests then wait
 * for the screen or the selected tab that must follow.
 */
import { MenuSettingIDs } from '@/app/constants/tabs';
import { type App, appTest } from './appTest';
import { openTab } from './steps/tabs';
import { hasAllData, pressLogout, signIn } from './signIn';

/**
 * Gives no yes or no: it waits for the tab to be selected, and fails when that doesn't happen in
 * time.
 */
const isOpen = (app: App, tab: string) =>
  app.page.getByTestId(tab).and(app.page.locator('[aria-selected=true]')).waitFor();

appTest('a link that comes before the sign-in opens after the first download', async (app) => {
  await app.byID('username').waitFor();
  await app.feed('link', 'https://app.sample.test/r2/285cfc60-8940-44ec-a55b-c88b5c4d682e');
  await signIn(app, 'tech@sample.test');
  await hasAllData(app);
  await isOpen(app, 'toolstab');

  // Leaves the tools first, since otherwise the wait after the notification would be met by the
  // tab that was open already.
  await app.byID('hometab').click();
  await isOpen(app, 'hometab');
  await app.feed('push', { state: 'opened', notification: { title: 'New post' } });
  await isOpen(app, 'toolstab');
  await app.page.getByRole('heading', { name: 'Notifications' }).waitFor();
  await app.page.goBack();
  await pressLogout(app);
  await app.byID('username').waitFor();
});

appTest('a link waits for the form that is being filled in, but not for a scanned asset', async (app) => {
  const follow = (code: string) => app.feed('link', `https://app.sample.test/r2/${code}`);
  await signIn(app, 'tech@sample.test');
  await hasAllData(app);
  await follow('QR-INSPECTION');
  await app.sees('Walk-around');

  await follow('QR-EX-101');
  await app.sees('It opens as soon as you are done here.');
  // Leaving the form is all that releases the waiting link: the asset opens without the link being
  // sent again.
  await app.page.getByRole('button', { name: /^cancel$/i }).click();
  await app.sees('EX-101 - Tracked excavator');

  await app.feed('push', { state: 'opened', notification: { title: 'New post' } });
  await app.page.getByRole('heading', { name: 'Notifications' }).waitFor();
  await app.byID('Asset Details').first().waitFor({ state: 'detached' });
});

appTest('a scanner that has given way to a notification stays closed', async (app) => {
  await openTab(app, 'lead@sample.test', MenuSettingIDs.Reliability, 'maintenancetab');
  // Only a tools screen that is there already could take over the open scanner.
  await app.byID('toolstab').click();
  await isOpen(app, 'toolstab');
  await app.byID('maintenancetab').click();
  await app.byID('qrcode-scan').click();
  await app.page.getByRole('dialog').waitFor();

  await app.feed('push', { state: 'opened', notification: { title: 'New post' } });
  const heading = app.page.getByRole('heading', { name: 'Notifications' });
  await heading.waitFor();
  await app.page.goBack();
  // The heading has to be gone before the tab is changed, which shows that going back has taken
  // effect.
  await heading.waitFor({ state: 'hidden' });
  await app.byID('maintenancetab').click();
  await isOpen(app, 'maintenancetab');
  // This count is taken at once and doesn't wait, so the tab must be open before it.
  expect(await app.page.getByRole('dialog').count()).toBe(0);
});

appTest('a second window waits until the first one is closed', async (app) => {
  await signIn(app, 'tech@sample.test');
  await hasAllData(app);
  // A page of the same context shares its storage with the first, as two windows of one browser
  // do.
  const second = await app.context.newPage();
  await second.goto('/');
  await second.getByText('already open in another window').waitFor();

  // The first one goes on as if nothing had happened.
  await app.byID('timetab').click();
  await app.byID('hometab').click();
  // A bare number shows that the first window still gets its figures.
  await app.byID('Unfinished Jobs').getByText(/^\d+$/).waitFor();
  await app.page.close();
  // Works only now that the first window is closed, and leads to the home tab without another
  // sign-in.
  await second.getByTestId('Retry').click();
  await second.getByTestId('hometab').waitFor();
});
