import { App } from '@/e2e/appTest';
import { compareMeasured } from './compare';

/** Milliseconds in which a list has drawn all that it means to. */
const REST = 400;
const FRAMES = 20;

let app: App;
beforeAll(async () => void (app = await App.open({})));
afterAll(() => app.close());

test('a screenful of work orders scrolled', async () => {
  const { page, context } = app;
  await page.goto('/?gallery=LongLists');
  const browser = await context.newCDPSession(page);
  await browser.send('Performance.enable', { timeDomain: 'threadTicks' });
  const scriptTime = async () => {
    const { metrics } = await browser.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'ScriptDuration')!.value * 1000;
  };

  const scroll = async (rows: number) => {
    await page.getByText(String(rows), { exact: true }).click();
    await page.waitForTimeout(REST);
    const before = await scriptTime();
    await app.byID('Work orders').evaluate(async (list, frames) => {
      for (let frame = 0; frame < frames; frame += 1) {
        list.scrollTop += list.clientHeight / frames;
        await new Promise(requestAnimationFrame);
      }
    }, FRAMES);
    await page.waitForTimeout(REST);
    return (await scriptTime()) - before;
  };
  // Most of twenty rows are drawn before the scrolling begins. Against a hundred, the length alone counts.
  for (const few of [20, 100]) {
    await compareMeasured(`Script time for a screenful scrolled, 1,000 rows against ${few}`, {
      ours: () => scroll(1000),
      bare: () => scroll(few),
      goal: 1.5,
    });
  }
});
