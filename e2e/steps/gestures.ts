import type { Locator, Page } from 'playwright-core';

interface Point {
  x: number;
  y: number;
}

interface Hand {
  down(at: Point): Promise<void>;
  move(to: Point): Promise<void>;
  up(): Promise<void>;
}

/** Its touches go through the browser, which makes of them what it makes of real ones: scrolling, menus, clicks. */
async function fingerOn(page: Page): Promise<Hand> {
  const session = await page.context().newCDPSession(page);
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', touchPoints: Point[]) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints }).then(() => undefined);
  return {
    down: (at) => send('touchStart', [at]),
    move: (to) => send('touchMove', [to]),
    up: () => send('touchEnd', []).then(() => session.detach()),
  };
}

const mouseOn = ({ mouse }: Page): Hand => ({
  down: ({ x, y }) => mouse.move(x, y).then(() => mouse.down()),
  move: ({ x, y }) => mouse.move(x, y),
  up: () => mouse.up(),
});

const handOn = (page: Page, kind: 'finger' | 'mouse') =>
  kind === 'finger' ? fingerOn(page) : Promise.resolve(mouseOn(page));

/** Where a control stands in the window, once nothing lies over it. */
async function placeOf(control: Locator) {
  await control.tap({ trial: true });
  return (await control.boundingBox())!;
}

export async function holdAt(page: Page, { x, y }: Point, kind: 'finger' | 'mouse' = 'finger') {
  const hand = await handOn(page, kind);
  await hand.down({ x, y });
  await page.waitForTimeout(300);
  // No hand is quite still.
  await hand.move({ x: x + 1, y });
  await page.waitForTimeout(500);
  await hand.up();
}

/** Presses long, in the middle. */
export async function hold(control: Locator, kind?: 'finger' | 'mouse'): Promise<void> {
  const { x, y, width, height } = await placeOf(control);
  await holdAt(control.page(), { x: x + width / 2, y: y + height / 2 }, kind);
}

/** Taps one after the other, some milliseconds apart, wherever the control is by then and whatever the app does. */
export async function tapFast(control: Locator, { times = 2, pause = 200 } = {}): Promise<void> {
  const { x, y, width, height } = await placeOf(control);
  const page = control.page();
  const taps: Promise<void>[] = [];
  for (let count = 0; count < times; count++) {
    if (count > 0) await page.waitForTimeout(pause);
    // Its end would come only after all that it has opened.
    taps.push(page.touchscreen.tap(x + width / 2, y + height / 2));
  }
  await Promise.all(taps);
}

/**
 * Drags from one point of a control to another; both count from its upper left corner. Some things are dragged only
 * after a `rest`, in milliseconds.
 */
export async function drag(
  control: Locator,
  [fromX, fromY]: [number, number],
  [toX, toY]: [number, number],
  { kind = 'finger', rest = 0 }: { kind?: 'finger' | 'mouse'; rest?: number } = {},
): Promise<void> {
  const { x, y } = await placeOf(control);
  const hand = await handOn(control.page(), kind);
  await hand.down({ x: x + fromX, y: y + fromY });
  await control.page().waitForTimeout(rest);
  for (let part = 0.1; part <= 1; part += 0.1) {
    await hand.move({ x: x + fromX + (toX - fromX) * part, y: y + fromY + (toY - fromY) * part });
    await control.page().waitForTimeout(16);
  }
  await hand.up();
}
