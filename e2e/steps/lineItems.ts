import type { App } from '@/e2e/appTest';
import { givePicture, inFront, press, sign, typeInto } from './screen';

export async function openJob(app: App, number: string): Promise<void> {
  await press(app, 'jobstab');
  await press(app, 'Open Jobs');
  await press(app, number);
}

/** The cards of this kind of labour or equipment, the newest day's first. */
export const lineItem = (app: App, name: string) => app.byID('Line Item').filter({ hasText: name });

export async function addLineItem(app: App, kind: string): Promise<void> {
  await app.byID('Line Item').first().waitFor();
  await press(app, 'Floating Menu Button');
  await press(app, 'addlineitem');
  await press(app, kind);
}

/** Two rolls at 12.50, with their receipt. */
export async function buyTape(app: App): Promise<void> {
  await addLineItem(app, 'onsitepurchase');
  await typeInto(app.byID('Part Description'), 'Thread tape');
  await typeInto(inFront(app, 'Quantity'), '2');
  await typeInto(app.byID('Cost'), '12.5');
  await press(app, 'Attach Receipt');
  await givePicture(app, 'receipt', () => app.page.getByRole('menuitem').last().click());
  await app.byID('Image View').waitFor();
  await press(app, 'Save');
}

/** A press that follows the last too closely counts as a slip of the finger. */
const turn = (app: App, from: string, button: string, to: string) =>
  app.until(async () => {
    if (await app.byID(from).isVisible()) await press(app, button);
    return app.byID(to).isVisible();
  });

/** From a ticket's first page. */
export async function turnToTicketSetup(app: App): Promise<void> {
  await turn(app, 'Edit Labor', 'NEXT', 'Edit Parts');
  await turn(app, 'Edit Parts', 'NEXT', 'Ticket Setup');
}

/** From a ticket's setup to its details. */
export async function signTicket(app: App, customer: string): Promise<void> {
  await turn(app, 'Ticket Setup', 'Review and Sign', 'Submit');
  await typeInto(app.byID('Print Name'), customer);
  await sign(app, 'Print Name');
  await press(app, 'Submit');
  await app.byID(`${customer}-SignatureButton`).waitFor();
}
