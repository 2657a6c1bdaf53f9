/*
 * Walks through planning maintenance on charts and groups in a running app, then compares what the
 * server has received with exact numbers. The first two scenarios reach their area through
 * downloadAndOpen, which signs in and fetches the chart data; the third comes in through a tab of
 * its own. Each step on the screen waits for a visible result before the next one starts, since
 * later steps build on the records made earlier. The closing counts come from count, which filters
 * the received messages by type.
 */
import { MenuSettingIDs } from '@/app/constants/tabs';
import { type App, appTest } from './appTest';
import { flawsOf } from './flaws';
import { arrangeAreas, openTab } from './steps/tabs';
import { hasAllData, signIn } from './signIn';
import { count, pickFirst } from './steps/chart';
import { choose, inFront, press, typeInto } from './steps/screen';

/** Opens an area of the tools tab that needs the chart data, which have to be downloaded for that. */
async function downloadAndOpen(app: App, area: string): Promise<void> {
  await signIn(app, 'lead@sample.test');
  await hasAllData(app);
  await app.byID('toolstab').click();
  const row = app.page.locator('[role=button]', { hasText: area });
  await row.click();
  // Read before the question is answered, because the wait below ends at the first difference from
  // this text. The row is a locator and is looked up anew on each use, so it may be drawn again in
  // between.
  const withDownloadIcon = await row.innerText();
  await choose(app, /^yes$/i);
  await app.until(async () => (await row.innerText()) !== withDownloadIcon);
  // A tap too soon after the first would count as a double one.
  await app.page.waitForTimeout(500);
  await row.click();
}

// The whole scenario runs once for each size. Only the first is upright, as 1100 > 800; in the
// second the list needs no opening or closing.
describe.each([
  { width: 800, height: 1100 },
  { width: 1100, height: 800 },
])('at $width by $height points', (viewport) => {
  const isUpright = viewport.height > viewport.width;

  // Clicks beside the drawer, 20 points from the right edge at half the height: (780, 550) in the
  // upright window.
  const closeList = (app: App) => app.page.mouse.click(viewport.width - 20, viewport.height / 2);

  /** Upright, the list is a drawer that has to be opened and closed. */
  async function pickInList(app: App, side: string, title: RegExp): Promise<void> {
    if (isUpright) await press(app, 'dock-left');
    await press(app, side);
    // Entries that are out of sight are left out, and a click demands exactly one match, so the
    // title must fit a single visible entry.
    await app.page.getByRole('radio').filter({ hasText: title, visible: true }).click();
    if (isUpright) await closeList(app);
  }

  appTest(
    "a component and a task added to a program are on the program's assets, and at the server once",
    async (app) => {
      await downloadAndOpen(app, 'PM Charting');
      await inFront(app, 'PM Chart').waitFor();
      // Upright, the list was drawn out of sight: it goes on below the edge all the same.
      if (isUpright) await press(app, 'dock-left');
      // Ends at 13 entries or more. The count includes entries that are not visible, so it also
      // grows while they are drawn outside the window.
      await app.until(async () => (await app.page.getByRole('radio').count()) > 12);
      if (isUpright) await closeList(app);
      await pickInList(app, 'Templates', /HX 320/);
      await inFront(app, 'Program Details').waitFor();
      expect(await flawsOf(app)).toEqual([]);

      await press(app, 'dots-vertical');
      await choose(app, 'Add Component');
      await pickFirst(app, 'Component Type');
      await typeInto(inFront(app, 'Description'), 'Boom pin');
      await typeInto(inFront(app, 'Quantity'), '2');
      await app.byID('Add').first().click();
      await inFront(app, 'Boom pin').waitFor();

      await app.byID('Add Task').filter({ visible: true }).first().click();
      // pickFirst returns only when the row's value no longer starts with a parenthesis, so one
      // choice has arrived before the next list is opened.
      for (const row of ['Task Type', 'Maintenance Method', 'Board']) await pickFirst(app, row);
      await typeInto(inFront(app, 'Frequency'), '2');
      await press(app, 'Frequency Unit');
      await choose(app, 'Weeks');
      await app.byID('Add').first().click();
      await app.sees('2 Weeks');
      // A section that is made on the way stays, and reaches the assets, also without the component.
      await press(app, 'dots-vertical');
      await choose(app, 'Add Component');
      await press(app, 'Section Tab');
      await press(app, 'New Section');
      await typeInto(inFront(app, 'Title'), 'Boom');
      await press(app, 'Save');
      await app.until(async () => (await inFront(app, 'Section Value').innerText()) === 'Boom');
      // Gives up the second component, so that only its section remains. That is why one program
      // component is expected at the end, while "Boom Components" must still show up on the asset.
      await press(app, 'Cancel');

      await press(app, 'Edit');
      await app.sees(/EX-101/);

      await pickInList(app, 'Assets', /EX-101/);
      await inFront(app, 'Boom Components').waitFor();
      await inFront(app, 'Boom pin').waitFor();
      await app.sees('2 Weeks');
      await app.byID('Apply Template').first().click();
      await inFront(app, "Driver's truck plan").waitFor();

      // Counts afresh on each call, in the order of these types, so index 3 stands for the
      // component tasks.
      const made = () =>
        ['programcomponent', 'programcomponenttask', 'component', 'componenttask'].map((type) =>
          count(app, `create-${type}`),
        );
      // Waits for at least three, while the comparison below wants exactly three: a record that
      // has been received twice by then fails the test instead of ending the wait unnoticed.
      await app.until(() => made()[3]! >= 3);
      expect(made()).toEqual([1, 1, 3, 3]);
    },
    { viewport },
  );
});

