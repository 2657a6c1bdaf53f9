/*
 * Tests the maps of assets and of tasks by measuring where pins, sheet and buttons stand on the
 * screen. Maps and sheets glide, so positions are read through `boxOf`, which waits for rest, and
 * pins are pressed at a point. Some tests first change the server's rows; that has to come before
 * the sign-in, which downloads them. The helpers for the middle take the sheet's handle as the
 * lower edge of the free map, so they need a sheet on the screen.
 */
import type { Locator } from 'playwright-core';

import { type App, appTest } from './appTest';
import { flawsOf } from './flaws';
import { hasAllData, signIn } from './signIn';
import { drag, holdAt } from './steps/gestures';
import { choose, press, typeInto, typeOver } from './steps/screen';
import { openTool } from './steps/tools';

type Box = NonNullable<Awaited<ReturnType<Locator['boundingBox']>>>;

const middleOf = ({ x, y, width, height }: Box) => ({ x: x + width / 2, y: y + height / 2 });
/**
 * Edges that merely touch don't count: a box from 0 to 10 and one that starts at 10 lie free of
 * each other.
 */
const overlap = (one: Box, other: Box) =>
  one.x < other.x + other.width &&
  other.x < one.x + one.width &&
  one.y < other.y + other.height &&
  other.y < one.y + one.height;

/** Once it has come to rest. */
async function boxOf(element: Locator): Promise<Box> {
  // At rest means the same place in two readings 200 ms apart, so even a still element costs one
  // pause. An element without a box starts the comparison anew. The loop has no limit of its own;
  // the test's time limit ends it.
  let before: Box | null = null;
  for (;;) {
    const now = await element.boundingBox();
    if (now && before && now.x === before.x && now.y === before.y) return now;
    before = now;
    await element.page().waitForTimeout(200);
  }
}

const handleOf = (app: App) => app.byID('Sheet Handle');
const pinsOn = (app: App, map: string) => app.byID(map).locator('.leaflet-marker-icon [data-testid]');

/** Presses the pin that is seen there, which needn't be the only one. */
async function pressPin(app: App, pin: Locator): Promise<void> {
  // The click goes to a point on the page. A click on the locator would wait until nothing else
  // covers the pin.
  const { x, y } = middleOf(await boxOf(pin));
  await app.page.mouse.click(x, y);
}

const ASSET_MAP = 'Asset List With Map';

async function openAssetMap(app: App): Promise<void> {
  await signIn(app, 'lead@sample.test');
  await hasAllData(app);
  await openTool(app, 'Assets');
  await press(app, 'Asset Map Outline Toggle');
  await pinsOn(app, ASSET_MAP).first().waitFor();
}

/** The tip of a pin stands in the middle of what the sheet leaves free. */
async function expectInMiddle(app: App, map: string, { x, y, width, height }: Box): Promise<void> {
  const ground = await boxOf(app.byID(map));
  const sheet = await boxOf(handleOf(app));
  expect(Math.abs(x + width / 2 - middleOf(ground).x)).toBeLessThan(8);
  // The tip is the lower edge of the pin's box. With a map that begins at 100 and a sheet at 500,
  // it has to stand at 300, give or take 16 pixels.
  expect(Math.abs(y + height - (ground.y + sheet.y) / 2)).toBeLessThan(16);
}

async function expectSelectedInMiddle(app: App, map: string): Promise<void> {
  // The pins are measured side by side, as each takes at least one pause. With no pins at all
  // there's no first box, and the check throws.
  const boxes = await Promise.all((await pinsOn(app, map).all()).map(boxOf));
  // It is the largest.
  await expectInMiddle(app, map, boxes.sort((one, other) => other.height - one.height)[0]!);
}

appTest(
  "the asset list's map: its sheet stays where a mouse has dragged it, its pins lie free",
  async (app) => {
    await openAssetMap(app);
    // `boxOf` also waits for the button here, which may still be moving with the sheet.
    for (const pin of await pinsOn(app, ASSET_MAP).all())
      expect(overlap(await boxOf(pin), await boxOf(app.byID('Add')))).toBe(false);

    const { y } = await boxOf(handleOf(app));
    const isAtStart = async () => (await boxOf(handleOf(app))).y === y;
    // A keyboard takes half of the height, and gives it back.
    await app.page.setViewportSize({ width: 360, height: 420 });
    // The sheet has to be seen away from its start first; otherwise the next wait could end before
    // anything had moved.
    await app.until(async () => !(await isAtStart()));
    await app.page.setViewportSize({ width: 360, height: 740 });
    await app.until(isAtStart);

    // A drag of 150 pixels downwards. The position is read at rest, so a sheet that sprang back
    // would fail the check for 100.
    await drag(handleOf(app), [180, 24], [180, 174], { kind: 'mouse' });
    expect((await boxOf(handleOf(app))).y).toBeGreaterThan(y + 100);

    // Once a pin is pressed, the map no longer goes where the phone does.
    const place = app.server
      .company('1001')
      .rows('locations')
      .find(({ name }) => name === 'Quai des Ormes')!;
    const phone = { latitude: Number(place.latitude), longitude: Number(place.longitude) };
    await app.context.grantPermissions(['geolocation']);
    // The permission and the place have to be set before the button asks for the position.
    await app.context.setGeolocation(phone);
    await press(app, 'My Location');
    const followed = app.page.getByRole('switch', { name: 'My Location', checked: true });
    await followed.waitFor();
    const pin = app.byID(place.locationID as string);
    await boxOf(pin);
    // About one metre to the north: a new position for the map to follow, yet too small a step to
    // move the pin visibly from the middle.
    await app.context.setGeolocation({ ...phone, latitude: phone.latitude + 0.00001 });
    await boxOf(pin);
    await expectInMiddle(app, ASSET_MAP, await boxOf(pin));
    await pressPin(app, pin);
    await app.byID('Edit').waitFor();
    // The locator asks for a switch that is on, so it finds nothing as soon as the switch goes
    // off.
    await followed.waitFor({ state: 'detached' });
    await expectSelectedInMiddle(app, ASSET_MAP);
  },
);

