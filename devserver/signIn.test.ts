/** @jest-environment node */
import { get, type OutgoingHttpHeaders } from 'node:http';

import { TestClient } from '@/testing/serverClient';
import { startServer, type DevServer } from './startServer';

/**
 * Loose on purpose of both outcomes: a refusal has an error in place of the token's fields.
 */
type Token = Record<string, string | number | null>;

let server: DevServer;
let client: TestClient;

// A new server has its own accounts, so lifetimes, expired tokens and accepted terms don't carry
// over from one test to the next. No port is given, so it takes a free one.
beforeEach(async () => {
  server = await startServer();
  client = new TestClient(server);
});
afterEach(() => server.close());

async function refresh(token: Token, query: string): Promise<Token> {
  // The grant goes in the form, but shardID and actAs go in the address, where the endpoint reads
  // them.
  const form = new URLSearchParams({
    grant_type: 'refresh_token',
    refresh_token: String(token.refresh_token),
  });
  const response = await client.json<Token>('POST', `token?${query}`, form);
  // Later requests use the renewed token. A refusal has no access_token, which leaves the text
  // "undefined" here, so sign in or refresh again before asking for data.
  client.token = String(response.access_token);
  return response;
}

/**
 * Sends with whatever token the client holds at that moment, so the order of calls within a test
 * matters.
 */
const status = async (method: string, path: string, body?: unknown) =>
  (await client.send(method, path, body)).status;

test('tokens open what they are for, expire, and are renewed; a wrong password opens nothing', async () => {
  expect(await client.signIn('tech@sample.test', 'wrong')).toMatchObject({ error: 'invalid_grant' });
  expect(await status('GET', 'Mobile/Data/assets')).toBe(401);

  // The capital letter shows that the case of a user name doesn't count.
  const token = await client.signIn('Tech@sample.test');
  expect(token).toMatchObject({ shardid: '1001', tosAcceptedState: 'Accepted', adminuserid: null });
  expect(await status('GET', 'Mobile/Data/assets')).toBe(200);

  // Has to be set before signing in: the token issued next is expired at once, while the refresh
  // token from the first sign-in still works below.
  server.accounts.lifetimes.access = 0;
  await client.signIn('tech@sample.test');
  expect(await status('GET', 'Mobile/Data/assets')).toBe(401);
  server.accounts.lifetimes.access = 60;
  await refresh(token, 'shardID=1001');
  expect(await status('GET', 'Mobile/Data/assets')).toBe(200);
  expect(await refresh(token, 'shardID=1002')).toMatchObject({ error: 'invalid_grant' });

  // Ends refresh tokens too, so the tenant that was accepted above is now refused.
  server.accounts.expireTokens('all');
  expect(await refresh(token, 'shardID=1001')).toMatchObject({ error: 'invalid_grant' });
});

test('an administrator chooses a tenant, acts as another user and comes back', async () => {
  const token = await client.signIn('admin@sample.test');
  expect(token.shardid).toBeNull();
  // 403 instead of 401: the token is valid, but no tenant has been chosen yet.
  expect(await status('GET', 'Mobile/Data/assets')).toBe(403);
  const groups = await client.json<{ name: string | null; shards: { shardID: string }[] }[]>(
    'GET',
    `Core/TenantGroups/${token.adminuserid}`,
  );
  expect(groups.map(({ name, shards }) => [name, shards.length])).toEqual([
    [null, 1],
    ['Plants', 2],
    ['Measuring', 1],
  ]);
  expect(await refresh(token, 'shardID=1002')).toMatchObject({
    shardid: '1002',
    customerName: 'North Plant',
  });

  // Still the administrator's refresh token; actAs takes the place of shardID and leads to the
  // technician's own tenant, not the 1002 chosen before.
  const acting = await refresh(token, `actAs=${encodeURIComponent('tech@sample.test')}`);
  expect(acting).toMatchObject({
    userName: 'tech@sample.test',
    shardid: '1001',
    impersonator_username: 'admin@sample.test',
  });
  expect(await status('GET', `Core/Users/Stopimpersonating?impersonationID=${acting.impersonationID}`)).toBe(
    200,
  );
  // Uses the refresh token of the acted session; shardID=0 leads back to the administrator, again
  // without a tenant.
  const back = await refresh(acting, 'shardID=0');
  expect(back).toMatchObject({ userName: 'admin@sample.test', shardid: null, impersonationID: null });

  const technician = await client.signIn('tech@sample.test');
  // Acting as somebody else is refused to a technician.
  expect(await refresh(technician, 'actAs=lead@sample.test')).toMatchObject({ error: 'invalid_grant' });
});

