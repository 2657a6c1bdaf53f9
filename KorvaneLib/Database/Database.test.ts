/*
 * Drives DatabaseLifeCycle through sign-in, renewal, restart, sign-out and the clearing of old
 * data, and checks what is left in the files as well as in memory. A restart is played by `start`,
 * which drops the shared connection and session value and builds a new life cycle over the same
 * files, so whatever a test finds afterwards was stored. The connection, the session subject and
 * the key-value store belong to modules and not to one instance, which is why they are wiped
 * before each test. Full disks are played by making single store calls reject. In the tests
 * `saveEntity` queues an upload that `countPending` counts, whereas the `Locally` calls store rows
 * as a download would.
 */
import { filter, firstValueFrom } from 'rxjs';

import { ResourceGroupIDs } from '@/app/constants/seededIDs';
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { store } from '@/app/store/store';
import { databaseService, deleteDatabaseFile, openDatabase } from '@/platform/database';
import { sql } from '@/platform/database/sql';
import { getFilePath, saveFile } from '@/platform/files';
import { keyValueStore } from '@/platform/keyValueStore';
import { readPlaces, storeMark } from '@/platform/syncAgent/ledger';
import { beginAnew } from '@/platform/syncAgent/outdated';
import { QueuedEdits } from '@/platform/syncAgent/QueuedEdits';
import { until } from '@/testing/signedInSession';
import { NativeDatabase } from '@/KorvaneLib/bridges/NativeDatabase';
import { _KorvaneCommon } from '@/KorvaneLib/bridges/KorvaneCommon';
import { currentSession, currentSessionSubject, type Session } from './currentSession';
import { DatabaseLifeCycle, storingPause } from './Database';
import { openInput } from './keptInput';
import { MasterDbClient } from './MasterDbClient';
import { tables } from './registry';
import type { TokenResponse } from './sessionFromToken';
import { evaluateSessionStatus } from './sessionStatus';
import { StorageManager } from './StorageManager';

/**
 * In milliseconds, as Date.now() counts, so 60 * 24 * HOUR is sixty days.
 */
const HOUR = 3_600_000;

/**
 * The defaults describe a session that is valid now, so a test names only what matters to it. The
 * tenant goes in as the number 7 and comes out of the session as the string '7'; together with the
 * userID it gives the file name 7-u1.db.
 */
function token(values: Partial<TokenResponse> = {}): TokenResponse {
  return {
    userName: 'tech@sample.test',
    userID: 'u1',
    access_token: 'access-1',
    refresh_token: 'refresh-1',
    shardid: 7,
    '.issued': new Date().toUTCString(),
    '.expires': new Date(Date.now() + HOUR).toUTCString(),
    refresh_expires_in: '28799',
    ...values,
  };
}

/** The app as it starts: nothing in memory, the same files. */
async function start(): Promise<DatabaseLifeCycle> {
  // An earlier instance may still have the user's file open through this shared service, so it is
  // closed before the next one opens it.
  await databaseService.closeDatabaseConnection({});
  // The subject outlives the instance. With the old session still in it, the new life cycle would
  // take its way for a session in memory and write that one back instead of reading the file, and
  // the wait below would end at once.
  currentSessionSubject.next('WAITING');
  const database = new DatabaseLifeCycle();
  // The constructor doesn't wait for its own start. The session, or null, is published once the
  // user's database has been opened or has failed to open, so tests can query from here on. If the
  // master file can't be opened nothing is published, and this would wait for ever.
  await firstValueFrom(currentSessionSubject.pipe(filter((value) => value !== 'WAITING')));
  return database;
}

beforeEach(async () => {
  await databaseService.closeDatabaseConnection({});
  // The key names the user whose row in the master file is read at the start; both go, so the
  // first start of a test finds nobody.
  await keyValueStore.remove('user');
  await deleteDatabaseFile('KorvaneMaster.db');
  for (const dbFileName of await databaseService.getDBList()) {
    // Matches a tenant and a user of one digit, such as 7-u1.db or 8-u1.db. Files of longer names,
    // such as 7-now.db, are not cleared here.
    if (/^\d+-u\d\.db$/.test(dbFileName)) await databaseService.deleteDatabase({ dbFileName });
  }
});

