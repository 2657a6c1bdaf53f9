/*
 * Tests what is reached from the tools tab: its entries, the arrangement of the tabs, reports, and
 * documents with the profile. Each test starts with `openTools`, which signs in, waits for the
 * data and opens the tab. After that the tests differ in what they disturb: the order of the tabs,
 * the token of a report, or the connection.
 */
import { type App, appTest } from './appTest';
import { flawsOf } from './flaws';
import { hasAllData, signIn } from './signIn';
import { drag } from './steps/gestures';
import { openReport } from './steps/tools';
import { typeOver } from './steps/screen';

/**
 * `exact` has an effect on plain strings only; a regular expression matches as it is written.
 */
const button = (app: App, name: string | RegExp) => app.page.getByRole('button', { name, exact: true });
const heading = (app: App, name: string | RegExp) =>
  app.page.getByRole('heading', { name, exact: true }).first();

async function openTools(app: App): Promise<void> {
  await signIn(app, 'lead@sample.test');
  await hasAllData(app);
  await app.byID('toolstab').click();
}

appTest(
  'every entry of the tools opens its area, and the back key leads back',
  async (app) => {
    await openTools(app);
    await app.byID('Sync Now').waitFor();
    expect(await flawsOf(app)).toEqual([]);
    // With the count set to 1, Time and Maintenance are expected among the entries too, so the
    // loop can open them from here.
    await app.byID('Menu Settings').click();
    await app.byID('Tab Count').click();
    await app.page.getByRole('menuitem', { name: '1' }).click();
    await button(app, 'Done').click();

    const entries = [
      'Time',
      'Maintenance',
      'Jobs',
      'Dispatch',
      'Forms',
      'Documents',
      'Scanner',
      'Reports',
      'Certifications',
    ];
    entries.push(
      'Communication Hub',
      'File Manager',
      'Assets',
      'Asset Maps',
      'Inventory',
      'People',
      'Settings',
    );
    // This link stands for the tools screen: hidden means that an area has opened, visible that
    // the back key has returned.
    const link = app.byID('Menu Settings');
    for (const entry of entries) {
      await button(app, entry).click();
      // The scanner comes as a dialog, so the dialog itself is awaited and not the link's
      // disappearance.
      await (entry === 'Scanner'
        ? app.page.getByRole('dialog').waitFor()
        : link.waitFor({ state: 'hidden' }));
      await app.page.goBack();
      await link.waitFor();
    }
  },
  {},
  180_000,
);

appTest('the tabs stay as they were arranged, also after a restart', async (app) => {
  await openTools(app);
  await app.byID('Menu Settings').click();
  // Each element around the row's label matches `has` if it can take the focus. Outer ones come
  // first in the document, so the last is the innermost.
  await app.page
    .locator('[tabindex="0"]', { has: app.byID('tab-rm3') })
    .last()
    .focus();
  await app.page.keyboard.press('Alt+ArrowUp');
  const home = app.byID('tab-hm1');
  const top = async () => (await home.boundingBox())!.y;
  // The height before the scroll is kept, as the next wait needs something to compare with.
  const start = await top();
  // A finger that passes scrolls, one that rests takes the row along.
  await drag(app.byID('tab-dcm7'), [10, 10], [10, -50]);
  await app.until(async () => (await top()) < start - 30);
  // The rest of 500 milliseconds turns the same kind of drag from scrolling into moving the row,
  // which must end below the other one.
  await drag(home, [10, 10], [10, 70], { rest: 500 });
  await app.until(async () => (await top()) > (await app.byID('tab-rm3').boundingBox())!.y);
  // The count leaves out the tools tab: 2 gives the three tabs expected at the end.
  await app.byID('Tab Count').click();
  await app.page.getByRole('menuitem', { name: '2' }).click();
  await button(app, 'Done').click();
  await button(app, 'Time').waitFor();

  // The order is read only after the restart, so it must have been stored.
  await app.killAndReopen();
  await app.byID('maintenancetab').waitFor();
  const tabs = await app.page
    .locator('[role=tab][data-testid$=tab]')
    .evaluateAll((all) => all.map((tab) => tab.dataset.testid));
  expect(tabs).toEqual(['maintenancetab', 'hometab', 'toolstab']);
});

appTest('a report shows its pages, turns with the phone, and outlives its token', async (app) => {
  await openTools(app);
  // The first token has run out by the time it arrives.
  await app.page.route(
    '**/Reporting/Embedded/*',
    async (route) => {
      const answer = await (await route.fetch()).json();
      answer.results[0].embedToken.token = 'old.0';
      await route.fulfill({ json: answer });
    },
    { times: 1 },
  );
  const report = await openReport(app, 'Parts & cost');
  await report.getByText('By month').waitFor();
  await app.page.getByRole('tab', { name: 'By region' }).click();
  await report.getByText('By region').waitFor();
  await report.getByRole('img', { name: 'Bars' }).waitFor();
  // Wider than high, as on a phone turned sideways. The chart of the same page changes from bars
  // to columns.
  await app.page.setViewportSize({ width: 740, height: 360 });
  await report.getByRole('img', { name: 'Columns' }).waitFor();
});

appTest(
  'a document is fetched once and opens offline; a new address reaches the server at once',
  async (app) => {
    await openTools(app);
    await button(app, 'Documents').click();
    await button(app, /Safety/).click();
    await heading(app, 'Safety').waitFor();
    const open = async () => {
      // The wait starts before the press, or a page that opens at once could be missed.
      const opened = app.context.waitForEvent('page');
      await button(app, /Emergency numbers/).click();
      await (await opened).close();
    };
    await open();
    await app.goOffline();
    await app.page.goBack();
    // This document was not opened while there was a connection, so it must fail. That proves that
    // the later success comes from a stored copy.
    await button(app, /Welcome/).click();
    await app.sees('Unable to download file');
    await button(app, /OK/i).click();
    await button(app, /Safety/).click();
    await open();

    await app.goOnline();
    // Two steps back, from the folder to the documents and from there to the tools. The heading
    // between them makes sure that the first has finished.
    await app.page.goBack();
    await heading(app, 'Documents').waitFor();
    await app.page.goBack();
    await app.byID('profilebutton').click();
    await app.page.getByRole('menuitem', { name: 'View Profile' }).click();
    await app.byID('editProfileLabel').click();
    await typeOver(app.page.getByRole('textbox'), 'new.lead@sample.test');
    await app.byID('Save').click();
    await app.sees('Email Changed');
    await app.sees('new.lead@sample.test');
  },
);
