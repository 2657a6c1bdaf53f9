import type { App } from './appTest';
import { hasAllData, signIn } from './signIn';

export const shown = (app: App, testID: string | RegExp) =>
  app.page.getByTestId(testID).filter({ visible: true }).last();

export const tapText = (app: App, text: string | RegExp) =>
  app.page.getByText(text, { exact: true }).filter({ visible: true }).last().click();

export async function openAssets(app: App): Promise<void> {
  await signIn(app, 'lead@sample.test');
  await hasAllData(app);
  await app.byID('toolstab').click();
  await app.byID('assetsbutton').click();
}

/** From the list of assets to the hub of one. */
export async function openHub(app: App, unitID: string): Promise<void> {
  await shown(app, 'searchbar').fill(unitID);
  await tapText(app, new RegExp(unitID));
}

const chartCard = (app: App) => shown(app, 'Components & Tasks Button');

export const tapChartCard = (app: App) => chartCard(app).click();

/** Opens the first chart on this device, whose data have to be downloaded for that. */
export async function downloadAndOpenChart(app: App): Promise<void> {
  await tapChartCard(app);
  await tapText(app, /^yes$/i);
  // The icon of the download goes from the card's end; a tap too soon after the first would count as a double one.
  await app.until(async () => (await chartCard(app).innerText()).endsWith('Tasks'));
  await app.page.waitForTimeout(500);
  await tapChartCard(app);
  await app.byID('PM Chart').waitFor();
}

export async function chooseFromMenu(app: App, entry: string): Promise<void> {
  await shown(app, 'dots-vertical').click();
  await shown(app, entry).click();
}

export async function applyProgram(app: App, program: string): Promise<void> {
  await chooseFromMenu(app, 'applyassettemplate');
  await shown(app, program).click();
}

export const count = (app: App, type: string) =>
  app.server.received.filter((message) => message.type === type).length;

export async function pickFirst(app: App, row: string): Promise<void> {
  await shown(app, `${row} Tab`).click();
  await shown(app, 'list').locator('[role]').first().click();
  await app.until(async () => !(await shown(app, `${row} Value`).innerText()).startsWith('('));
}
