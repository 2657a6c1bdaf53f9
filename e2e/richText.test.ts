/*
 * Opens a sample of the text editor, saves once without a change and once with a red word added,
 * and compares the saved text each time.
 */
import { appTest } from './appTest';

appTest('formatted text keeps what it held and gains what is written', async ({ page }) => {
  await page.goto('/?gallery=RichText');
  const saved = page.getByTestId('Saved text');
  const before = await saved.textContent();
  const editor = page.frameLocator('iframe').first().getByRole('textbox');
  await editor.click();
  await page.getByTestId('Save').click();
  // Merely opening and saving must not rewrite the text.
  expect(await saved.textContent()).toBe(before);

  // Goes to the end first, so that the new word follows the old text.
  await editor.press('Control+End');
  await editor.press('Enter');
  await editor.press('Enter');
  await page.getByTestId('Red').click();
  // The editor takes the cursor back from the toolbar.
  await page.waitForFunction(() => document.activeElement?.tagName === 'IFRAME');
  await page.keyboard.type('Danger');
  await page.getByTestId('Save').click();
  await saved.getByText('<span style="color: #D9524F;">Danger</span>').waitFor();
  expect(await saved.textContent()).toContain('text-align:center');
});
