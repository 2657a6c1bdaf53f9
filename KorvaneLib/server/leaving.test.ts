/*
 * Checks what happens to unsent changes and typed input when a user logs out, switches accounts or
 * ends to act as somebody else. The tests hold back the usual upload, save an asset or a file,
 * start one of the ways to leave, and answer the alerts that come up. Faults of the test server
 * play weak and broken lines, and leavingPatience sets how soon a question appears. In the end
 * they compare who is signed in, what the server has received and what the person was told.
 */
import { tenants } from '@/devserver/people';
import type { DevServer } from '@/devserver/startServer';
import { currentSession, currentSessionSubject } from '@/KorvaneLib/Database/currentSession';
import { Database } from '@/KorvaneLib/Database/Database';
import { tables } from '@/KorvaneLib/Database/registry';
import { currentAlert } from '@/platform/alerts';
import { saveFile } from '@/platform/files';
import { keyValueStore } from '@/platform/keyValueStore';
import { forceReachable } from '@/platform/reachability';
import { pace } from '@/platform/transfer/pace';
import { pressOnAlert } from '@/testing/pressOnAlert';
import { closeTestServer, openTestServer, signIn, until } from '@/testing/signedInSession';
import { ClientManagerAPI } from './ClientManagerAPI';
import Korvane from './Korvane';
import { _KorvaneAPI } from './KorvaneAPI';
import { leavingPatience, leavingSubject, screens } from './leaving';
import { startPost } from './uploadLoop';
import { uploadDelay } from './uploadTrigger';

jest.setTimeout(30_000);

let server: DevServer;

beforeEach(async () => {
  server = await openTestServer();
  // Nothing goes up by itself.
  uploadDelay.milliseconds = 60_000;
  await signIn('admin@sample.test', tenants.plant);
});

afterEach(async () => {
  // screens, leavingPatience and pace are objects that the tests share, so whatever a test sets
  // there has to be put back, here or at its end.
  screens.isInputOpen = () => Promise.resolve(false);
  server.faults.clear();
  // What was left unsent goes with its database.
  if (!currentSession()) await signIn('admin@sample.test', tenants.plant);
  await closeTestServer(server);
});

const saveAsset = async (): Promise<string> => {
  const asset = { ...(await tables.Asset.getNewRecord()), unitID: 'Mine' };
  await tables.Asset.saveEntity(asset);
  // The ID comes with the new record, so a test can compare it with the entityID that the server
  // receives.
  return asset.assetID!;
};

const answer = async (text: string) => {
  await until(currentAlert);
  // Taken before the press, which may close the alert or bring up the next one. The tests check
  // its title and message afterwards.
  const alert = currentAlert()!;
  pressOnAlert(text);
  return alert;
};

/**
 * Bound before any test puts a spy in its place, so that a spy can still call the real one.
 */
const stopForReal = _KorvaneAPI.stopImpersonating.bind(_KorvaneAPI);
const actAsTechnician = () => ClientManagerAPI.impersonate('tech@sample.test');

/**
 * The name of the way, what has to happen first, the leaving itself, and who is signed in
 * afterwards: undefined stands for nobody.
 */
type Way = [string, () => Promise<unknown>, () => Promise<void>, userName: string | undefined];
const ways: [Way, Way, Way] = [
  ['logs out', async () => {}, Korvane.logoutUserWithAlert, undefined],
  ['switches accounts', async () => {}, Korvane.switchUserPressed, 'admin@sample.test'],
  ['ends to act as somebody', actAsTechnician, Korvane.logoutUserWithAlert, 'admin@sample.test'],
];

test.each(ways)('what was saved a moment ago goes up before its user %s', async (_, begin, leave, after) => {
  await begin();
  const assetID = await saveAsset();
  const said: unknown[] = [];
  const subscription = leavingSubject.subscribe((notice) => said.push(notice?.title ?? null));
  await leave();
  subscription.unsubscribe();
  expect(server.received.map(({ entityID }) => entityID)).toEqual([assetID]);
  expect(currentAlert()).toBeNull();
  // The order counts: each notice is taken down before the next one appears, and the last null
  // shows that none is left standing.
  expect(said).toEqual([null, 'Sending your changes', null, 'One moment, please', null]);
  expect(currentSession()?.userName).toBe(after);
  expect(currentSession()?.shardID ?? null).toBeNull();
  // The phone gets no more messages for that person.
  const isSignedOff = ({ method, status }: { method: string; status: number }) =>
    method === 'DELETE' && status === 200;
  // Waits, since the request that signs the phone off may end later than the leaving.
  await until(() => server.requests.some(isSignedOff));
});

