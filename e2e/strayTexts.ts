import type { BrowserContext } from 'playwright-core';

/** Runs in the page: what only a programmer should read. A key of a text, a place left unfilled, a value that is none. */
export function strayTexts(): string[] {
  // A null in JSON is shown on purpose, in the gallery.
  const stray =
    /\b(undefined|NaN|Infinity|Invalid Date)\b|(?<![:,[])\bnull\b|\[object |\{\{|\b(scenes|components|utils|global|navigation|spoken)\.[a-z]+\b/;
  const fields = [...document.querySelectorAll<HTMLInputElement>('input, textarea')];
  return [
    ...document.body.innerText.split('\n'),
    ...fields.flatMap(({ value, placeholder }) => [value, placeholder]),
  ].filter((text) => stray.test(text));
}

/** From now on, such a text on the screen at a tap counts as an error of the page. */
export const watchForStrayTexts = (context: BrowserContext) =>
  context.addInitScript(`if (window === top) addEventListener('pointerdown', () => {
    for (const text of (${String(strayTexts)})()) reportError(new Error('On the screen: ' + text));
  }, true);`);
