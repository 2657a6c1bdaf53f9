import { App } from '@/e2e/appTest';
import { hasAllData, signIn } from '@/e2e/signIn';
import { compare } from './compare';

const opened: App[] = [];
afterAll(() => Promise.all(opened.map((app) => app.close())));

async function openCompany(userName: string): Promise<App> {
  const app = await App.open({ scale: true });
  opened.push(app);
  await signIn(app, userName);
  await hasAllData(app);
  return app;
}

/** Until a finger would reach the first card of the home screen. */
async function start(app: App): Promise<void> {
  await app.killAndReopen();
  await app.page.waitForFunction(() => {
    const card = document.querySelector('[data-testid="Today\'s Schedule"]');
    if (!card) return false;
    const { x, y, width, height } = card.getBoundingClientRect();
    return card.contains(document.elementFromPoint(x + width / 2, y + height / 2));
  });
}

test('from opening the app to cards that can be tapped', async () => {
  const large = await openCompany('scale@sample.test');
  const empty = await openCompany('empty@sample.test');
  await compare('Opening the app with 20,000 work orders, against an empty company', {
    ours: () => start(large),
    bare: () => start(empty),
    goal: 1.2,
  });
});
