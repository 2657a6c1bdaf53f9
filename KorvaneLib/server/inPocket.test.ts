/*
 * Plays a phone that is locked with changes still unsent, and checks what gets them moving again.
 * Each test runs against a test server, with fetch and Date.now replaced: line decides the fate of
 * each request, and passed moves the clock without waiting. Signs from outside come through push
 * and report. The tests then watch server.received for what has arrived, and requests for how many
 * tries it took.
 */
import NetInfo, { type NetInfoState } from '@react-native-community/netinfo';

import type { DevServer } from '@/devserver/startServer';
import { tables } from '@/KorvaneLib/Database/registry';
import { currentAlert } from '@/platform/alerts';
import { saveFile } from '@/platform/files';
import { forceReachable, isReachable } from '@/platform/reachability';
import { lockPhone, unlockPhone } from '@/testing/lockPhone';
import { closeTestServer, openTestServer, signIn, until } from '@/testing/signedInSession';
import { notificationReceived } from './notificationReceived';
import { startPost } from './uploadLoop';

/**
 * The first listener that was registered with NetInfo while the imports ran. Calling it plays a
 * change of network.
 */
const reportNetwork = jest.mocked(NetInfo.addEventListener).mock.calls[0]![0];
const report = (type: string) => reportNetwork({ type } as NetInfoState);
const push = () => void notificationReceived({ notification: { title: 'New job' } }, 'background');

let server: DevServer;
/** What becomes of the next requests: a "lost" answer never comes, though the server has heard. The last one stays. */
let line: ('good' | 'dead' | 'lost')[] = ['good'];
let requests = 0;
/** By which the clock is ahead. */
let passed = 0;

beforeEach(async () => {
  server = await openTestServer();
  await signIn('tech@sample.test');
  await startPost();
  [requests, passed, line] = [0, 0, ['good']];
  // The real functions are taken before the spies replace them, or each spy would call itself.
  // passed is read at every call, so a test can move the clock at any time.
  const { now } = Date;
  jest.spyOn(Date, 'now').mockImplementation(() => now() + passed);
  const send = fetch;
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (address, options) => {
    requests += 1;
    // With ['dead', 'good'] the first request fails, and the second and all later ones get
    // through.
    const course = line.length > 1 ? line.shift() : line[0];
    if (course === 'dead') throw new Error('no line');
    const answer = await send(address, options);
    // The request has been sent and answered by now; a lost one just leaves its caller waiting.
    return course === 'good' ? answer : new Promise(() => undefined);
  });
  forceReachable(null);
  report('cellular');
  await until(isReachable);
});

afterEach(async () => {
  unlockPhone();
  jest.restoreAllMocks();
  await closeTestServer(server);
});

const save = async () => tables.Tasks.saveEntity(await tables.Tasks.getNewRecord());
/**
 * Measures with performance.now, because Date.now is under the control of the test. The end is
 * worked out anew at each call.
 */
const rest = (end = performance.now() + 300) => until(() => performance.now() > end);

test.each([
  ['a push message comes', true, push],
  ['the signal gets better', false, () => report('cellular')],
  [
    'there is a Wi-Fi, and its first question is lost',
    true,
    () => ((line = ['dead', 'good']), report('wifi')),
  ],
])('what was saved and locked in a cellar goes out when %s', async (_title, isNoticed, sign) => {
  lockPhone();
  line = ['dead'];
  await save();
  await rest();
  // Counts from here, so that the limit below covers what is tried while the phone lies locked,
  // not the first tries after saving.
  requests = 0;
  // One that has come late.
  if (isNoticed) push();
  await rest();
  // After the push the app knows that it has no connection; without one it still believes in it,
  // and the better signal has to do.
  expect(isReachable()).toBe(!isNoticed);
  expect(requests).toBeLessThan(3);
  line = ['good'];
  sign();
  await until(() => server.received.length === 1);
});

test.each([
  ['a push message comes', push],
  ['there is a Wi-Fi', () => report('wifi')],
])('where an answer is lost for good, the queue goes on when %s', async (_title, sign) => {
  line = ['lost', 'good'];
  await save();
  lockPhone();
  await until(() => server.received.length === 1);
  await save();
  // Three minutes by the clock, while the first request still waits for its answer and the second
  // change waits behind it.
  passed = 180_000;
  sign();
  await until(() => server.received.length === 2);
  expect(requests).toBeLessThan(10);
});

test('what stood in the way is no longer told once all has gone out elsewhere', async () => {
  server.faults.add({ kind: 'status', status: 403, path: 'MobileAsync/Data/', times: 0 });
  await save();
  await until(currentAlert);
  expect(currentAlert()?.title).toBe('Save Error');
  lockPhone();
  // Cleared once the phone is locked, so the change goes out in the background and the alert has
  // to vanish without a press.
  server.faults.clear();
  report('wifi');
  await until(() => server.received.length === 1);
  await until(() => !currentAlert());
});

test('a film that the server is still storing when the phone is unlocked is not sent again', async () => {
  server.faults.add({ kind: 'delay', path: 'MobileAsync/Data/files/', milliseconds: 1000 });
  await saveFile('film', Buffer.from('film').toString('base64'), 'mp4', false);
  await tables.File.saveEntity({
    ...(await tables.File.getNewRecord()),
    fileID: 'film',
    fileExtension: 'mp4',
  });
  const sent = () => server.requests.filter(({ path }) => path.startsWith('MobileAsync/Data/files/'));
  await until(() => sent().length === 1);
  lockPhone();
  // An hour passes by the clock while the server takes its real second to store the film. The age
  // of the request alone must not cause a second one.
  passed = 3_600_000;
  unlockPhone();
  await until(() => server.received.length === 1);
  expect(sent()).toHaveLength(1);
});
