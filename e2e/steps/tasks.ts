import type { App } from '@/e2e/appTest';
import { hold } from './gestures';
import { choose, inFront, press, sign, typeInto } from './screen';

export const workOrder = (app: App, text: string) =>
  app.byID('list').locator('[data-testid$="-workorder"]').filter({ hasText: text });

/** Puts a work order off, and sees it go. */
export async function ignoreWorkOrder(app: App): Promise<void> {
  await app.byID('maintenancetab').click();
  await app.byID('All Open').click();
  const first = app.byID('list').getByRole('button').first();
  const sameName = app.byID((await first.getAttribute('data-testid'))!);
  const count = await sameName.count();
  await hold(first, 'mouse');
  await app.byID('ignore').click();
  await app.byID('Ignore').click();
  await app.until(async () => (await sameName.count()) < count);
}

/** The first task of the sample's work order #5003. It has a planned part. */
export async function openFilterTask(app: App): Promise<void> {
  await app.byID('maintenancetab').click();
  await app.byID('All Open').click();
  await app.byID('Workorder Filter Icon').click();
  await app.byID('Due Tab').click();
  await choose(app, 'Next 60 Days');
  await app.byID('Close').click();
  await typeInto(inFront(app, 'searchbar'), 'hydraulic');
  await workOrder(app, '#5003').click();
  await app.byID('Replace air filter-taskcell').click();
}

/** Completes a task at North Plant, once its machine was scanned: with the meters and a signature. */
export async function giveEvidence(app: App, hours: string): Promise<void> {
  await app.byID('Asset Scan Tab').getByText('Scanned').waitFor();
  await typeInto(app.byID('Hours'), hours);
  await typeInto(app.byID('Mileage'), '120');
  await sign(app, 'Confirmation Signature');
  await press(app, 'Complete');
}

/** Takes the two of that task's part from stock, which its completion asks for. The task's screen then closes. */
export async function checkOutPart(app: App): Promise<void> {
  await app.sees(/were not checked out/);
  await typeInto(inFront(app, 'Quantity'), '2');
  await press(app, 'Location Tab');
  await app.page
    .getByText(/\d+ Available/)
    .last()
    .click();
  await press(app, 'Submit');
  await app.byID('Actual Duration').first().waitFor({ state: 'detached' });
}
