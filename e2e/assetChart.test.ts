import { appTest } from './appTest';
import { flawsOf } from './flaws';
import {
  applyProgram,
  chooseFromMenu,
  count,
  downloadAndOpenChart,
  openAssets,
  openHub,
  pickFirst,
  shown,
  tapText,
} from './openChart';

describe.each([
  { width: 360, height: 740 },
  { width: 800, height: 1100 },
])('at $width points', (viewport) => {
  appTest(
    'a chart gets a component with a task, which move into a new section, is copied, and takes a template',
    async (app) => {
      await openAssets(app);
      await openHub(app, 'EX-101');
      await downloadAndOpenChart(app);
      await shown(app, 'Undercarriage Components').click();
      await app.sees('Swing bearing');
      expect(await flawsOf(app)).toEqual([]);

      await chooseFromMenu(app, 'addcomponent');
      await pickFirst(app, 'Component Type');
      await shown(app, 'Description').fill('Boom pin');
      await shown(app, 'Quantity').fill('2');
      await app.byID('Add').first().click();
      await shown(app, 'Boom pin').waitFor();

      await app.byID('Add Task').first().click();
      for (const row of ['Task Type', 'Maintenance Method', 'Board']) await pickFirst(app, row);
      await shown(app, 'Frequency').fill('2');
      await shown(app, 'Frequency Unit').click();
      await tapText(app, 'Weeks');
      await app.byID('Add').first().click();
      await app.sees('2 Weeks');

      await app.byID('Component Menu').first().click();
      await shown(app, 'select').click();
      await shown(app, 'Change Section').click();
      await shown(app, 'New Section').click();
      await shown(app, 'Title').fill('Boom');
      await shown(app, 'Save').click();
      await shown(app, 'Boom Components').click();
      await shown(app, 'Boom pin').waitFor();

      await chooseFromMenu(app, 'copyto');
      await shown(app, 'Assets Tab').click();
      await shown(app, 'list')
        .getByText(/CP-103/)
        .click();
      await shown(app, 'Save').click();
      await shown(app, 'Copy').click();

      // What was made by hand, and the copies: 3 sections, 5 components, 6 tasks.
      const made = () =>
        ['assetsection', 'component', 'componenttask'].map((type) => count(app, `create-${type}`));
      await app.until(() => made()[2]! >= 7 && count(app, 'create-fieldvalue') > 0);
      expect(made()).toEqual([1 + 3, 1 + 5, 1 + 6]);

      await applyProgram(app, "Driver's truck plan");
      await app.until(() => made()[2] === 7 + 2 && count(app, 'create-programasset') === 1);
    },
    { viewport },
  );
});

appTest(
  "on a tablet a task's frequency and product are changed in its row, and a picture opens the gallery",
  async (app) => {
    await openAssets(app);
    await openHub(app, 'EX-101');
    await downloadAndOpenChart(app);
    await tapText(app, '1 Year');
    await shown(app, 'Frequency').fill('3');
    await shown(app, 'Save').click();
    await app.sees('3 Years');

    await shown(app, 'Product Name').click();
    await shown(app, 'list')
      .getByText(/EP2 grease/)
      .click();
    await shown(app, 'Product Name')
      .getByText(/EP2 grease/)
      .waitFor();
    await app.until(() => count(app, 'update-componenttask') === 2);

    await shown(app, 'PM Chart').getByRole('button').first().click();
    await app.page.getByRole('dialog').waitFor();
  },
  { viewport: { width: 1100, height: 800 } },
);