test('a photo may take its time on a weak line before anybody is asked about it', async () => {
  const patience = pace.contents;
  // The server's 300 milliseconds are far beyond this pace. Nobody presses a button here, yet the
  // photo has to arrive before the session ends.
  pace.contents = 1;
  const fileID = 'photo';
  await saveFile(fileID, Buffer.from('photo').toString('base64'), 'png', false);
  await tables.File.saveEntity({ ...(await tables.File.getNewRecord()), fileID, fileExtension: 'png' });
  server.faults.add({ kind: 'delay', path: 'MobileAsync/Data/files/', milliseconds: 300 });
  await Korvane.logoutUserWithAlert();
  expect(currentSession()).toBeNull();
  expect(server.received.map(({ entityID }) => entityID)).toEqual([fileID]);
  pace.contents = patience;
});

// Adds to each way the button to stay, the button to go and the words of the question. All three
// patterns expect a count of 1.
test.each([
  [...ways[0], 'Cancel', 'Logout', /^You have 1 pending changes.+ the next time you login/],
  [...ways[1], 'CANCEL', 'Switch Account', /: 1\..+ when you open this account here again/],
  [
    ...ways[2],
    'CANCEL',
    'Logout',
    /: 1\..+ only when tech@sample\.test signs in on this device, or when you act/,
  ],
] as const)(
  'what stays behind is told truly before its user %s',
  async (_, begin, leave, after, stay, go, words) => {
    await begin();
    await saveAsset();
    const { userName } = currentSession()!;
    // A weak line costs patience once, and no line none.
    leavingPatience.sending = 50;
    // Sending gets 50 milliseconds and the server takes 300, so the question comes while the asset
    // is still under way.
    server.faults.add({ kind: 'delay', path: 'MobileAsync/Data/', milliseconds: 300 });
    let left = leave();
    expect((await answer(stay)).message).toMatch(words);
    await left;
    expect(currentSession()?.userName).toBe(userName);

    // Brings up the first asset. The second one is then the only change left behind, which is why
    // the count in the message is 1 again.
    await startPost(true);
    forceReachable(false);
    await saveAsset();
    left = leave();
    expect((await answer(go)).message).toMatch(words);
    await left;
    expect(currentSession()?.userName).toBe(after);
    // The first asset alone: the second was saved without a connection and stayed on the device.
    expect(server.received).toHaveLength(1);
    leavingPatience.sending = 2000;
  },
);

test('behind the question the sending goes on, and whoever has put the phone away is out after it', async () => {
  // The question comes after 10 milliseconds, and 150 later the choice to stay is withdrawn. The
  // server needs 1000, so both happen before the asset has arrived.
  Object.assign(leavingPatience, { sending: 10, staying: 150 });
  // Reads the alert anew at each call, because its buttons change while the test waits.
  const choices = () =>
    currentAlert()
      ?.buttons.map(({ text }) => text)
      .join();
  const assetID = await saveAsset();
  server.faults.add({ kind: 'delay', path: 'MobileAsync/Data/', milliseconds: 1000 });
  const left = Korvane.logoutUserWithAlert();
  await until(() => choices() === 'Cancel,Logout');
  // The next one to hold it shall not stay in somebody else's account.
  await until(() => choices() === 'Logout');
  // The lookahead makes sure that the message no longer speaks of cancelling once that button is
  // gone.
  expect(currentAlert()!.message).toMatch(/^You have 1 pending changes(?!.*cancel)/);
  expect(currentSession()?.userName).toBe('admin@sample.test');
  // The stored user is gone while the session in memory still lasts, so the sending can go on
  // although the way back is closed.
  expect(await keyValueStore.get('user')).toBeNull();
  // Settles without a press on Logout, as soon as the asset has gone up.
  await left;
  expect(server.received.map(({ entityID }) => entityID)).toEqual([assetID]);
  expect(currentSession()).toBeNull();
  expect(currentAlert()).toBeNull();
  Object.assign(leavingPatience, { sending: 2000, staying: 60_000 });
});

