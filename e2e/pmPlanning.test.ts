import { MenuSettingIDs } from '@/app/constants/tabs';
import { type App, appTest } from './appTest';
import { flawsOf } from './flaws';
import { count, pickFirst, shown, tapText } from './openChart';
import { arrangeAreas } from './openForms';
import { hasAllData, signIn } from './signIn';

/** Opens an area of the tools tab that needs the chart data, which have to be downloaded for that. */
async function downloadAndOpen(app: App, area: string): Promise<void> {
  await signIn(app, 'lead@sample.test');
  await hasAllData(app);
  await app.byID('toolstab').click();
  const row = app.page.locator('[role=button]', { hasText: area });
  await row.click();
  const withDownloadIcon = await row.innerText();
  await tapText(app, /^yes$/i);
  await app.until(async () => (await row.innerText()) !== withDownloadIcon);
  // A tap too soon after the first would count as a double one.
  await app.page.waitForTimeout(500);
  await row.click();
}

describe.each([
  { width: 800, height: 1100 },
  { width: 1100, height: 800 },
])('at $width by $height points', (viewport) => {
  const isUpright = viewport.height > viewport.width;

  /** Upright, the list is a drawer that has to be opened and closed. */
  async function choose(app: App, side: string, title: RegExp): Promise<void> {
    if (isUpright) await shown(app, 'dock-left').click();
    await shown(app, side).click();
    await app.page.getByRole('radio').filter({ hasText: title, visible: true }).click();
    if (isUpright) await app.page.mouse.click(viewport.width - 20, viewport.height / 2);
  }

  appTest(
    "a component and a task added to a program are on the program's assets, and at the server once",
    async (app) => {
      await downloadAndOpen(app, 'PM Charting');
      await shown(app, 'PM Chart').waitFor();
      await choose(app, 'Templates', /HX 320/);
      await shown(app, 'Program Details').waitFor();
      expect(await flawsOf(app)).toEqual([]);

      await shown(app, 'dots-vertical').click();
      await tapText(app, 'Add Component');
      await pickFirst(app, 'Component Type');
      await shown(app, 'Description').fill('Boom pin');
      await shown(app, 'Quantity').fill('2');
      await app.byID('Add').first().click();
      await shown(app, 'Boom pin').waitFor();

      await app.byID('Add Task').filter({ visible: true }).first().click();
      for (const row of ['Task Type', 'Maintenance Method', 'Board']) await pickFirst(app, row);
      await shown(app, 'Frequency').fill('2');
      await shown(app, 'Frequency Unit').click();
      await tapText(app, 'Weeks');
      await app.byID('Add').first().click();
      await app.sees('2 Weeks');
      await shown(app, 'Edit').click();
      await app.sees(/EX-101/);

      await choose(app, 'Assets', /EX-101/);
      await shown(app, 'Boom pin').waitFor();
      await app.sees('2 Weeks');
      await app.byID('Apply Template').first().click();
      await shown(app, "Driver's truck plan").waitFor();

      const made = () =>
        ['programcomponent', 'programcomponenttask', 'component', 'componenttask'].map((type) =>
          count(app, `create-${type}`),
        );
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
    await arrangeAreas(app, [Home, Time, Reliability, Production, PmSetup]);
    await downloadAndOpen(app, 'PM Setup');
    await shown(app, 'Alder Ridge site').waitFor();
    expect(await flawsOf(app)).toEqual([]);
    await shown(app, 'Add').click();
    await shown(app, 'addgroup').click();
    await shown(app, 'Group Name').fill('Quarry');
    await shown(app, 'Save').click();
    await shown(app, 'Quarry').waitFor();

    await shown(app, 'Assets not in a group').click();
    const asset = app.page.getByRole('checkbox').first();
    const title = (await asset.getAttribute('data-testid'))!;
    await asset.click();
    await shown(app, 'Set Group').click();
    await tapText(app, 'Quarry');
    await shown(app, title).waitFor({ state: 'detached' });
    await app.page.goBack();
    await shown(app, 'Quarry').click();
    await shown(app, title).waitFor();
    await app.page.goBack();

    await shown(app, 'Alder Ridge site').click();
    await shown(app, 'Yard').click();
    await shown(app, "Driver's row").click();
    await app.sees('Subgroups');
    await shown(app, 'Assets with unscheduled tasks').click();
    await app.sees('Accept');
    await tapText(app, 'Accept');
    await shown(app, /^(EX|TR)-\d+ - /).click();
    await shown(app, /menu$/i).waitFor();
    await shown(app, /menu$/i).click();
    await shown(app, 'changeRoute').click();
    await tapText(app, 'Monday round');
    await app.until(() => count(app, 'create-componenttaskroute') === 1);
    expect(
      ['create-assetgroup', 'update-asset', 'update-componenttaskroute'].map((type) => count(app, type)),
    ).toEqual([1, 1, 0]);
  },
  { viewport: { width: 800, height: 1100 } },
);