// Stands here and not at the end of the test that fakes the clock, so that the real one is back
// even when that test fails.
afterEach(() => jest.useRealTimers());

test('a session outlives the app, its tokens unreadable in the file', async () => {
  const first = await start();
  expect(first.currentSessionSubject.value).toBeNull();
  await first.createSession(token());
  expect(first.isReady()).toBe(true);

  const second = await start();
  expect(second.currentSessionSubject.value).toMatchObject({
    userID: 'u1',
    shardID: '7',
    accessToken: 'access-1',
    refreshToken: 'refresh-1',
  });
  // Opened past MasterDbClient, to see the columns as they are stored.
  const file = await openDatabase('KorvaneMaster.db');
  expect(JSON.stringify(await file.execute({ sql: 'SELECT * FROM Session' }))).not.toContain('access-1');
  await file.close();

  await second.removeCurrentSession();
  expect(second.currentSessionSubject.value).toBeNull();
  // The sign-out has to reach the file: null in memory alone would let the next start sign the
  // user in again.
  const third = await start();
  expect(third.currentSessionSubject.value).toBeNull();
});

test('a session that is to end with the app does, though it is renewed until then', async () => {
  const database = await start();
  await database.createSession(token());
  await database.endWithApp();
  // The second argument must be the very object that is the current session. For any other,
  // createSession takes the tokens as too late and returns false without using them.
  await database.createSession(token({ access_token: 'access-2' }), currentSession());
  expect(currentSession()?.accessToken).toBe('access-2');
  expect((await start()).currentSessionSubject.value).toBeNull();

  // Called on the first instance, whose mark to end with the app is still set. Signing out clears
  // it, so the session created next is stored again.
  await database.removeCurrentSession();
  await database.createSession(token());
  expect((await start()).currentSessionSubject.value).toMatchObject({ userID: 'u1' });
});

test('whoever the server spells otherwise the next time finds the unsent work', async () => {
  const database = await start();
  await database.createSession(token());
  await tables.Asset.saveEntity(await tables.Asset.getNewRecord());
  const renewed = () => database.createSession(token({ userID: 'U1' }));
  // Renewed once while signed in and once after signing out, because the spelling known here has
  // to win in both cases. Taken literally, 'U1' would name another database, and the count would
  // be 0.
  await renewed();
  expect(await database.countPending()).toBe(1);
  await database.removeCurrentSession();
  await renewed();
  expect([database.currentSessionSubject.value, await database.countPending()]).toMatchObject([
    { userID: 'u1' },
    1,
  ]);
});

test('a save carries a later time than those before it, though the clock was set back and the app started anew', async () => {
  await (await start()).createSession(token());
  const tomorrow = Date.now() + 24 * HOUR;
  // Leaves the trace of an edit made while the clock stood a day ahead. The time at the front of a
  // queued ID is in the file and so survives the restart, unlike anything remembered in memory.
  await tables.PATCH.saveEntityLocally({ patchID: `${tomorrow}_a` });
  await start();
  const asset = await tables.Asset.getNewRecord();
  await tables.Asset.saveEntity(asset);
  expect(Number((await tables.Asset.getEntity(asset.assetID!))?.modDate)).toBeGreaterThan(tomorrow);
});

const placeOf = async (list: string) => (await readPlaces(databaseService)).get(list);
/**
 * The place of a list that is owed in full: no mark to continue from, and no row reached yet.
 */
const BEGINNING = { since: null, after: null };

test('what an update of the app has made room for is fetched, with all other lists', async () => {
  const { schema } = databaseService;
  databaseService.setSchema(schema.filter(({ tableName }) => tableName !== 'Asset'));
  // The user's file is created without the Asset table. The schema is shared by all tests, so it
  // is put back even if the sign-in fails.
  await (await start()).createSession(token()).finally(() => databaseService.setSchema(schema));
  await storeMark(databaseService, 'tasks', 'here');
  // This start finds the same file one table short of the schema. The mark 'here' on tasks must go
  // too, although that table was there all along.
  await start();
  expect([await placeOf('tasks'), await placeOf('assets')]).toEqual([BEGINNING, BEGINNING]);
});

