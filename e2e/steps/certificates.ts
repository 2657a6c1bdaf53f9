import type { App } from '@/e2e/appTest';
import { press } from './screen';

/** From the first screen of the certifications to the holders of one, of whom one has let it expire. */
export async function openHolders(app: App, certification: string): Promise<void> {
  await app.sees('Employee Status: Active');
  await app.page.getByRole('tab', { name: 'Certifications' }).first().click();
  await press(app, certification);
  await app.sees(/^Expired \(/);
}

/** In the window of a renewal: fills in the form that it demands, and submits both. */
export async function renewWithForm(app: App): Promise<void> {
  await app.page.getByText('Certificate check').click();
  await app.page.getByRole('checkbox').first().click();
  await app.page
    .getByRole('button', { name: /^submit/i })
    .last()
    .click();
  await app.sees('Submitted By');
  await press(app, 'Submit Button');
  await app.byID('Renew').waitFor({ state: 'detached' });
}
