/*
 * Runs the API client against a development server opened afresh for each test, and checks how
 * tokens are renewed, how sessions begin and end, and how failures are reported. Faults added to
 * the server delay, drop or replace its answers, so a test can act while a request is still open.
 * Results are read from three places: the requests the server has recorded, the current session,
 * and the events and alert the app has raised. Session and events are shared between tests, so the
 * hooks around each one matter.
 */
import { tenants } from '@/devserver/people';
import type { DevServer } from '@/devserver/startServer';
import { currentSession } from '@/KorvaneLib/Database/currentSession';
import { currentAlert } from '@/platform/alerts';
import { trackedEvents } from '@/platform/analytics';
import { TestClient } from '@/testing/serverClient';
import { closeTestServer, openTestServer, signIn, until } from '@/testing/signedInSession';
import { usableSession } from './agentConfiguration';
import Korvane from './Korvane';
import { _KorvaneAPI, constants, INVALID_GRANT, NETWORK_ERROR } from './KorvaneAPI';

let server: DevServer;

beforeEach(async () => {
  server = await openTestServer();
  // The array is emptied in place because the analytics module appends to this same object.
  trackedEvents.length = 0;
});

afterEach(() => closeTestServer(server));

/**
 * Filters anew on each call, so a count must be taken again after further requests. Refused tries
 * count as well.
 */
const asked = (path: string) => server.requests.filter((request) => request.path === path);
const eventNames = () => trackedEvents.map(({ name }) => name);

test('requests with a refused token renew it once between them, and go once more', async () => {
  await signIn('tech@sample.test');
  // Taken after signing in, so that only requests for a token from here on are counted.
  const { length } = asked('token');
  server.accounts.expireTokens('access');
  // Keeps the renewal open long enough for the late request to start while it is still running.
  server.faults.add({ kind: 'delay', path: 'token', milliseconds: 30 });
  const early = [_KorvaneAPI.getAdminRoles(), _KorvaneAPI.getAdminRoles(), _KorvaneAPI.getAdminRoles()];
  await until(() => asked(constants.ADMIN_ROLES).length === 3);
  // It waits for the token that is on its way.
  const late = _KorvaneAPI.getOnlineData({}, { modelObjects: 'jobs' });
  const answers = await Promise.all([...early, late]);
  expect(answers.map(({ status }) => status)).toEqual([200, 200, 200, 200]);
  expect(asked('token')).toHaveLength(length + 1);
  // Three refused tries and three repeats make 6. The late request had the new token from the
  // start and so was sent once.
  expect(asked(constants.ADMIN_ROLES)).toHaveLength(6);
  expect(asked(constants.MOBILE_ONLINE_DATA_URL)).toHaveLength(1);

  server.faults.add({ kind: 'status', status: 401, path: constants.ADMIN_ROLES, times: 0 });
  await expect(_KorvaneAPI.getAdminRoles()).rejects.toMatchObject({ response: { status: 401 } });
  // The fault meets the first try and its repeat, 6 + 2 = 8. A second 401 goes to the caller,
  // which rules out an endless loop of renewals.
  expect(asked(constants.ADMIN_ROLES)).toHaveLength(8);
});

test('a tenant is entered only when the server agrees, also while the token is being renewed', async () => {
  await signIn('admin@sample.test');
  const session = currentSession()!;
  expect(session.shardID).toBeNull();
  server.faults.add({ kind: 'drop-before', path: 'token' });
  await expect(Korvane.refreshToken({ ...session, shardID: tenants.plant })).rejects.toThrow(NETWORK_ERROR);
  // Compared by identity: a failed attempt to enter a tenant must leave the very same session
  // object in place.
  expect(currentSession()).toBe(session);

  // Deliberately not awaited, so that the request for a tenant overlaps a plain renewal. The plain
  // one still answers with no tenant, yet the session ends up in the plant.
  const renewal = Korvane.refreshToken();
  await Korvane.refreshToken({ ...session, shardID: tenants.plant });
  expect((await renewal).data.shardid).toBeNull();
  expect(currentSession()?.shardID).toBe(tenants.plant);

  // Whoever only needs a token must not lead back.
  const leaving = Korvane.refreshToken({ ...session, shardID: tenants.depot });
  await Promise.all([leaving, Korvane.refreshToken()]);
  expect(currentSession()?.shardID).toBe(tenants.depot);

  await _KorvaneAPI.impersonate('tech@sample.test');
  expect(currentSession()).toMatchObject({
    userName: 'tech@sample.test',
    impersonatorUserID: session.userID,
  });
});

test('a token that comes when its user has left brings nobody back, and its refusal signs nobody out', async () => {
  const slowly = { kind: 'delay', path: 'token', milliseconds: 60 } as const;
  // The failure becomes a value at once. A rejection that arrives while the test awaits something
  // else is therefore handled, and can be compared later.
  const renew = () => Korvane.refreshToken().catch((failure: unknown) => failure);
  await signIn('tech@sample.test');
  server.faults.add(slowly);
  const leaving = Korvane.logout();
  // The upload may ask for it just then.
  const late = renew();
  await leaving;
  expect(await late).toBe(constants.CANCEL_ERROR);
  expect(currentSession()).toBeNull();

  await signIn('tech@sample.test');
  server.accounts.expireTokens('refresh');
  server.faults.add(slowly);
  const refused = renew();
  await signIn('lead@sample.test');
  // The refusal concerns the first user's token, but by now another session is current. It ends as
  // a cancellation and leaves that session alone.
  expect(await refused).toBe(constants.CANCEL_ERROR);
  expect(currentSession()?.userName).toBe('lead@sample.test');
});

