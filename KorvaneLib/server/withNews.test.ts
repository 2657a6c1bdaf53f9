/*
 * Checks when `withNews` asks the server and how long it holds up its caller. The row in question
 * exists only on the server at first, so a look has to fetch it, while faults on that one path
 * make the fetch fail or drag. The patience is shared by the whole module and is put back after
 * each test.
 */
import { tenants } from '@/devserver/people';
import type { DevServer } from '@/devserver/startServer';
import { tables } from '@/KorvaneLib/Database/registry';
import { currentAlert } from '@/platform/alerts';
import { lockPhone, unlockPhone } from '@/testing/lockPhone';
import { closeTestServer, openTestServer, signIn } from '@/testing/signedInSession';
import { newsPatience, withNews } from './withNews';

const { milliseconds } = newsPatience;
let server: DevServer;

beforeEach(async () => {
  server = await openTestServer();
  await signIn('empty@sample.test');
});

afterEach(async () => {
  unlockPhone();
  newsPatience.milliseconds = milliseconds;
  await closeTestServer(server);
});

const path = 'Mobile/Data/associatedProducts';

test('what a colleague has taken is seen before it is asked for, and no failure or slow line asks anything', async () => {
  const read = () => tables.AssociatedProducts.getEntity('theirs');
  const look = () => withNews(read, (found) => !found, [tables.AssociatedProducts]);
  const row = { associatedProductID: 'theirs', taken: 2, deleted: false };
  server.company(tenants.empty).put('associatedProducts', row);

  server.faults.add({ kind: 'status', status: 404, path, times: 0 });
  expect(await look()).toBeNull();
  server.faults.clear();
  server.faults.add({ kind: 'delay', milliseconds: 500, path, times: 0 });
  // 50 ms of patience against an answer after 500: the second attempt runs before the news is in
  // and still finds nothing.
  newsPatience.milliseconds = 50;
  expect(await look()).toBeNull();
  expect(currentAlert()).toBeNull();

  server.faults.clear();
  newsPatience.milliseconds = milliseconds;
  expect(await look()).toMatchObject({ taken: 2 });
  // By now the row is stored on the device, so the first attempt finds it and the count of
  // requests must stay as it is.
  const { length } = server.requests;
  await look();
  expect(server.requests).toHaveLength(length);
});

test('whoever locks the phone meanwhile has what was pressed stored at once', async () => {
  server.faults.add({ kind: 'delay', milliseconds: 5000, path, times: 0 });
  const begun = Date.now();
  const looked = withNews(
    () => Promise.resolve(),
    () => true,
    [tables.AssociatedProducts],
  );
  lockPhone();
  await looked;
  // The answer takes 5 seconds and the patience lasts 4, so less than 3 shows that the lock itself
  // ended the wait.
  expect(Date.now() - begun).toBeLessThan(3000);
});
