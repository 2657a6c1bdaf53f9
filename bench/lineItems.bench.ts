/*
 * Measures the line items tab of a job with 500 items against one with 10, each in its own running
 * app. The items are put on the server before the sign-in, so the first download brings them, and
 * the app then goes offline to keep transfers out of the times. Every step starts with the tab
 * open and leaves it open, so the steps can follow each other in any order.
 */
import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { App } from '@/e2e/appTest';
import { hasAllData, signIn } from '@/e2e/signIn';
import { openJob } from '@/e2e/steps/lineItems';
import { press } from '@/e2e/steps/screen';
import { compareMeasured } from './compare';
import { scriptTimer, scrollScreenful } from './scriptTime';

const DAY = 86_400_000;
const A_DAY = 10;

/** An app at a job with so many line items of labour, ten on each day up to yesterday. */
async function appWithJob(count: number) {
  const app = await App.open({});
  const company = app.server.company('1001');
  const { jobID } = company.rows('jobs').find(({ jobNumber }) => jobNumber === '12006')!;
  // The labour the job already has serves as the pattern for the new items, so there must be at
  // least one. It is cancelled below, to leave the count to the new items.
  const labor = company
    .rows('assignments')
    .filter((row) => row.jobID === jobID && row.includeInProductionSchedule);
  for (const { assignmentID } of labor) company.change('assignments', assignmentID, { cancelled: true });
  for (let index = 0; index < count; index += 1) {
    // Items 0 to 9 start one day ago, 10 to 19 two days ago, and item 499 fifty days ago.
    const start = new Date(Date.now() - (1 + Math.floor(index / A_DAY)) * DAY).toISOString();
    company.put('assignments', {
      ...labor[index % labor.length],
      assignmentID: `item ${index}`,
      start,
      end: start,
    });
  }
  await signIn(app, 'tech@sample.test');
  await hasAllData(app);
  await app.goOffline();
  await openJob(app, '#12006');
  await press(app, 'Line Items Tab');

  const measure = await scriptTimer(app);
  return {
    app,
    open: async () => {
      await app.page.goBack();
      return measure(() => press(app, 'Line Items Tab').then(() => app.byID('Line Item').first().waitFor()));
    },
    /** The database works beside the scripts, so its share shows in the waiting alone. */
    wait: async () => {
      await app.page.goBack();
      // A tap that follows the last one too soon could be dropped as a double tap.
      await app.page.waitForTimeout(doubleTap.interval);
      // The clock runs inside the page, so the way between test and browser is not counted. The
      // row is looked for once per frame, which is also how fine the result can be.
      return app.byID('Line Items Tab').evaluate(async (row: HTMLElement) => {
        const start = performance.now();
        row.click();
        while (!document.querySelector('[data-testid="Line Item"]')) await new Promise(requestAnimationFrame);
        return performance.now() - start;
      });
    },
    scroll: () => measure(() => scrollScreenful(app.byID('LineItemsList'), 2)),
  };
}

test("a job's line items", async () => {
  const [long, short] = await Promise.all([appWithJob(500), appWithJob(10)]);
  try {
    for (const [step, what] of [
      ['open', 'Script time to open'],
      ['wait', 'Waiting for the first of'],
      ['scroll', 'Script time to scroll'],
    ] as const) {
      await compareMeasured(`${what} a job's line items, 500 against 10`, {
        ours: long[step],
        bare: short[step],
        goal: 1.5,
        rounds: 5,
      });
    }
  } finally {
    await Promise.all([long.app.close(), short.app.close()]);
  }
});