test.each(ways)('typed input is asked about before its user %s', async (_, begin, leave, after) => {
  await begin();
  const { userName } = currentSession()!;
  screens.isInputOpen = () => Promise.resolve(true);
  let left = leave();
  // Nothing has been saved here, so the question about typed input is the only one to answer.
  expect((await answer('Cancel')).title).toBe('Unsaved Changes');
  await left;
  expect(currentSession()?.userName).toBe(userName);
  left = leave();
  await answer('Discard Changes');
  await left;
  expect(currentSession()?.userName).toBe(after);
});

test('who has ended to act as somebody is out, though the line breaks before the own account opens', async () => {
  await actAsTechnician();
  // Set after the impersonation has begun, so that it strikes the request for the own token and
  // not the start.
  server.faults.add({ kind: 'status', status: 503, path: 'token', times: 0 });
  await Korvane.logoutUserWithAlert();
  expect(currentSession()).toBeNull();
  expect(currentAlert()?.message).toMatch(/sign in again/);
});

test('who closes the app while he ends to act as somebody is out at the next start; who could not end it goes on', async () => {
  await actAsTechnician();
  const startAnew = async () => {
    // Plays a new start of the app: the session in memory is given up, and Database.start has to
    // find the user in what is stored.
    currentSessionSubject.next('WAITING');
    await Database.start();
    return currentSession()?.userName;
  };
  // The request to end it fails, so the impersonation still holds, and the next start opens the
  // technician's account again.
  server.faults.add({ kind: 'drop-before', path: 'Stopimpersonating' });
  await Korvane.logoutUserWithAlert();
  await answer('OK');
  expect(await startAnew()).toBe('tech@sample.test');

  // A text that no start can give: toBeUndefined below then also proves that the mock has run.
  let begun: string | undefined = 'nobody asked';
  jest.spyOn(_KorvaneAPI, 'refreshToken').mockImplementationOnce(async () => {
    begun = await startAnew();
    // Stops the first run at the point where the app was closed, after the new start has been
    // looked at.
    throw new Error('The app has ended.');
  });
  await Korvane.logoutUserWithAlert();
  expect(begun).toBeUndefined();
});

test('what asks the server while somebody ends to act as another signs nobody out', async () => {
  await actAsTechnician();
  const stop = jest.spyOn(_KorvaneAPI, 'stopImpersonating').mockImplementationOnce(async (id) => {
    const answer = await stopForReal(id);
    // The answer is still on its way.
    await Korvane.getOnlineData(null, 'jobs');
    return answer;
  });
  // What the list of tenants reads as soon as it is there.
  let roles: ReturnType<typeof ClientManagerAPI.getAdminRoles> | undefined;
  const subscription = currentSessionSubject.subscribe(() => {
    // Asks at the first moment without an impersonation; ??= keeps later changes of the session
    // from asking again.
    if (!currentSession()?.impersonationID) roles ??= ClientManagerAPI.getAdminRoles();
  });
  await Korvane.logoutUserWithAlert();
  subscription.unsubscribe();
  expect((await roles)?.data.isSysAdmin).toBe(true);
  expect(stop).toHaveBeenCalledTimes(1);
  expect(currentAlert()).toBeNull();
  expect(currentSession()).toMatchObject({ userName: 'admin@sample.test', shardID: null });
});

test('an impersonation that the server has ended makes nobody somebody else, and keeps what is typed', async () => {
  await actAsTechnician();
  // Its answer is lost.
  server.faults.add({ kind: 'drop-after', path: 'Stopimpersonating' });
  await Korvane.logoutUserWithAlert();
  await answer('OK');
  let close = () => {};
  // Holds the sign-out back until the test calls close, as a screen with typed input would.
  screens.readyToLeave = () => new Promise((resolve) => (close = resolve));
  await saveAsset();
  // Sending makes the app notice that the server no longer accepts the impersonation.
  await startPost(true);
  expect(currentSession()?.userName).toBe('tech@sample.test');
  // While the screen is still open, the session and the unsent asset have to be there, though the
  // failure is already known.
  expect(await Database.countPending()).toBe(1);
  expect((await answer('OK')).title).toBe('Authentication Failed');
  close();
  await until(() => !currentSession());
  expect((await answer('OK')).message).toMatch(/: 1\..+ only when tech@sample\.test signs in on this device/);
  // Put back here, as afterEach resets isInputOpen but not readyToLeave.
  screens.readyToLeave = () => Promise.resolve();
});
