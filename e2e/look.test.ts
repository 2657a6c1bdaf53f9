/*
 * Walks through the app's screens and gathers what `flawsOf` finds on them, once at the default
 * size and once on a tablet. `check` waits for a mark of the screen before it looks, so each press
 * has to come before the check of what it opens. The flaws meet in one set, which is judged only
 * at the end of the walk. Shorter tests look at a turned phone, the gallery of components and the
 * page's language.
 */
import { READABLE_WIDTH } from '@/app/kit/tokens/sizes';
import { type App, appTest } from './appTest';
import { flawsOf } from './flaws';
import { hasAllData, signIn } from './signIn';
import { hold } from './steps/gestures';
import { choose, press, typeInto } from './steps/screen';

async function walk(app: App): Promise<void> {
  const flaws = new Set<string>();
  const tap = (testID: string | RegExp) => app.page.getByTestId(testID).last().click();
  /** Once this is on the screen. */
  const check = async (testID: string | RegExp) => {
    await app.page.getByTestId(testID).filter({ visible: true }).first().waitFor();
    for (const flaw of await flawsOf(app)) flaws.add(flaw);
  };
  const widthOf = async (testID: string) => (await app.byID(testID).last().boundingBox())?.width;

  await check('username');
  await signIn(app, 'lead@sample.test');
  await hasAllData(app);
  await check('notificationbell');
  await tap('maintenancetab');
  await check('All Open');
  await tap('boardsButton');
  await typeInto(app.byID('searchbar'), 'nothing of the kind');
  await check('No Results Returned');
  await tap('Back');

  await tap('All Open');
  await check(/-workorder$/);
  // A list without a box gives undefined here, which fails the comparison too.
  expect(await widthOf('list')).toBeLessThanOrEqual(READABLE_WIDTH);
  // The wheel scrolls beside the column, too.
  const first = app
    .byID('list')
    .getByTestId(/-workorder$/)
    .first();
  const { y } = (await first.boundingBox())!;
  // The wheel acts on what lies under the mouse, here 5 pixels from the left edge.
  await app.page.mouse.move(5, 400);
  await app.until(async () => {
    await app.page.mouse.wheel(0, 40);
    return (await first.boundingBox())!.y < y;
  });
  // Scrolls back up, so that the first row can be held where it stood.
  await app.page.mouse.wheel(0, -1000);
  await hold(
    app
      .byID('list')
      .getByTestId(/-workorder$/)
      .first(),
  );
  await check('ignore');
  await app.page.getByRole('menuitem', { name: /select/i }).click();
  await check('CANCEL');
  await tap('CANCEL');

  await tap('Workorder Filter Icon');
  await check('Due Tab');
  await tap('Assets Tab');
  await check(/ Chevron$/);
  expect(await widthOf('list')).toBeLessThanOrEqual(READABLE_WIDTH);
  await tap('headerlefticon');
  await tap('Tags Tab');
  await check(/-CheckBox/);
  // As an array, a failure prints the flaws themselves, from the whole walk and not just the first
  // screen that has one.
  expect([...flaws]).toEqual([]);
}

appTest('on a phone, all that is pressed has a name and room for a finger', walk);
appTest('a tablet has them too, and keeps a readable width', walk, {
  viewport: { width: 800, height: 1100 },
});

appTest(
  'on a turned phone, what stands over a list scrolls away with it',
  async (app) => {
    await signIn(app, 'tech@sample.test');
    await hasAllData(app);
    await press(app, 'jobstab');
    await choose(app, 'Open Jobs');
    await choose(app, '#12005');
    await choose(app, 'Line Items');
    const list = app.byID('LineItemsList');
    await list.getByText('#12005').waitFor();
    expect((await list.boundingBox())!.height).toBeGreaterThan(100);
    await list.hover();
    await app.page.mouse.wheel(0, 120);
    await app.until(() => list.getByText('Zoë Brannigan').first().isVisible());
    expect(await flawsOf(app)).toEqual([]);

    await app.page.setViewportSize({ width: 360, height: 740 });
    // Upright again, the number has to leave the list but still be seen elsewhere on the page.
    await list.getByText('#12005').waitFor({ state: 'detached' });
    await app.sees('#12005');
  },
  { viewport: { width: 740, height: 360 } },
);

appTest('so has every shared component', async (app) => {
  await app.page.goto('/?gallery');
  await app.byID('Filters').getByTestId('searchbar').first().waitFor();
  expect(await flawsOf(app)).toEqual([]);

  // A tap in the middle of a field goes on behind its text, though that stands lower.
  const field = app.byID('Name').first();
  await typeInto(field, 'Pump');
  // The second typing begins with a new tap. Were the caret set at the front by it, the field
  // would hold " 7Pump".
  await typeInto(field, ' 7');
  expect(await field.inputValue()).toBe('Pump 7');
});

appTest(
  'the page tells in which language it is read aloud',
  async (app) => {
    await app.byID('username').waitFor();
    // Only the language counts: the region of fr-CA is dropped.
    expect(await app.page.locator('html').getAttribute('lang')).toBe('fr');
  },
  { locale: 'fr-CA' },
);
