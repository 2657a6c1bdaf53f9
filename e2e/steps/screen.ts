import type { Locator } from 'playwright-core';

import { makePicture } from '@/devserver/pictures/makePicture';
import type { App } from '@/e2e/appTest';
import { drag } from './gestures';

/** Screens and windows stay in the page below those that cover them: the last one that can be seen is in front. */
export const inFront = (app: App, testID: string | RegExp) =>
  app.page.getByTestId(testID).filter({ visible: true }).last();

/**
 * Looks for its control anew now and then: a window may still be opening over something of the same name, which is then
 * no longer in front.
 */
async function patiently(act: (options: { timeout?: number }) => Promise<void>): Promise<void> {
  for (let tries = 0; tries < 3; tries++) {
    try {
      return await act({ timeout: 4000 });
    } catch {
      // The last try says what is wrong.
    }
  }
  await act({});
}

export const press = (app: App, testID: string | RegExp) =>
  patiently((options) => inFront(app, testID).click(options));

/** Presses what says exactly this. */
export const choose = (app: App, text: string | RegExp) =>
  patiently((options) =>
    app.page.getByText(text, { exact: true }).filter({ visible: true }).last().click(options),
  );

/** Taps in the middle of a field and presses keys, as a person does: they join what the field still holds. */
export async function typeInto(field: Locator, text: string): Promise<void> {
  await patiently(async (options) => {
    await field.tap(options);
    await hasFocus(field);
  });
  await field.page().keyboard.type(text);
}

/** In place of all that the field holds. */
export async function typeOver(field: Locator, text: string): Promise<void> {
  await typeInto(field, '');
  await field.page().keyboard.press('Control+A');
  await field.page().keyboard.type(text);
}

/** Into the dialog for a date, a time or a duration, which has the focus as soon as it opens. */
export async function typeTime(app: App, keys: string): Promise<void> {
  await hasFocus(app.byID('DateTimeValue'));
  await app.page.keyboard.type(keys);
  await press(app, 'OK');
}

async function hasFocus(field: Locator): Promise<void> {
  for (let tries = 0; !(await field.evaluate((input) => input.matches(':focus'))); tries++) {
    if (tries === 20) throw new Error(`It has no focus: ${String(field)}`);
    await field.page().waitForTimeout(50);
  }
  // Some fields select their text a moment later.
  await field.page().waitForTimeout(50);
}

/** Opens the pad behind a signature's button, signs and saves. */
export async function sign(app: App, name: string): Promise<void> {
  await press(app, `${name}-SignatureButton`);
  await drag(app.byID('signature'), [20, 40], [200, 100]);
  await app.byID('signatureSave').click();
}

/** Hands a picture to the chooser that `open` brings up. */
export async function givePicture(app: App, name: string, open: () => Promise<void>): Promise<void> {
  const [chooser] = await Promise.all([app.page.waitForEvent('filechooser'), open()]);
  await chooser.setFiles({ name: `${name}.png`, mimeType: 'image/png', buffer: makePicture(name) });
}

/** A browser without a camera offers a field for the code once the scanner is ready. */
export async function typeCode(app: App, code: string): Promise<void> {
  await typeInto(inFront(app, 'Type the code instead'), code);
  await app.page.keyboard.press('Enter');
}