appTest(
  "a site keeps its pin under a search while it's edited, and outlives its last asset; a place without any can be edited",
  async (app) => {
    const company = app.server.company('1001');
    const { locationID } = company.rows('locations').find(({ name }) => name === 'Quai des Ormes')!;
    const [last, ...others] = company.rows('assets').filter((asset) => asset.locationID === locationID);
    // Leaves the site a single asset, so that removing it later empties the site.
    for (const asset of others) asset.locationID = null;
    await openAssetMap(app);
    await typeInto(app.page.getByPlaceholder('Search'), 'Ormes');
    const pin = pinsOn(app, ASSET_MAP);
    await app.until(async () => (await pin.count()) === 1);
    await pressPin(app, pin);
    await press(app, 'Edit');
    await typeOver(app.byID('Location Name'), 'Gate');
    await press(app, 'Save');
    await app.until(() => company.find('locations', locationID)!.name === 'Gate');
    // The search finds it no more.
    expect(await pin.count()).toBe(1);

    await press(app, 'Edit');
    await press(app, /^Remove PU-/);
    await press(app, 'Save');
    await app.byID('Add').waitFor();
    // With the search on another asset, the removed one must not linger in the list, and the
    // server must have both the asset without a place and the place itself.
    await typeOver(app.page.getByPlaceholder('Search'), 'TR-102');
    await app.sees(/^TR-102/);
    await app.page.getByTestId(/^PU-/).waitFor({ state: 'detached' });
    await app.until(() => company.find('assets', last!.assetID)!.locationID === null);
    expect(company.find('locations', locationID)!.isDeleted).toBe(false);

    await press(app, 'Add');
    // The sheet has sunk.
    await boxOf(handleOf(app));
    // A long press on the map sets a new place there, which is then saved without an asset.
    await holdAt(app.page, { x: 120, y: 300 });
    await press(app, 'Save');
    await app.byID('Select Asset').waitFor({ state: 'detached' });
    await press(app, 'Edit');
    await app.byID('Add Assets').waitFor();
  },
);

appTest('a task map shows where an asset without a location goes, and how to leave that', async (app) => {
  const company = app.server.company('1001');
  const { workOrderID } = company.rows('workOrders').find(({ displayID }) => displayID === 5009)!;
  const visited = company.rows('tasks').filter((task) => task.workOrderID === workOrderID);
  // Several tasks can share an asset. Without the set, the last two entries could be the same one,
  // and the button below would not speak of 2 assets.
  const assets = [...new Set(visited.map(({ assetID }) => assetID))];
  for (const asset of company.rows('assets'))
    if (assets.slice(-2).includes(asset.assetID as string)) asset.locationID = null;

  await signIn(app, 'lead@sample.test');
  await hasAllData(app);
  await app.byID('maintenancetab').click();
  await app.byID('All Open').click();
  await app.page.getByText('#5009').click();
  await press(app, 'Task List Settings');
  await choose(app, 'Show Map');
  const unplaced = app.page.getByRole('button', { name: '2 Assets with no location' });
  await unplaced.waitFor();
  for (const pin of await pinsOn(app, 'taskmap').all())
    expect(overlap(await boxOf(pin), await boxOf(unplaced))).toBe(false);

  await unplaced.click();
  await pressPin(app, pinsOn(app, 'taskmap').first());
  await app.byID('Add Asset to Marker').waitFor();
  // The pin pressed is now the largest, and the sheet for adding an asset must not hide it.
  await expectSelectedInMiddle(app, 'taskmap');
  // Inside what can be seen, without scrolling.
  const cancel = await boxOf(app.byID('Cancel'));
  // The tab bar is the lower limit: a button that reached beneath its upper edge would be covered.
  expect(cancel.y + cancel.height).toBeLessThanOrEqual((await boxOf(app.byID('maintenancetab'))).y);
  await app.byID('Cancel').click();
  await app.byID('Use Current Location').waitFor();
});

appTest(
  "a turned phone shows a map beside its list, and a selected pin stays in its middle when it's turned back",
  async (app) => {
    await openAssetMap(app);
    // The screen is only 360 high, so a list squeezed in under the map would be left with too
    // little.
    expect((await boxOf(app.byID('Asset List Without Map'))).height).toBeGreaterThan(100);
    expect(await flawsOf(app)).toEqual([]);

    await pressPin(app, pinsOn(app, ASSET_MAP).first());
    await app.byID('Edit').waitFor();
    // The map is on its way there.
    await boxOf(pinsOn(app, ASSET_MAP).first());
    await app.page.setViewportSize({ width: 360, height: 740 });
    // The middle is reckoned from the handle, so the sheet has to be there before measuring.
    await handleOf(app).waitFor();
    await expectSelectedInMiddle(app, ASSET_MAP);

    await app.page.keyboard.press('Escape');
    await press(app, 'Search and Filter Icon');
    await choose(app, 'Type');
    // Turned while the choice of types is open: it has to outlast the new layout, as Pump is
    // picked and saved after that.
    await app.page.setViewportSize({ width: 740, height: 360 });
    await choose(app, 'Pump');
    await press(app, 'Save');
    await press(app, 'Done');
    await app.sees('PU-104 - Transfer pump');
  },
  { viewport: { width: 740, height: 360 } },
);