test('a full download that an earlier version of the app has left due is owed once', async () => {
  await (await start()).createSession(token());
  await storeMark(databaseService, 'tasks', 'here');
  await StorageManager.setUserItem(AsyncStorageKeys.FULL_DOWNLOAD_DUE, 'true');
  await start();
  expect(await placeOf('tasks')).toEqual(BEGINNING);
  // A new mark after the first start shows whether the flag was used up: were it still set, the
  // second start would throw this mark away as well.
  await storeMark(databaseService, 'tasks', 'here');
  await start();
  expect(await placeOf('tasks')).toEqual({ since: 'here', after: null });
});

test("one user's edits never reach another user's file", async () => {
  const Database = await start();
  await Database.createSession(token());
  await tables.Asset.saveEntity(await tables.Asset.getNewRecord());
  await Database.createSession(token({ userName: 'lead@sample.test', userID: 'u2' }));
  expect(databaseService.dbFileName).toBe('7-u2.db');
  expect(await Database.countPending()).toBe(0);

  // Without a tenant no database is open, and nothing can be written anywhere.
  await Database.createSession(token({ userName: 'admin@sample.test', userID: 'u3', shardid: undefined }));
  expect(Database.isReady()).toBe(false);
  await expect(tables.Asset.getEntity('x')).rejects.toThrow();

  // Back to the first user, whose file was only closed in the meantime: the edit still waits in
  // it.
  await Database.createSession(token());
  expect(await Database.countPending()).toBe(1);
});

/** All of the list has been sent from its beginning, and nothing came. */
const comeAnew = (list: string) =>
  databaseService.transaction(async (operations) => {
    // The mark that ends the pass is stored in the same transaction as its beginning, with no row
    // in between, so every row already here counts as not sent again.
    await beginAnew(operations, list, new QueuedEdits(databaseService.schema));
    await storeMark(operations, list, 'mark');
  });

test('the data of people who have been away for months go, unless they hold unsent work', async () => {
  const Database = await start();
  const ago = (days: number) => String(Date.now() - days * 24 * HOUR);
  const save = async () => tables.Asset.saveEntity(await tables.Asset.getNewRecord());
  // The limit lies between 58 and 60 days: 'recent' stays at 58, 'gone' goes at 60. The two others
  // of 60 days stay for their work, one for a queued edit, one for input that was only typed.
  for (const [userID, days, work] of [
    ['gone', 60],
    ['unsent', 60, save],
    ['typing', 60, () => openInput('form').keep({ note: 'Leaks' })],
    ['recent', 58],
  ] as const) {
    await Database.createSession(token({ userID, userName: userID }));
    // Written after the sign-in, under the same tenant and user as the file name, for example
    // lastSyncTime_7-gone for 7-gone.db.
    await keyValueStore.set(`lastSyncTime_7-${userID}`, ago(days));
    await work?.();
  }
  await Database.createSession(token({ userID: 'now', userName: 'now' }));
  // As old as 'gone' and without unsent work, so it is being signed in that has to save this one.
  await keyValueStore.set('lastSyncTime_7-now', ago(60));
  await Database.removeUnusedDatabases();
  const left = await databaseService.getDBList();
  const isLeft = ['gone', 'unsent', 'typing', 'recent', 'now'].map((userID) =>
    left.includes(`7-${userID}.db`),
  );
  expect(isLeft).toEqual([false, true, true, true, true]);
  expect(await keyValueStore.get('lastSyncTime_7-gone')).toBeNull();
  expect(left).toContain('KorvaneMaster.db');
});