appTest(
  'an asset is put into a new group, and an unscheduled task on a route',
  async (app) => {
    // Only a stored order brings this area.
    const { Home, Time, Reliability, Production, PmSetup } = MenuSettingIDs;
    // Has to come before downloadAndOpen, which looks for the area's row by its text and could not
    // click it otherwise.
    await arrangeAreas(app, [Home, Time, Reliability, Production, PmSetup]);
    await downloadAndOpen(app, 'PM Setup');
    await inFront(app, 'Alder Ridge site').waitFor();
    expect(await flawsOf(app)).toEqual([]);
    await press(app, 'Add');
    await press(app, 'addgroup');
    await typeInto(inFront(app, 'Group Name'), 'Quarry');
    await press(app, 'Save');
    await inFront(app, 'Quarry').waitFor();

    await press(app, 'Assets not in a group');
    const asset = app.page.getByRole('checkbox').first();
    // Kept before the asset is moved: the locator means whichever checkbox is first at the time,
    // which is another one as soon as this asset has left the list.
    const title = (await asset.getAttribute('data-testid'))!;
    await asset.click();
    await press(app, 'Set Group');
    await choose(app, 'Quarry');
    await inFront(app, title).waitFor({ state: 'detached' });
    await app.page.goBack();
    await press(app, 'Quarry');
    await inFront(app, title).waitFor();
    await app.page.goBack();

    await press(app, 'Alder Ridge site');
    await press(app, 'Yard');
    await press(app, "Driver's row");
    await app.sees('Subgroups');
    await press(app, 'Assets with unscheduled tasks');
    await app.sees('Accept');
    await choose(app, 'Accept');
    // Takes an asset by the form of its title, for example "EX-101 - Tracked excavator".
    await press(app, /^(EX|TR)-\d+ - /);
    await inFront(app, /menu$/i).waitFor();
    await press(app, /menu$/i);
    await press(app, 'changeRoute');
    await choose(app, 'Monday round');
    // Waits for both kinds of message, as the arrival of one says nothing about the other.
    await app.until(() => count(app, 'create-componenttaskroute') > 0 && count(app, 'update-asset') > 0);
    const types = [
      'create-assetgroup',
      'update-asset',
      'create-componenttaskroute',
      'update-componenttaskroute',
    ];
    // The zero matters as much as the ones: the task gets on the route by a new record, not by a
    // change of an existing one.
    expect(types.map((type) => count(app, type))).toEqual([1, 1, 1, 0]);
  },
  { viewport: { width: 800, height: 1100 } },
);

appTest('PM Setup in the bar fetches the chart data before it offers any task', async (app) => {
  await openTab(app, 'lead@sample.test', MenuSettingIDs.PmSetup, 'pmsetup13');
  await choose(app, 'Routes');
  await inFront(app, 'Monday round').waitFor();
  const wanted = ['componentTaskRoutes', 'componentTasks'].map((list) => `Mobile/Data/${list}`);
  // Both paths must be among the requests made by the time the route is on the screen; their order
  // and other requests don't matter.
  expect(app.server.requests.map(({ path }) => path)).toEqual(expect.arrayContaining(wanted));
});