test('the page for single sign-on ends at an address that carries the session', async () => {
  const ask = async (email: string) =>
    (await client.send('POST', 'Auth/SSOCheck', new URLSearchParams({ email }))).body.toString();
  // An ordinary account gets an empty text, which tells the app to ask for the password itself.
  expect(await ask('tech@sample.test')).toBe('');
  const address = await ask('sso@sample.test');
  expect(address).toBe(`${server.address}/sso/login?email=sso%40sample.test`);

  const signIn = (password: string) =>
    client.send('POST', 'sso/login', new URLSearchParams({ email: 'sso@sample.test', password }));
  expect((await signIn('wrong')).status).toBe(401);
  const end = String((await signIn('sample')).headers.location);
  // The session must be a single segment, because the app takes what follows the last slash; a
  // slash within the Base64 would cut it off.
  expect(end).toMatch(/^\/ssoredirect\/[^/]+$/);
  const session = JSON.parse(Buffer.from(end.split('/').at(-1)!, 'base64').toString());
  expect(session).toMatchObject({ userName: 'sso@sample.test', customerName: 'Alder Ridge Field Services' });
});

test('terms of service stay open until they are accepted', async () => {
  for (const [userName, state] of [
    ['new@sample.test', 'NotAccepted'],
    ['updated@sample.test', 'Updated'],
  ] as const) {
    const token = await client.signIn(userName);
    expect(token.tosAcceptedState).toBe(state);
    client.token = '';
    expect(await status('POST', `UserTermsOfService/Accept/${token.userID}`)).toBe(200);
    // The state arrives with the token, so it takes another sign-in to see the change.
    expect((await client.signIn(userName)).tosAcceptedState).toBe('Accepted');
  }
});

test('a page of the web reads nothing, whatever name it has and however it asks', async () => {
  const { host } = new URL(server.address);
  const statusFor = (headers: OutgoingHttpHeaders) =>
    new Promise((resolve, reject) => {
      // The given headers come after the real host and can replace it. The body is drained with
      // resume, since only the status counts.
      get(server.address, { headers: { host, ...headers } }, (answer) =>
        resolve(answer.resume().statusCode),
      ).on('error', reject);
    });
  const script = { 'sec-fetch-site': 'cross-site', 'sec-fetch-dest': 'script' };
  const socket = { connection: 'upgrade', upgrade: 'websocket' };
  // Each case breaks one rule: a foreign host name, a script from another site, a socket from a
  // foreign origin. The last two keep the real host.
  for (const headers of [{ host: 'page.test:4010' }, script, { ...socket, origin: 'https://page.test' }])
    expect(await statusFor(headers)).toBe(403);
  // The port need not be the server's own, as the check accepts any. What lies behind it may
  // answer differently, so the test rules out just the 403.
  for (const name of ['localhost', '127.0.0.1', '10.0.2.2'])
    expect(await statusFor({ ...socket, host: `${name}:4010`, origin: `http://${name}:4010` })).not.toBe(403);
  // Following a link from another site is a navigation, not a script, and is let through.
  expect(await statusFor({ ...script, 'sec-fetch-dest': 'document' })).not.toBe(403);
});