test('whose address has changed is still the same person, renewed also on a full phone', async () => {
  const first = await start();
  await first.createSession(token());
  await _KorvaneCommon.setIsSSOUser('true');
  await first.createSession(token({ userName: 'new@sample.test' }));
  // Forgetting the stored session removes this key. It is still there because the same userID
  // makes this a renewal, despite the new name.
  expect(await keyValueStore.get(_KorvaneCommon.IS_SSO_USER_KEY)).toBe('true');
  const database = await start();
  expect(database.currentSessionSubject.value).toMatchObject({ userName: 'new@sample.test' });

  const fail = () => Promise.reject(new Error('disk is full'));
  // Both halves of storing a session fail, the row in the master file and the key that leads to
  // it.
  const stores = [
    jest.spyOn(MasterDbClient.prototype, 'addSession').mockImplementation(fail),
    jest.spyOn(keyValueStore, 'set').mockImplementation(fail),
  ];
  // The failed write is tried again after 20 ms instead of 30 seconds, so the test can wait for
  // it.
  storingPause.milliseconds = 20;
  await database.createSession(token({ userName: 'newer@sample.test', access_token: 'access-2' }));
  const access = () => (database.currentSessionSubject.value as Session).accessToken;
  expect(access()).toBe('access-2');
  // "Retry" on the first page opens the data again, and must not go back to a token that is spent.
  await database.start();
  expect(access()).toBe('access-2');
  for (const store of stores) store.mockRestore();
  const file = new MasterDbClient();
  await file.connect();
  // Read through a client of its own, so that the file answers and not the memory. It is polled
  // because the write comes from a timer, the first one to fire after the mocks are gone.
  await until(async () => (await file.getSessionByUser('newer@sample.test'))?.accessToken === 'access-2');
  await database.removeCurrentSession();
});

test('whoever signs out on a full phone is at the sign-in, also after the next start', async () => {
  const database = await start();
  await database.createSession(token());
  const fail = () => Promise.reject(new Error('disk is full'));
  // With neither keys nor rows deletable, the master file itself is deleted. The key 'user' stays
  // behind but leads to no row, so the next start finds nobody.
  const stores = [
    jest.spyOn(MasterDbClient.prototype, 'deleteSessionByUser').mockImplementation(fail),
    jest.spyOn(keyValueStore, 'remove').mockImplementation(fail),
  ];
  await database.removeCurrentSession();
  expect(database.currentSessionSubject.value).toBeNull();
  for (const store of stores) store.mockRestore();
  expect((await start()).currentSessionSubject.value).toBeNull();
});

test('whoever enters another tenant on a full phone is not back in the former one after the next start', async () => {
  const database = await start();
  await database.createSession(token());
  const fail = () => Promise.reject(new Error('disk is full'));
  const store = jest.spyOn(MasterDbClient.prototype, 'addSession').mockImplementation(fail);
  // The same userID makes this a renewal, so the failed write doesn't throw. The database changes
  // from 7-u1 to 8-u1, however, so the stored session of tenant 7 has to be forgotten.
  await database.createSession(token({ shardid: 8 }));
  expect(database.currentSessionSubject.value).toMatchObject({ shardID: '8' });
  // Writing still fails during this start, so null shows that the old row was removed and not
  // replaced.
  expect((await start()).currentSessionSubject.value).toBeNull();
  store.mockRestore();
});

test('the unsent work of damaged data outlives the app, though the phone had no room for the new ones', async () => {
  // The unit tests' preset puts the phone's `fetch` over that of Node.
  const { originalfetch } = globalThis as { originalfetch?: typeof fetch };
  if (originalfetch) globalThis.fetch = originalfetch;
  const database = await start();
  await database.createSession(token());
  await tables.Asset.saveEntity(await tables.Asset.getNewRecord());
  // Fails once only: the opening of the empty database that is to replace the damaged one. By then
  // the unsent work has been carried out of the old file.
  jest.spyOn(NativeDatabase, 'createDatabase').mockRejectedValueOnce(new Error('database or disk is full'));
  await database.replaceDamagedData();
  expect(String(database.openingFailureSubject.value)).toMatch('disk is full');
  // The next start can create the database and takes the carried edit into it; the file that held
  // it in between is gone afterwards.
  expect(await (await start()).countPending()).toBe(1);
  expect(await databaseService.getDBList()).toEqual(
    expect.not.arrayContaining([expect.stringMatching(/^unsent/)]),
  );
});

