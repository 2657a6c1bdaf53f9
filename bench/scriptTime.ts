import type { Locator } from 'playwright-core';

import type { App } from '@/e2e/appTest';

/** Milliseconds in which a list has drawn all that it means to. */
const REST = 500;
const FRAMES = 20;

/** Gives a function that tells how many milliseconds the page's scripts spend on a piece of work. */
export async function scriptTimer({ context, page }: App) {
  const browser = await context.newCDPSession(page);
  await browser.send('Performance.enable', { timeDomain: 'threadTicks' });
  const scriptTime = async () => {
    await page.waitForTimeout(REST);
    const { metrics } = await browser.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'ScriptDuration')!.value * 1000;
  };
  return async (work: () => Promise<unknown>) => {
    const before = await scriptTime();
    await work();
    return (await scriptTime()) - before;
  };
}

/** Beyond `deepest` screenfuls it begins at the top again, since a short list would be at its end. */
export const scrollScreenful = (list: Locator, deepest = 3): Promise<void> =>
  list.evaluate(
    async (element, { frames, limit }) => {
      if (element.scrollTop > limit * element.clientHeight) element.scrollTop = 0;
      for (let frame = 0; frame < frames; frame += 1) {
        element.scrollTop += element.clientHeight / frames;
        await new Promise(requestAnimationFrame);
      }
    },
    { frames: FRAMES, limit: deepest },
  );
