import { App } from '@/e2e/appTest';
import { compareMeasured } from './compare';
import { scriptTimer, scrollScreenful } from './scriptTime';

let app: App;
beforeAll(async () => void (app = await App.open({})));
afterAll(() => app.close());

test('a screenful of work orders scrolled', async () => {
  await app.page.goto('/?gallery=LongLists');
  const measure = await scriptTimer(app);
  const scroll = async (rows: number) => {
    await app.page.getByText(String(rows), { exact: true }).click();
    return measure(() => scrollScreenful(app.byID('Work orders')));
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