test('with the data of somebody who is gone go the photos that the server has', async () => {
  const Database = await start();
  await Database.createSession(token({ userID: 'gone', userName: 'gone' }));
  for (const fileID of ['sent', 'of-another']) await saveFile(fileID, 'AAAA', 'jpeg', false);
  // Only 'sent' has a row with a server address in this user's database. 'of-another' has no row
  // there, so its photo must not go along.
  await tables.File.saveEntityLocally({ fileID: 'sent', url: 'https://server/sent' });
  await keyValueStore.set('lastSyncTime_7-gone', String(Date.now()));
  await Database.createSession(token({ userID: 'now', userName: 'now' }));
  // The clock moves on by 60 days. The inner Date.now() still gives the real time, as a spy calls
  // the original until it is given a value.
  const later = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 60 * 24 * HOUR);
  await Database.removeUnusedDatabases();
  later.mockRestore();
  expect(await databaseService.getDBList()).not.toContain('7-gone.db');
  await expect(getFilePath('sent')).rejects.toThrow('not on this device');
  await getFilePath('of-another');
});

test('what the server no longer has goes, unsent edits and their rows stay', async () => {
  const Database = await start();
  await Database.createSession(token());
  const sent = { ...(await tables.Asset.getNewRecord()), unitID: 'sent' };
  const changed = { ...(await tables.Asset.getNewRecord()), unitID: 'changed' };
  await tables.Asset.saveEntitiesLocally([sent, changed]);
  // Queues an edit for a row that came from the server, whereas 'created' below exists on this
  // device alone. 'sent' gets no edit and is the one row that may go.
  await tables.Asset.saveEntity({ ...changed, description: 'new' });
  const created = { ...(await tables.Asset.getNewRecord()), unitID: 'created' };
  await tables.Asset.saveEntity(created);

  await comeAnew('assets');
  await Database.removeOutdatedData();
  const rows = await Database.getData2<{ unitID: string }>(
    'Asset',
    sql`SELECT unitID FROM Asset ORDER BY unitID`,
  );
  expect(rows.map(({ unitID }) => unitID)).toEqual(['changed', 'created']);
  // One edit and one creation.
  expect(await Database.countPending()).toBe(2);

  // Takes the session because it does nothing unless that user's database is the open one. It
  // deletes the whole file, and the queue with it.
  await Database.resetDatabase(Database.currentSessionSubject.value as Session);
  expect(await Database.countPending()).toBe(0);
});

test('a right that is gone at the server ends at once', async () => {
  const Database = await start();
  await Database.createSession(token());
  const mayCreate = () => store.getState().currentUser.UserResourceGroupPermissions?.canCreateAssets;
  await tables.UserResourceGroupsTable.saveEntityLocally({
    resourceGroupID: ResourceGroupIDs.Assets,
    create: true,
  });
  // The state store follows the saved row a little later, so the right is waited for.
  await until(mayCreate);
  await comeAnew('userResourceGroups');
  await Database.removeOutdatedData();
  // Read without waiting: removeOutdatedData returns only after the tables it touched have
  // refreshed the state store.
  expect(mayCreate()).toBe(false);
});

test('nothing goes that a download is about to bring, which has begun at this moment', async () => {
  const Database = await start();
  await Database.createSession(token());
  await tables.Asset.saveEntityLocally({ assetID: 'here' });
  await tables.Jobs.saveEntityLocally({ jobID: 'gone' });
  await comeAnew('jobs');
  // lendNeededJobs runs after the check for outdated data and before the deletion. In that gap the
  // assets begin anew without a closing mark, so their rows are older than the pass but may still
  // be sent.
  jest
    .spyOn(tables.JobsDispatch, 'lendNeededJobs')
    .mockImplementationOnce(() =>
      databaseService.transaction((operations) =>
        beginAnew(operations, 'assets', new QueuedEdits(databaseService.schema)),
      ),
    );
  await Database.removeOutdatedData();
  expect(await tables.Asset.getEntity('here')).not.toBeNull();
});

