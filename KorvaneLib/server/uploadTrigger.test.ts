/*
 * Tests uploading against a development server that records what reaches it. Each test signs in,
 * stores rows, then disturbs the way up with a locked phone, a fault set on the server or a
 * reported change of network, and waits for `server.received` to grow. Several tests first stretch
 * the shared waiting times, so that the disturbance and no ordinary timer has to bring the row up.
 * Each test gets its own server; the phone is unlocked before that server closes.
 */
import NetInfo, { type NetInfoState } from '@react-native-community/netinfo';

import type { DevServer } from '@/devserver/startServer';
import { Database } from '@/KorvaneLib/Database/Database';
import { tables } from '@/KorvaneLib/Database/registry';
import { saveFile } from '@/platform/files';
import { pace } from '@/platform/transfer/pace';
import { lockPhone, unlockPhone } from '@/testing/lockPhone';
import { closeTestServer, openTestServer, signIn, until } from '@/testing/signedInSession';
import Korvane from './Korvane';
import { usualPauses } from './Retry';
import { finishUploads, sendRows, startPost } from './uploadLoop';
import { uploadDelay } from './uploadTrigger';

jest.setTimeout(60_000);

/**
 * The listener that was registered first while the imports above ran. Calling it plays a change of
 * network; without a registration by then, this line throws and no test runs.
 */
const reportNetwork = jest.mocked(NetInfo.addEventListener).mock.calls[0]![0];

let server: DevServer;

beforeEach(async () => {
  server = await openTestServer();
});

afterEach(() => {
  unlockPhone();
  return closeTestServer(server);
});

async function takePhoto(fileID: string): Promise<void> {
  await saveFile(fileID, Buffer.from('photo').toString('base64'), 'png', false);
  await tables.File.saveEntity({ ...(await tables.File.getNewRecord()), fileID, fileExtension: 'png' });
}

test('edits go up though the phone is locked at once, which stops all timers', async () => {
  await signIn('tech@sample.test');
  await new Promise((resolve) => void Korvane.refreshData(resolve, false));
  await startPost();
  const [first, second] = await Database.getFilteredData<{ taskID: string }>({
    table: tables.Tasks,
    limit: 2,
  });

  // A minute is as long as a test may take, so the usual delay after an edit can't be what sends
  // the row.
  uploadDelay.milliseconds = 60_000;
  await tables.Tasks.changeEntity(first!.taskID, { description: 'Just before' });
  lockPhone();
  // The first row must have arrived before the second edit, so that this edit surely falls into
  // the time when the phone is locked.
  await until(() => server.received.length === 1);
  await tables.Tasks.changeEntity(second!.taskID, { description: 'Still being saved' });
  await until(() => server.received.length === 2);
  expect(server.received).toMatchObject([{ entityID: first!.taskID }, { entityID: second!.taskID }]);
});

test('whoever locks the phone while something is sent reads afterwards what has become of it', async () => {
  await signIn('tech@sample.test');
  server.faults.add({ kind: 'delay', path: 'MobileAsync/Data/', milliseconds: 500 });
  const task = { ...(await tables.Tasks.getNewRecord()), description: 'Mine' };
  await tables.Tasks.saveEntity(task);
  // Kept as a promise: the lock has to come between the request reaching the server and its answer
  // 500 ms later.
  const unsent = sendRows([{ tableName: 'Tasks', id: task.taskID! }]);
  await until(() => server.requests.some(({ path }) => path.startsWith('MobileAsync/Data/')));
  lockPhone();
  expect(await unsent).toEqual(new Map());
});

test('in the pocket a photo is tried a few times, and goes up over the next line', async () => {
  await signIn('tech@sample.test');
  await startPost();
  const asked = jest.spyOn(globalThis, 'fetch');
  server.faults.add({ kind: 'drop-before', path: 'MobileAsync/Data/', times: 0 });
  lockPhone();
  await takePhoto('photo');
  // The default value is worked out at each call, so every rest lasts 500 ms from its own start.
  const rest = (end = Date.now() + 500) => until(() => Date.now() > end);
  await rest();
  // Whoever delivers a push message waits until nothing is under way.
  await finishUploads();
  await rest();
  // A bound and no exact number, because the spy counts every fetch since it was set, whatever it
  // was for.
  expect(asked.mock.calls.length).toBeLessThan(12);
  server.faults.clear();
  // The phone is still locked here, so the row has to go up on this report alone.
  reportNetwork({ type: 'wifi' } as NetInfoState);
  await until(() => server.received.length === 1);
});

test('a photo that hangs while its user signs out begins anew when they are back', async () => {
  const { contents, standstill } = pace;
  Object.assign(pace, { contents: 1, standstill: 100 });
  // 90 seconds outlast the 60 that a test may take: sitting out the first attempt can't make this
  // pass.
  server.faults.add({ kind: 'delay', path: 'MobileAsync/Data/files/', milliseconds: 90_000 });
  await signIn('tech@sample.test');
  await takePhoto('photo');
  await startPost();
  // The queue's owner changes here and again on the next line, and each change makes the upload
  // trigger try everything anew.
  await signIn('empty@sample.test');
  await signIn('tech@sample.test');
  await until(() => server.received.length === 1);
  Object.assign(pace, { contents, standstill });
});

test('what one line has cut off goes up over the next, also where nobody was offline in between', async () => {
  await signIn('tech@sample.test');
  // With pauses of a minute between attempts, a mere retry comes too late to be mistaken for the
  // effect of the new line.
  Object.assign(usualPauses, { first: 60_000, longest: 60_000 });
  server.faults.add({ kind: 'drop-before', path: 'MobileAsync/Data/', times: 0 });
  await tables.Tasks.saveEntity({ ...(await tables.Tasks.getNewRecord()), description: 'Mine' });
  await startPost();
  // The save itself has begun another one.
  await new Promise((resolve) => setTimeout(resolve, 200));
  server.faults.clear();
  reportNetwork({ type: 'cellular' } as NetInfoState);
  await until(() => server.received.length === 1);
});
