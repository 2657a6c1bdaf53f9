/*
 * Follows a technician from the tiles of the maintenance tab through boards, filters and search to
 * a work order, which is ignored offline and then reaches the server. The walk finds its controls
 * by the app's own texts, so it runs in English and in Spanish alike. The number on the filter
 * screen's button is what the filters are judged by: counts taken earlier serve as the measure for
 * later ones.
 */
import { resources } from '@/app/strings/resources';
import { type App, appTest } from './appTest';
import { hasAllData, signIn } from './signIn';
import { hold } from './steps/gestures';
import { typeInto } from './steps/screen';

type Language = 'en' | 'es';

/** The app's own texts: its controls are known by what they say. */
function textOf(language: Language, key: string): string {
  const table: unknown = resources[language].translation;
  // Goes down one level for each part: 'utils.duedatefiltervalue.onemonth' reads `utils`, then
  // `duedatefiltervalue`, then `onemonth`. A wrong part in the middle throws; a wrong last one
  // gives undefined, which the cast hides.
  return key.split('.').reduce((part, name) => (part as Record<string, unknown>)[name], table) as string;
}

async function walk(app: App, language: Language): Promise<void> {
  const text = (key: string) => textOf(language, key);
  const home = (key: string) => text(`scenes.reliability.reliabilityscreen.${key}`);
  const filter = (key: string) => text(`scenes.reliability.workordersfilters.${key}`);
  const tap = (testID: string | RegExp) => app.page.getByTestId(testID).click();
  const choose = (name: string) => app.page.getByText(name, { exact: true }).last().click();
  const countOf = async (tile: string) => Number(await app.byID(`${home(tile)}-count`).innerText());
  /** The button of the filter screen tells how many work orders pass. */
  const passing = async () => {
    // The placeholder becomes `\d+`, so the button is found whatever its number. `parseInt` needs
    // that number at the start of the text, else it gives NaN, and no comparison with that holds.
    const name = new RegExp(filter('showwocount').replace('{{woCount}}', '\\d+'));
    return parseInt(await app.page.getByRole('button', { name }).innerText(), 10);
  };
  const workOrders = app.byID('list').locator('[data-testid$="-workorder"]');

  await signIn(app, 'tech@sample.test');
  await hasAllData(app);
  await tap('maintenancetab');
  // Waits for a count above 0, since `allOpen` is the measure for the checks that follow.
  await app.until(async () => (await countOf('allopen')) > 0);
  const allOpen = await countOf('allopen');
  expect(await countOf('assignedtome')).toBeLessThan(allOpen);

  const chooseBoard = async (name: string) => {
    await tap('boardsButton');
    await app.byID('boardslist').getByText(name).click();
    await app.byID('boardsButton').getByText(name).waitFor();
  };
  // Work that falls due by a meter.
  for (const [board, few, many] of [
    ['Engine hours', 'dueathrsfiltervalue.fiftyhrs', 'dueathrsfiltervalue.fivethousandhrs'],
    ['Truck mileage', 'dueatkmmilesfiltervalue.twofiftykm', 'dueatkmmilesfiltervalue.tenthousandkm'],
  ] as const) {
    await chooseBoard(board);
    await tap(home('allopen'));
    await app.sees(text(`utils.${few}`));
    await tap('Workorder Filter Icon');
    // Read under the narrow limit that the board brings along; the wide limit chosen next must let
    // more through.
    const dueSoon = await passing();
    await tap(`${filter('due')} Tab`);
    await choose(text(`utils.${many}`));
    await app.until(async () => (await passing()) > dueSoon);
    await tap(filter('close'));
    // Back to the tiles, where the next round finds the button of the boards.
    await app.page.goBack();
  }
  await chooseBoard('Maintenance');

  // Each choice counts at once; without it the others are back.
  await tap(home('allopen'));
  await app.until(async () => (await workOrders.count()) === allOpen);
  await tap('Workorder Filter Icon');
  await tap(`${filter('due')} Tab`);
  await choose(text('utils.duedatefiltervalue.onemonth'));
  await app.until(async () => (await passing()) > allOpen);
  const dueInAMonth = await passing();
  const section = async () => {
    await tap(/^EX-101.* Chevron$/);
    await choose('Undercarriage');
  };
  // Each row names a tab, what to pick there and the button that confirms it. For assets, the pick
  // has to unfold EX-101 before its section can be pressed.
  for (const [field, pick, done] of [
    [filter('assignee'), () => choose('Björn Ångström'), text('components.selectionlist.save')],
    [text('global.entities.assetgroups_plural'), () => choose('Station 7'), text('global.done')],
    [filter('asset'), section, text('components.selectionlist.save')],
    [filter('tags'), () => choose("Winter's prep"), text('components.selectionlist.save')],
  ] as const) {
    // The same steps choose and, done a second time, take the choice back.
    const toggle = async () => {
      await tap(`${field} Tab`);
      await pick();
      await tap(done);
    };
    await toggle();
    await app.until(async () => (await passing()) < dueInAMonth);
    // A filter that lets nothing through would also have passed the check for fewer.
    expect(await passing()).toBeGreaterThan(0);
    await toggle();
    await app.until(async () => (await passing()) === dueInAMonth);
  }
  await tap(filter('close'));

  const name = 'Replace "A" belt';
  await typeInto(app.byID('searchbar'), 'belt');
  // All rows that are left bear the name once both counts agree; until then the search is still at
  // work.
  await app.until(async () => (await workOrders.getByTestId(name).count()) === (await workOrders.count()));

  await app.goOffline();
  const found = await workOrders.count();
  await hold(workOrders.first());
  await tap('ignore');
  await tap(text('utils.alerts.actions.ignore'));
  await app.until(async () => (await workOrders.count()) === found - 1);
  // The row has gone from the list, yet nothing was sent: the change waits on the device.
  expect(app.server.received).toEqual([]);

  await app.goOnline();
  await app.until(() => app.server.received.length > 0);
  const [change] = app.server.received;
  expect(change).toMatchObject({ type: 'update-workorder' });
  // The change itself tells which company and which work order to look up, so the server's own row
  // is checked and not just the message.
  expect(app.server.company(change!.shardID).find('workOrders', change!.entityID)).toMatchObject({
    name,
    closed: true,
  });
}

appTest('from the maintenance tab to a work order, and back to the server', (app) => walk(app, 'en'));
appTest('the same road in Spanish', (app) => walk(app, 'es'), { locale: 'es-ES' });
