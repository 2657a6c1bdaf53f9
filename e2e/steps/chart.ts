import type { App } from '@/e2e/appTest';
import { hasAllData, signIn } from '@/e2e/signIn';
import { choose, inFront, press, typeInto } from './screen';
import { openTool } from './tools';

export async function openAssets(app: App): Promise<void> {
  await signIn(app, 'lead@sample.test');
  await hasAllData(app);
  await openTool(app, 'Assets');
}

/** From the list of assets to the hub of one. */
export async function openHub(app: App, unitID: string): Promise<void> {
  await typeInto(inFront(app, 'searchbar'), unitID);
  await choose(app, new RegExp(unitID));
}

const chartCard = (app: App) => inFront(app, 'Components & Tasks Button');

export const tapChartCard = (app: App) => chartCard(app).click();

/** Opens the first chart on this device, whose data have to be downloaded for that. */
export async function downloadAndOpenChart(app: App): Promise<void> {
  await tapChartCard(app);
  await choose(app, /^yes$/i);
  // The icon of the download goes from the card's end; a tap too soon after the first would count as a double one.
  await app.until(async () => (await chartCard(app).innerText()).endsWith('Tasks'));
  await app.page.waitForTimeout(500);
  await tapChartCard(app);
  await app.byID('PM Chart').waitFor();
}

export async function chooseFromMenu(app: App, entry: string): Promise<void> {
  await press(app, 'dots-vertical');
  await press(app, entry);
}

export async function applyProgram(app: App, program: string): Promise<void> {
  await chooseFromMenu(app, 'applyassettemplate');
  await press(app, program);
}

export const count = (app: App, type: string) =>
  app.server.received.filter((message) => message.type === type).length;

export async function pickFirst(app: App, row: string): Promise<void> {
  await press(app, `${row} Tab`);
  await inFront(app, 'list').locator('[role]').first().click();
  await app.until(async () => !(await inFront(app, `${row} Value`).innerText()).startsWith('('));
}
