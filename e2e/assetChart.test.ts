/*
 * Drives the chart of asset EX-101 through its screens and checks the outcome by counting changes
 * by type, such as create-component. The first scenario runs at two viewport sizes and is one long
 * chain: a component is made, given a task, moved into a new section, copied to another asset and
 * joined by a template's tasks. Later steps lean on what earlier ones left, so the counts at the
 * end hold only while the order stays. The second scenario edits a task directly in its row at
 * tablet width.
 */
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
} from './steps/chart';
import { choose, inFront, press, typeInto } from './steps/screen';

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
      await press(app, 'Undercarriage Components');
      await app.sees('Swing bearing');
      expect(await flawsOf(app)).toEqual([]);

      await chooseFromMenu(app, 'addcomponent');
      await pickFirst(app, 'Component Type');
      await typeInto(inFront(app, 'Description'), 'Boom pin');
      await typeInto(inFront(app, 'Quantity'), '2');
      await app.byID('Add').first().click();
      await inFront(app, 'Boom pin').waitFor();

      await app.byID('Add Task').first().click();
      for (const row of ['Task Type', 'Maintenance Method', 'Board']) await pickFirst(app, row);
      await typeInto(inFront(app, 'Frequency'), '2');
      await press(app, 'Frequency Unit');
      await choose(app, 'Weeks');
      await app.byID('Add').first().click();
      await app.sees('2 Weeks');

      await app.byID('Component Menu').first().click();
      await press(app, 'select');
      await press(app, 'Change Section');
      await press(app, 'New Section');
      await typeInto(inFront(app, 'Title'), 'Boom');
      await press(app, 'Save');
      await press(app, 'Boom Components');
      await inFront(app, 'Boom pin').waitFor();

      await chooseFromMenu(app, 'copyto');
      await press(app, 'Assets Tab');
      await inFront(app, 'list')
        .getByText(/CP-103/)
        .click();
      await press(app, 'Save');
      await press(app, 'Copy');

      // What was made by hand, and the copies: 3 sections, 5 components, 6 tasks.
      const made = () =>
        ['assetsection', 'component', 'componenttask'].map((type) => count(app, `create-${type}`));
      // Waits for at least seven tasks, not exactly seven, so that a surplus fails at once in the
      // next check with the real numbers instead of running into a timeout.
      await app.until(() => made()[2]! >= 7 && count(app, 'create-fieldvalue') > 0);
      expect(made()).toEqual([1 + 3, 1 + 5, 1 + 6]);

      await applyProgram(app, "Driver's truck plan");
      // The counts go on from before: seven tasks plus two from the template make nine, and a
      // single create-programasset shows that the template was applied once.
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
    await choose(app, '1 Year');
    await typeInto(inFront(app, 'Frequency'), '3');
    await press(app, 'Save');
    await app.sees('3 Years');

    await press(app, 'Product Name');
    await inFront(app, 'list')
      .getByText(/EP2 grease/)
      .click();
    await inFront(app, 'Product Name')
      .getByText(/EP2 grease/)
      .waitFor();
    // The frequency, which needs Save, and the product, which is taken straight from the list,
    // come to two updates of the task.
    await app.until(() => count(app, 'update-componenttask') === 2);

    await inFront(app, 'PM Chart').getByRole('button').first().click();
    await app.page.getByRole('dialog').waitFor();
  },
  { viewport: { width: 1100, height: 800 } },
);
