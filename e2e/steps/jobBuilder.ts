import type { App } from '@/e2e/appTest';
import { choose, inFront, press, typeInto } from './screen';

/** The board behind the window may show the same name. */
export const pick = (app: App, name: string) =>
  app.page.getByRole('dialog').getByText(name, { exact: true }).filter({ visible: true }).last().click();

/** For a row that takes several choices. */
export async function pickAndSave(app: App, row: string, name: string): Promise<void> {
  await press(app, `${row} Tab`);
  await pick(app, name);
  await app.page.getByRole('button', { name: /^save$/i }).click();
}

/** From the dispatch board. */
export async function beginJob(app: App): Promise<void> {
  await press(app, 'Header Ellipsis');
  await press(app, 'createjob');
  await press(app, 'Status Tab');
  await pick(app, 'Planned');
}

export async function chooseClient(app: App, client: string, contact: string): Promise<void> {
  await press(app, 'Client Tab');
  await pick(app, client);
  await pickAndSave(app, 'Contact', contact);
}

/** Plans the lines of the sample's template, and opens that of the technician with a rate and hours typed in. */
export async function planStationService(app: App, rate: string, hours: string): Promise<void> {
  await press(app, 'Job Builder Menu');
  await press(app, 'addjobtemplate');
  await choose(app, 'Station service (2 people)');
  await choose(app, 'Technician');
  await typeInto(inFront(app, 'Rate'), rate);
  await typeInto(inFront(app, 'Quantity'), hours);
}

export const recentJob = (app: App, description: string) =>
  app.byID('RECENTLY VIEWED Scroll View').getByText(description);
