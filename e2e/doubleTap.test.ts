/*
 * Taps quickly on real controls and checks that a double tap acts once, while taps that are meant
 * singly all count. The first and last scenarios use pairs of taps and look at which window, alert
 * or screen is left. The middle one does the opposite and demands that no quick tap is dropped.
 * Most of it runs on gallery pages, which need no sign-in.
 */
import type { Locator } from 'playwright-core';

import { MenuSettingIDs } from '@/app/constants/tabs';
import { appTest } from './appTest';
import { tapFast } from './steps/gestures';
import { inFront, press } from './steps/screen';
import { openTab } from './steps/tabs';

/** Taps twice, as many people do, and waits until all that this has begun is done. */
async function tapTwice(control: Locator, pause = 200): Promise<void> {
  await tapFast(control, { pause });
  // A wrong second press may show its effect late, so the state is read only after things have
  // settled.
  await control.page().waitForTimeout(700);
}

appTest('the second tap of a double one presses nothing that has opened or was uncovered', async (app) => {
  const { page } = app;
  await page.goto('/?gallery=Windows');
  await press(app, 'Open a window');
  // Compares the full list of open windows in order, so one window too many fails as well as one
  // too few.
  const titlesAre = (...titles: string[]) =>
    app.until(async () => (await page.getByText(/^Edit asset \d$/).allInnerTexts()).join() === titles.join());
  // The pauses between the taps are in milliseconds. Each round opens the second window and closes
  // it again, so the next round starts from the same single window. A second tap that got through
  // would open a third window, or close the first one too.
  for (const pause of [60, 200, 400]) {
    await tapTwice(page.getByText('Make').last(), pause);
    await titlesAre('Edit asset 1', 'Edit asset 2');
    await tapTwice(
      page
        .getByRole('dialog')
        .last()
        .getByText(/^cancel$/i),
      pause,
    );
    await titlesAre('Edit asset 1');
  }

  await page.goto('/?gallery=Menus');
  await tapTwice(app.byID('Centred'));
  await page.getByRole('menuitem').first().waitFor();

  await page.goto('/?gallery=Alerts');
  await press(app, 'Ask');
  // Deleting brings up the next alert, where the second tap could land. The alert that waited must
  // therefore still be there to be answered, and so must the one after it.
  await tapTwice(page.getByRole('alertdialog').getByText('Delete', { exact: true }));
  await tapTwice(page.getByRole('alertdialog', { name: 'This one waited' }).getByText('OK'));
  await page.getByRole('alertdialog', { name: 'This one, too' }).waitFor();
});

appTest('a counter and rows that are ticked quickly lose no tap', async (app) => {
  const { page } = app;
  await page.goto('/?gallery=Inputs');
  await tapFast(app.byID('Counter plus'), { times: 12, pause: 60 });
  await app.until(async () => (await app.byID('Counter').inputValue()) === '12');

  await page.goto('/?gallery=LongLists');
  const rows = app.byID('Work orders').getByRole('checkbox');
  // The places are measured beforehand, so that no measuring slows the taps down.
  const places = await Promise.all([0, 1, 2].map(async (row) => (await rows.nth(row).boundingBox())!));
  // At the lower edge of one, and at the upper edge of the next.
  for (const { x, y, height } of places) {
    // Three taps per row take it from off to on, off and on again. If one were lost, the row would
    // end unticked and the count below would stay under three.
    await page.touchscreen.tap(x + 150, y + 4);
    await page.touchscreen.tap(x + 150, y + height - 4);
    await page.touchscreen.tap(x + 150, y + height - 4);
  }
  await app.until(async () => (await rows.and(page.getByRole('checkbox', { checked: true })).count()) === 3);
});

appTest('a double tap goes back one screen, and leaves a tab at the screen where it was', async (app) => {
  const { page } = app;
  const isAt = (title: string | RegExp) =>
    page.getByRole('heading', { name: title }).filter({ visible: true }).waitFor();
  await openTab(app, 'lead@sample.test', MenuSettingIDs.Reliability, 'maintenancetab');
  await press(app, 'All Open');
  await press(app, /^Replace "A" belt/);
  await isAt('Replace "A" belt');
  await press(app, 'timetab');
  await tapTwice(app.byID('maintenancetab'));
  await isAt('Replace "A" belt');
  // One step back from the work order is the list; a second step would leave it.
  await tapTwice(inFront(app, 'Back'));
  await isAt('Work Orders');
});