test('a refused refresh token signs the user out, and says nothing of tokens and passwords', async () => {
  await expect(_KorvaneAPI.login('tech@sample.test', 'my secret')).rejects.toMatchObject({
    response: { status: 400, data: { error: INVALID_GRANT } },
  });
  expect(trackedEvents[0]).toMatchObject({
    name: 'login_failed',
    properties: { userName: 'tech@sample.test' },
  });

  await signIn('tech@sample.test');
  // Of a gateway, say.
  server.faults.add({ kind: 'status', status: 400, path: 'token' });
  // A 400 by itself does not end the session. Only the refusal after the tokens have expired,
  // further down, leads to the logout.
  await expect(Korvane.refreshToken()).rejects.toThrow('400');
  expect(currentSession()).not.toBeNull();
  // Read now, because the logout removes the session and the check at the end still needs both
  // values.
  const { accessToken, refreshToken } = currentSession()!;
  server.accounts.expireTokens('all');
  await expect(_KorvaneAPI.getAdminRoles()).rejects.toMatchObject({ response: { status: 400 } });
  expect(currentAlert()?.title).toBe('Authentication Failed');
  // The logout goes on after the request has already been rejected, so its end has to be waited
  // for.
  await until(() => !currentSession());
  expect(eventNames()).toEqual(expect.arrayContaining(['login_failed', 'automatic_logout']));

  server.faults.add({ kind: 'status', status: 500, path: 'token' });
  await expect(_KorvaneAPI.login('tech@sample.test', 'my secret')).rejects.toThrow('500');
  expect(eventNames()).toContain('generic_api_error');
  const events = JSON.stringify(trackedEvents);
  // The password is looked for as typed and as URL-encoded, since a form body would carry the
  // second spelling.
  for (const secret of ['my secret', 'my%20secret', accessToken, refreshToken]) {
    expect(events).not.toContain(secret);
  }
});

test.each([
  ['the sign-in page of a network', { kind: 'html' }, /sign-in page/],
  ['half an answer', { kind: 'garbage' }, /did not come from the server/],
  ['no answer', { kind: 'drop-before' }, /^Network Error$/],
  ['a server that is busy', { kind: 'status', status: 503 }, /503/],
  ['an answer that takes too long', { kind: 'delay', milliseconds: 100 }, /in time/],
] as const)('%s is told as what it is', async (_, fault, message) => {
  // Put on both paths, because an ordinary request and a login must each give the same message.
  server.faults.add({ ...fault, path: constants.ADMIN_ROLES }, { ...fault, path: 'token' });
  // A busy machine takes longer for the others, too.
  const timeout = fault.kind === 'delay' ? 50 : undefined;
  await expect(_KorvaneAPI.send({ path: constants.ADMIN_ROLES, timeout })).rejects.toThrow(message);
  // The login call takes no timeout of its own, so the slow case is tested with the ordinary
  // request only.
  if (!timeout) {
    await expect(_KorvaneAPI.login('tech@sample.test', 'sample')).rejects.toThrow(message);
  }
});

test('with a clock that is a day ahead a new token counts, and the person is told', async () => {
  const body = await new TestClient(server).signIn('tech@sample.test');
  for (const time of ['.issued', '.expires']) {
    // Both times move back by 86,400,000 ms, one day, so the lifetime between them stays the same.
    // To the device it looks as if its own clock were a day ahead.
    body[time] = new Date(Date.parse(body[time]!) - 86_400_000).toISOString();
  }
  server.faults.add({ kind: 'status', status: 200, path: 'token', body });
  await signIn('tech@sample.test');
  expect(Korvane.staleToken(currentSession()!)).toBe(false);
  expect(currentAlert()?.title).toBe('Check Date and Time');
});

test('a transfer does not begin with a token that is about to run out', async () => {
  server.accounts.lifetimes.access = 60;
  await signIn('tech@sample.test');
  // Raised before the renewal, or the new token would be short-lived too and the last check, that
  // it is kept, would not hold.
  server.accounts.lifetimes.access = 3600;
  const { accessToken } = currentSession()!;
  const session = await usableSession();
  expect(session?.accessToken).not.toBe(accessToken);
  expect(await usableSession()).toBe(session);
});

test('cancelling ends what is on its way, without a report; what comes later is sent', async () => {
  server.faults.add({ kind: 'delay', path: constants.ADMIN_ROLES, milliseconds: 50 });
  const request = _KorvaneAPI.getAdminRoles();
  // 10 of the 50 ms pass first, so the request is already under way when it is cancelled.
  await new Promise((resolve) => setTimeout(resolve, 10));
  _KorvaneAPI.cancelAllRequests();
  await expect(request).rejects.toBe(constants.CANCEL_ERROR);
  expect(eventNames()).toEqual([]);
  await signIn('tech@sample.test');
  // Cancelling applies to the requests open at that moment and does not block the client for later
  // ones.
  expect((await _KorvaneAPI.getAdminRoles()).status).toBe(200);
});
