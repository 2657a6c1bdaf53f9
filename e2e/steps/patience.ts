import type { BrowserContext, Locator } from 'playwright-core';

/** Milliseconds between two presses at one place, for a person who looks what the first has done. */
const GLANCE = 550;
/** In points; beyond it, a second press is aimed anew. */
const REACH = 60;

/** Runs in the page, before anything else: notes where it was pressed last. */
const notePresses = `if (window === top) addEventListener('pointerup', ({ clientX, clientY }) => {
  window.lastPress = { x: clientX, y: clientY, at: Date.now() };
}, true);`;

/** Runs in the page: for how long a person would still look before pressing this. */
function pauseBefore(control: Element, { GLANCE, REACH }: { GLANCE: number; REACH: number }): number {
  const { lastPress } = window as { lastPress?: { x: number; y: number; at: number } };
  if (!lastPress) return 0;
  const { left, top, width, height } = control.getBoundingClientRect();
  const way = Math.hypot(left + width / 2 - lastPress.x, top + height / 2 - lastPress.y);
  return way < REACH ? Math.max(0, lastPress.at + GLANCE - Date.now()) : 0;
}

const patient = new WeakSet<object>();

/**
 * Lets every `click` and `tap` of a test wait as a person does: the app passes over the second of two quick presses at
 * one place when something else lies there by then.
 */
export async function pressPatiently(context: BrowserContext): Promise<void> {
  await context.addInitScript(notePresses);
  const locators = Object.getPrototypeOf(context.pages()[0]!.locator('html')) as Locator;
  if (patient.has(locators)) return;
  patient.add(locators);
  let pressedAt = 0;
  for (const name of ['click', 'tap'] as const) {
    const press = locators[name];
    locators[name] = async function (this: Locator, options) {
      if (!options?.trial && Date.now() - pressedAt < GLANCE) {
        // A window that still slides in has its controls elsewhere.
        await press.call(this, { ...options, trial: true });
        await this.page().waitForTimeout(await this.evaluate(pauseBefore, { GLANCE, REACH }));
      }
      await press.call(this, options);
      if (!options?.trial) pressedAt = Date.now();
    };
  }
}
