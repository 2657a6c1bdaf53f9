import { App } from '@/e2e/appTest';
import { hasAllData, signIn } from '@/e2e/signIn';
import { compareMeasured } from './compare';

declare global {
  interface Window {
    benchDatabase: { due: number; lastAnswer: number };
  }
}

const opened: App[] = [];
afterAll(() => Promise.all(opened.map((app) => app.close())));

async function openCompany(userName: string): Promise<App> {
  const app = await App.open({ scale: true });
  opened.push(app);
  await signIn(app, userName);
  await hasAllData(app, 300_000);
  await app.context.addInitScript(watchDatabase);
  return app;
}

/** Milliseconds without a word to or from the database, after which the start counts as settled. */
const QUIET = 700;

/** The database works in a worker: notes how many of its answers are due, and when the last one came. */
function watchDatabase(): void {
  const database = (window.benchDatabase = { due: 0, lastAnswer: 0 });
  window.Worker = class extends Worker {
    constructor(...parameters: ConstructorParameters<typeof Worker>) {
      super(...parameters);
      const post = this.postMessage.bind(this);
      this.postMessage = (message) => {
        database.due += 1;
        post(message);
      };
      this.addEventListener('message', () => {
        database.due -= 1;
        database.lastAnswer = performance.now();
      });
    }
  };
}

/** Until the server has the download's confirmation and the database has given its last answer to anybody. */
async function start(app: App): Promise<number> {
  const confirmations = () => app.server.requests.filter(({ path }) => path === 'Mobile/Confirm').length;
  const before = confirmations();
  await app.killAndReopen();
  await app.byID("Today's Schedule").waitFor();
  await app.until(() => confirmations() > before);
  const settled = await app.page.waitForFunction((quiet) => {
    const { due, lastAnswer } = window.benchDatabase;
    return due === 0 && performance.now() - lastAnswer > quiet && lastAnswer;
  }, QUIET);
  return Number(await settled.jsonValue());
}

test('from opening the app until its download has settled', async () => {
  const large = await openCompany('scale@sample.test');
  const empty = await openCompany('empty@sample.test');
  await compareMeasured('The start with its download, 20,000 work orders against none', {
    ours: () => start(large),
    bare: () => start(empty),
    goal: 1.2,
    rounds: 7,
  });
});
