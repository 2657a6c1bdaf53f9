import type { App } from '@/e2e/appTest';
import { press, typeInto } from './screen';

const now = new Date();
const hoursAhead = 12 - now.getUTCHours();

/** The zone where it is about noon now, so that no day ends during a test. */
export const aboutNoon = `Etc/GMT${hoursAhead > 0 ? '-' : '+'}${Math.abs(hoursAhead)}`;
/** Today's row of the week, in that zone. */
export const todayTab = `${now.toISOString().slice(8, 10)} Tab`;

/** From the week. */
export async function clockIn(app: App, note: string): Promise<void> {
  await app.byID(todayTab).getByTestId('ADD TIME').click();
  await press(app, 'Clock In');
  await typeInto(app.page.getByRole('textbox').first(), note);
  await press(app, 'Save');
  await app.sees(/Running Timer: 00:0\d:/);
}

/** From the week. The editor stays open, unsaved. */
export async function clockOut(app: App): Promise<void> {
  await press(app, 'Running Timers');
  await press(app, 'Clock Out');
  await app.byID('Split Time').waitFor();
}
