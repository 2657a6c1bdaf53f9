/*
 * Plays through a window with a stack of screens: Escape with unsaved text asks first, a failed
 * screen recovers by a retry, and a last Escape closes the window.
 */
import { appTest } from './appTest';
import { typeInto } from './steps/screen';

appTest(
  'a stack in a window: an editor asks, a failure has a way on, the back key closes last',
  async (app) => {
    const { page } = app;
    await page.goto('/?gallery=Stacks');
    await app.byID('Open a stack').click();
    await app.byID('Edit').click();
    await typeInto(app.byID('Name'), 'Pump');
    await page.keyboard.press('Escape');
    await app.byID('Discard Changes').click();
    await app.byID('Name').waitFor({ state: 'detached' });

    await app.byID('Fail').click();
    await app.byID('Retry').waitFor();
    await app.byID('Retry').click();
    await app.byID('Fail').waitFor();
    // Takes the errors out of the list while reading them, so it is empty afterwards.
    expect(app.errors.splice(0).map(({ message }) => message)).toEqual(['The sample was told to fail.']);

    await page.keyboard.press('Escape');
    await app.byID('Fail').waitFor({ state: 'detached' });
  },
);
