import type { App } from '@/e2e/appTest';
import { press, typeInto } from './screen';

interface Request {
  part: string;
  quantity: string;
  /** The first in the list, where none is named. */
  job?: string;
  comment: string;
}

/** From the inventory's first screen to the list with the new request in it. */
export async function requestForJob(app: App, { part, quantity, job, comment }: Request): Promise<void> {
  await press(app, 'My Purchase Requests');
  await press(app, 'NEW REQUEST');
  await app.page.getByRole('dialog').getByText(part).click();
  await typeInto(app.byID('Requested Qty'), quantity);
  await press(app, 'Association Tab');
  await press(app, 'Job');
  await press(app, 'Job Tab');
  await app.byID('jobPicker').getByRole('button', { name: job }).first().click();
  await press(app, 'Comment');
  await typeInto(app.byID('Enter Comment Text Input'), comment);
  await press(app, 'Done');
  await press(app, 'CREATE');
  await app.byID('Requested Qty').waitFor({ state: 'detached' });
}
