/*
 * Runs the support mail and the data reset against a development server with a signed-in user and
 * three queued changes. The setup signs in while the server can be reached and then goes offline,
 * so the queue stays put until a test goes online itself. Reset tests start the reset without
 * awaiting it, wait for its alert, press a button, and only then await the result.
 */
import type { DevServer } from '@/devserver/startServer';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { KorvaneNativeSync } from '@/KorvaneLib/bridges/KorvaneNativeSync';
import { Database } from '@/KorvaneLib/Database/Database';
import { currentAlert } from '@/platform/alerts';
import { databaseService } from '@/platform/database';
import { appFolder } from '@/platform/files/appFolder';
import { forceReachable } from '@/platform/reachability';
import { pressOnAlert } from '@/testing/pressOnAlert';
import { closeTestServer, openTestServer, signIn, until } from '@/testing/signedInSession';
import { contactSupportEmailBody } from './contactSupportEmailBody';
import { contactSupport, resetAppData } from './syncHelp';

let server: DevServer;

beforeEach(async () => {
  server = await openTestServer();
  await signIn('tech@sample.test');
  forceReachable(false);
  // Shared by the first POST and the PATCH, so both queued changes belong to the same task.
  const changed = { entityID: 't1', entityType: 'Tasks', modDate: 1 };
  await databaseService.saveEntities({
    tableName: 'POST',
    entities: [
      { postID: 'p1', ...changed, postBody: '{"type":"create-task"}' },
      { postID: 'p2', entityID: 'f1', entityType: 'File', modDate: 2 },
    ],
  });
  // With this row three changes wait, two POSTs and one PATCH, which is the count that the reset
  // tests expect.
  await databaseService.saveEntities({
    tableName: 'PATCH',
    entities: [{ patchID: 'c1', ...changed, changes: '{"description":"Größe"}' }],
  });
});

afterEach(() => closeTestServer(server));

test('the mail to support tells of the device, the user and all that waits, and of no token', async () => {
  const body = await contactSupportEmailBody();
  expect(body).toMatch(
    /^PLEASE DESCRIBE ISSUE HERE:\n{13}InstallationID: \S+\n\nUserID: \S+\nShardID: 1001\n/,
  );
  expect(body).toContain('Email: tech@sample.test\n\nApp Version: 1.0.0  (1)\n');
  expect(body).toMatch(
    /Connected To Internet: false\n\nPOSTs: \n\n{"type":"create-task"}\n\n,File: f1PATCHs: \n\n{"description":"Größe"}$/,
  );
  expect(body).not.toContain(Database.currentSessionSubject.value!['accessToken' as never]);
});

test('with the mail goes what was damaged of the own data, and nothing of others', async () => {
  const own = `damaged-1-${databaseService.dbFileName}`;
  // The second name carries the shard ID 1001 that the signed-in user has too, so a filter that
  // matched the shard alone would let it through.
  for (const name of [own, 'damaged-2-1001-somebody.db', 'damaged-3-KorvaneMaster.db'])
    await appFolder('kept').writeBase64(name, 'AP8=');
  const share = jest.spyOn(KorvaneNative, 'share').mockResolvedValue();
  await contactSupport();
  // Compares the whole list of calls: one share, holding one file. A second call or a second file
  // would fail it.
  expect(share.mock.calls.map(([files]) => JSON.parse(files))).toEqual([
    [expect.objectContaining({ fileName: own })],
  ]);
});

test.each([
  ['There are 3 pending changes on your device.', () => undefined],
  [
    'Pending changes will be deleted.',
    () => jest.spyOn(Database, 'countPending').mockRejectedValueOnce(new Error('locked')),
  ],
])('a reset that would delete work asks first: %s', async (question, prepare) => {
  // Has to come before the reset starts. The rejection holds for one call, so the count at the end
  // of the test reaches the database again and gives 3.
  prepare();
  // Not awaited here: the promise settles only after the alert is answered, so waiting for it now
  // would never end.
  const asked = resetAppData();
  await until(currentAlert);
  const alert = currentAlert()!;
  expect(alert.message).toContain(question);
  pressOnAlert('Cancel');
  await asked;
  expect(await Database.countPending()).toBe(3);
});

test.each([
  ['a page of its own network', { kind: 'html' }, /^Your data [^]* sign-in page/],
  ['a server that renews sessions and gives no data', { kind: 'status', status: 503 }, /not available/],
  ['one that still prepares them', { kind: 'status', status: 202, body: { retryAfter: 1 } }, /not available/],
  ['a line that breaks', { kind: 'drop-before' }, /connection broke/],
] as const)('nothing is deleted where nothing would come back: %s', async (_, fault, message) => {
  server.faults.add({ ...fault, path: 'Data/', times: 0 });
  // A spy left by an earlier row would still hold its calls, hence the clearing.
  const cancelDownloads = jest.spyOn(KorvaneNativeSync, 'cancelSync').mockClear();
  forceReachable(true);
  const asked = resetAppData();
  await until(currentAlert);
  pressOnAlert('Reset Data');
  await asked;
  expect(currentAlert()?.message).toMatch(message);
  // Downloads must still be running and the queue whole: the server's data is tried before
  // anything is stopped or deleted.
  expect(cancelDownloads).not.toHaveBeenCalled();
  expect(await Database.countPending()).toBe(3);
});
