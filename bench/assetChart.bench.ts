/*
 * Compares the script time of a chart with 500 added tasks to that of one with 20, for opening it
 * and for scrolling it. Each chart lives in its own app, prepared once and then measured over
 * several rounds.
 */
import { App } from '@/e2e/appTest';
import { chooseFromMenu, downloadAndOpenChart, openAssets, openHub, tapChartCard } from '@/e2e/steps/chart';
import { inFront, press } from '@/e2e/steps/screen';
import { compareMeasured } from './compare';
import { scriptTimer, scrollScreenful } from './scriptTime';

/** An app that shows a chart with so many more components, of one task each: the most lines that tasks can take. */
async function appWithChart(tasks: number) {
  const app = await App.open({});
  await openAssets(app);
  await openHub(app, 'EX-101');
  await downloadAndOpenChart(app);
  await app.goOffline();
  await chooseFromMenu(app, 'quickadd');
  // Clicks inside the page, which spares a round trip for each. The timeout between clicks lets
  // the app handle one before the next.
  await inFront(app, / plus$/).evaluate(async (plus: HTMLElement, times) => {
    for (let time = 0; time < times; time += 1) {
      plus.click();
      await new Promise((resolve) => setTimeout(resolve));
    }
  }, tasks);
  await press(app, 'Add');
  await app.byID('Hose 1').waitFor({ state: 'attached' });

  const measure = await scriptTimer(app);
  return {
    app,
    // Leaves the chart that is still open, before the measuring begins.
    open: async () => {
      await app.page.keyboard.press('Escape');
      return measure(() => tapChartCard(app).then(() => app.sees('Fan belt')));
    },
    scroll: () => measure(() => scrollScreenful(app.byID('PM Chart'))),
  };
}

test("an asset's chart", async () => {
  const [long, short] = await Promise.all([appWithChart(500), appWithChart(20)]);
  try {
    // Opening comes first and leaves the chart on screen for the scrolling.
    for (const step of ['open', 'scroll'] as const) {
      await compareMeasured(`Script time to ${step} a chart, 500 tasks against 20`, {
        ours: long[step],
        bare: short[step],
        goal: 1.5,
        rounds: 3,
      });
    }
  } finally {
    await Promise.all([long.app.close(), short.app.close()]);
  }
});