test("another crew's job stays for as long as parts are out for it, also when all data are fetched anew", async () => {
  const Database = await start();
  await Database.createSession(token());
  const { Jobs, JobsDispatch, AssociatedProducts, PurchaseOrderRequests } = tables;
  const ids = ['out', 'back', 'requested'];
  const rows = ids.map((jobID) => ({ jobID, name: jobID }));
  await JobsDispatch.saveEntitiesLocally(rows);
  await Jobs.saveEntityLocally({ jobID: 'own', name: 'own' });
  // Two parts were taken and none accounted for, so 2 are out. For 'back' the 2 checked in leave 2
  // - 2 = 0, and nothing holds that job.
  const isOut = { taken: 2, consumed: 0, billed: 0, checkedIn: 0 };
  await AssociatedProducts.saveEntitiesLocally([
    { associatedProductID: '1', associationID: 'out', ...isOut },
    { associatedProductID: '2', associationID: 'own', ...isOut },
    { associatedProductID: '3', associationID: 'back', ...isOut, checkedIn: 2 },
  ]);
  // The request without a job matters: in SQL, a value not found in a list that contains NULL
  // gives NULL instead of false, and its negation deletes nothing. 'back' has to go all the same.
  await PurchaseOrderRequests.saveEntitiesLocally(
    [null, 'requested'].map((id) => ({ purchaseOrderRequestID: String(id), associatedEntityTypeID: id })),
  );
  const kept = async () => (await JobsDispatch.getOnlineJobs()).map(({ jobID }) => jobID).sort();

  // Eight days later the fetched jobs have expired. The timers named here stay real, or awaited
  // work that depends on them would never finish.
  jest.useFakeTimers({
    now: Date.now() + 8 * 24 * HOUR,
    doNotFake: ['nextTick', 'setImmediate', 'setTimeout'],
  });
  await Database.removeAllExpiredData();
  expect(await kept()).toEqual(['out', 'requested']);

  await comeAnew('jobs');
  // 'own' is no longer among the jobs the server sent, but parts are out for it, so it is lent to
  // JobsDispatch before its row in Jobs goes. That is why it turns up in the list below.
  await Database.removeOutdatedData();
  // The check-outs themselves are still to be downloaded.
  await Database.removeAllExpiredData();
  expect(await kept()).toEqual(['out', 'own', 'requested']);
});

// The cases also fix the order of the checks: a session whose tokens have both run out is STALE
// even without a tenant. Without a time for the refresh token, old dates alone don't make it so.
test.each<[string, Partial<Session> | null | 'WAITING', string]>([
  ['nobody', null, 'NONE'],
  ['not read yet', 'WAITING', 'WAITING'],
  ['no tenant chosen', { shardID: null }, 'CLIENTMANAGER'],
  [
    'access token run out, refresh token not',
    { expires: new Date(Date.now() - HOUR).toUTCString() },
    'AUTHENTICATED',
  ],
  [
    'both run out',
    { expires: '2020-01-01T00:00:00Z', issued: '2020-01-01T00:00:00Z', shardID: null },
    'STALE',
  ],
  [
    'no time for the refresh token',
    { expires: '2020-01-01', issued: '2020-01-01', refreshExpiresIn: null },
    'AUTHENTICATED',
  ],
])('session status: %s', (_name, values, status) => {
  const session = {
    shardID: '7',
    issued: new Date().toUTCString(),
    expires: new Date(Date.now() + HOUR).toUTCString(),
    refreshExpiresIn: '28799',
  };
  // Only objects are laid over the valid session. Null is an object to typeof, hence the second
  // check; it and 'WAITING' are passed on as they are.
  const value = typeof values === 'object' && values ? ({ ...session, ...values } as Session) : values;
  expect(evaluateSessionStatus(value)).toBe(status);
});
