import type { DevServer } from '@/devserver/startServer';
import { KorvaneNativePost } from '@/KorvaneLib/bridges/KorvaneNativePost';
import { tables } from '@/KorvaneLib/Database/registry';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { trackedEvents } from '@/platform/analytics';
import { forceReachable } from '@/platform/reachability';
import { lockPhone, unlockPhone } from '@/testing/lockPhone';
import { closeTestServer, openTestServer, signIn, until } from '@/testing/signedInSession';
import Korvane from './Korvane';
import { notificationReceived } from './notificationReceived';

let server: DevServer;

beforeEach(async () => {
  server = await openTestServer();
  await signIn('tech@sample.test');
});

afterEach(() => closeTestServer(server));

const downloaded = () => {
  const lists = server.requests.flatMap(({ path }) =>
    path.startsWith('Mobile/Data/') ? path.slice(12) : [],
  );
  return [...new Set(lists)].sort();
};

test('a message to the user brings the news behind it while the app is in front, and never else', async () => {
  const message = { notification: { title: 'New job' } };
  await notificationReceived(message, 'background');
  forceReachable(false);
  await notificationReceived(message, 'active');
  expect(downloaded()).toEqual([]);
  forceReachable(true);
  await notificationReceived({ data: {}, ...message }, 'active');
  expect(downloaded()).toEqual([
    ...['assignmentCollections', 'assignmentTypes', 'assignments', 'hubNotifications', 'jobs', 'messages'],
  ]);
});

test('a download that rests in the pocket goes on with the next message, whatever it says', async () => {
  server.faults.add({ kind: 'drop-before', path: 'Mobile/Data/', times: 2 });
  lockPhone();
  const end = Korvane.getData('tasks', true);
  const later = Date.now() + 500;
  await until(() => Date.now() > later);
  await notificationReceived({ notification: { title: 'New job' } }, 'background');
  expect(await end).toBe('success');
  unlockPhone();
});

const fromSupport = (request: object) => ({
  data: { NotificationType: '4', Message: JSON.stringify(request) },
});

test('support has a lost row created anew, sends what was refused for good, and gets a copy of the queue', async () => {
  const asset = { ...(await tables.Asset.getNewRecord()), unitID: 'Lost' };
  await tables.Asset.saveEntityLocally(asset);
  const request = { debugCode: 'post', modelObject: 'assets', id: asset.assetID };
  server.faults.add({ kind: 'refuse', times: 3 });
  await notificationReceived(fromSupport(request), 'background');
  await until(async () => (await KorvaneNativePost.getPendingCounts()).due === 0);
  expect(server.received).toEqual([]);
  await notificationReceived(fromSupport({ debugCode: 'support_info' }), 'background');
  expect(server.received).toMatchObject([{ type: 'create-asset', entityID: asset.assetID }]);

  // The server may end a token before its time.
  server.accounts.expireTokens('access');
  await notificationReceived(fromSupport({ debugCode: 'backup_app' }), 'background');
  await until(currentAlert);
  expect(currentAlert()?.title).toBe('Backup Complete');
  answerAlert(currentAlert()!, null);
  expect(server.transfers.backups).toHaveLength(1);
});

test.each([
  [{ NotificationType: '5' }, 'Unknown NotificationType: 5'],
  [{ NotificationType: '4' }, 'Invalid notification "message" received'],
  [{ NotificationType: '4', Message: 'null' }, 'Invalid notification "message" received'],
  [{ NotificationType: '4', Message: '{}' }, 'Unknown debugCode: undefined'],
  [{ NotificationType: '4', Message: '{"debugCode":"stored_ids"}' }, 'Unknown debugCode: stored_ids'],
])('%p is reported and does nothing else', async (data, message) => {
  await notificationReceived({ data }, 'background');
  expect(trackedEvents.at(-1)).toMatchObject({ name: 'notification_error', properties: { message } });
});
