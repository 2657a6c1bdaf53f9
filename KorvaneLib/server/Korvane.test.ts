/*
 * Runs the whole client against a development server and checks what reaches either side:
 * downloads, uploads, questions to the person, and changes of user or tenant. A test signs in,
 * adds faults to the server, starts something without awaiting it, and then follows the store, the
 * current alert or the server's log of requests with `until`. A fault with `times: 0` holds until
 * the faults are cleared. Alerts are answered by the name of their button, and a download that has
 * asked a question stays unsettled until it is answered, withdrawn or overtaken. Server, session
 * and pauses are shared state, so the order of the steps within a test matters.
 */
import { Type } from '@/app/constants/serviceCodes';
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { store } from '@/app/store/store';
import { tenants } from '@/devserver/people';
import type { DevServer } from '@/devserver/startServer';
import { currentSession } from '@/KorvaneLib/Database/currentSession';
import { Database } from '@/KorvaneLib/Database/Database';
import { tables } from '@/KorvaneLib/Database/registry';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { databaseService } from '@/platform/database';
import { raw, sql } from '@/platform/database/sql';
import { saveFile } from '@/platform/files';
import { forceReachable } from '@/platform/reachability';
import { oweLists, readWholeLists } from '@/platform/syncAgent/ledger';
import { closeTestServer, openTestServer, signIn, until } from '@/testing/signedInSession';
import { CHART_LISTS, isChartDataComplete } from '@/KorvaneLib/Database/tables/pm/chartData';
import { pressOnAlert } from '@/testing/pressOnAlert';
import { globalModelObjects } from './catalogue';
import { ClientManagerAPI } from './ClientManagerAPI';
import { downloadChartData } from './downloadChartData';
import { missingPauses } from './downloads';
import Korvane, { type DownloadResult } from './Korvane';
import { usualPauses } from './Retry';
import { sendEverything, startPost } from './uploadLoop';

jest.setTimeout(60_000);

/** What everybody downloads. Planners get the lists of charts as well. */
const usualLists = globalModelObjects.flat();

let server: DevServer;

beforeEach(async () => {
  // A minute is as long as a whole test may take, so missing lists don't come by themselves in the
  // middle of one. The test that wants this sets shorter pauses.
  Object.assign(missingPauses, { first: 60_000, longest: 60_000 });
  server = await openTestServer();
});

afterEach(() => closeTestServer(server));

/**
 * Turns the callback of `refreshData` into a promise. It resolves with `ok: false` when lists are
 * missing, so a test awaits failed and cancelled downloads without catching anything.
 */
const download = (isDelta = false, isUnasked?: boolean) =>
  new Promise<DownloadResult>((resolve) => void Korvane.refreshData(resolve, isDelta, isUnasked));

const banner = () => store.getState().globalBannerStateReducer;

/**
 * Takes whichever task comes first, so tasks must have been downloaded before. Nothing here starts
 * the upload: saving the change does that by itself, and the id lets a test find the change on the
 * server.
 */
const changeTask = async (description: string) => {
  const [task] = await Database.getFilteredData<{ taskID: string }>({ table: tables.Tasks, limit: 1 });
  await tables.Tasks.changeEntity(task!.taskID, { description });
  return task!.taskID;
};

const lastSyncTime = () => Korvane.getAsyncStorageBySession(AsyncStorageKeys.LAST_SYNC_TIME);

test('from the sign-in to the first download, and edits made offline reach the server by themselves', async () => {
  await signIn('admin@sample.test', tenants.plant);
  const lists = await Korvane.getArrGlobalObjects();
  expect(lists).toEqual(usualLists);

  const first = download();
  // Until the first list is through, the store doesn't have the numbers of this download yet.
  await until(() => store.getState().downloading.num > 0);
  // `isDelta` in the store is the opposite of `isFirst` in Download. It doesn't tell whether
  // changes or whole lists were asked for.
  expect(store.getState().downloading).toMatchObject({
    isDownloading: true,
    isDelta: false,
    count: usualLists.length,
  });
  expect(await first).toEqual({ ok: true, failed: [] });
  expect(store.getState().downloading.isDownloading).toBe(false);
  // The time is kept as text in milliseconds, and just for a download of the whole catalogue from
  // which at least one list has arrived.
  expect(await lastSyncTime()).toMatch(/^\d+$/);

  forceReachable(false);
  const taskID = await changeTask('Changed in the basement');
  await until(() => banner().hasPosts);
  expect(banner()).toMatchObject({ num: 0, count: 1, isPostInProgress: null });
  expect(server.received).toEqual([]);

  // Nothing else is called from here on: the return of the connection alone has to start the
  // upload.
  forceReachable(true);
  await until(() => server.received.length === 1);
  expect(server.company(tenants.plant).find('tasks', taskID)).toMatchObject({
    description: 'Changed in the basement',
  });
  await until(() => !banner().hasPosts);
});

/**
 * The lists that were asked for from their beginning, in order and with repetitions. A request
 * with `since` or `after` wants a part of a list and isn't counted: 'Mobile/Data/tasks' without
 * either gives 'tasks'.
 */
const wholeLists = () =>
  server.requests
    .filter(({ path, query }) => path.startsWith('Mobile/Data/') && !query.since && !query.after)
    .map(({ path }) => path.slice('Mobile/Data/'.length));

test('a first download that was broken off goes on where it was, and others wait for it', async () => {
  await signIn('tech@sample.test');
  const broken = download();
  await until(() => store.getState().downloading.num > 20);
  const refresh = Korvane.getData('jobs', true);
  // Cancelling ends the current try with null. Download then counts its lists as missing and
  // leaves its loop, so both callers get an answer instead of waiting for the rest.
  await Korvane.cancelSync('internetOffline', true);
  expect(await broken).toMatchObject({ ok: false });
  expect(await refresh).toBe('incomplete');
  expect(store.getState().downloading.isDownloading).toBe(true);
  const before = wholeLists().length;
  // Marks where the requests of the second run begin, so that the search below doesn't find one of
  // the broken run.
  const { length } = server.requests;

  const order: string[] = [];
  // Both write into `order` when they settle. 'all true' in front shows that the request for two
  // lists has waited for the first download instead of overtaking it.
  const whole = download().then((result) => order.push(`all ${result.ok}`));
  await until(() => store.getState().downloading.num > 0);
  const jobs = Korvane.getData('jobs,assignments', true).then((result) => order.push(`jobs ${result}`));
  await Promise.all([whole, jobs]);
  expect(order).toEqual(['all true', 'jobs success']);
  // What is missing comes first.
  const next = server.requests.slice(length).find(({ path }) => path.startsWith('Mobile/Data/'));
  expect(next?.query).not.toHaveProperty('since');
  expect(wholeLists().length).toBeLessThan(before + 100);
  // The set drops names that were asked for twice. Over both runs, then, each of the usual lists
  // was asked for whole at least once.
  expect(new Set(wholeLists()).size).toBe(usualLists.length);
});

// The two ways in which `recover` may go on without a question: the session in use is about to run
// out, or it is no longer the one with which the try began.
test.each([
  ['a new one', () => (currentSession()!.expires = new Date().toISOString())],
  ['the one that an upload has taken meanwhile', () => Korvane.refreshToken()],
])('a first download that outlasts its token goes on with %s, and nobody is asked', async (_, renew) => {
  await signIn('admin@sample.test', tenants.plant);
  const { accessToken } = currentSession()!;
  // The refusal comes after 20 requests have passed, in the middle of the download, when there is
  // something to go on from.
  server.faults.add({ kind: 'status', status: 401, path: 'Mobile/Data/', skip: 20 });
  const first = download();
  await until(() => store.getState().downloading.num > 0);
  await renew();
  // Nobody answers an alert here. Without the race a question would leave `first` open until the
  // test times out; with it the alert itself becomes `end`, and the comparison fails at once.
  const end = await Promise.race([first, until(currentAlert)]);
  expect(end).toEqual({ ok: true, failed: [] });
  expect(currentSession()!.accessToken).not.toBe(accessToken);
});

// Tokens this short count as running out from the start, which by itself would let `recover` try
// again without end. As no data arrive between two refusals, `getsOn` stays false after the first,
// and the second leads to a question.
test('a server that refuses each of its short-lived tokens is not asked for ever', async () => {
  server.accounts.lifetimes.access = 60;
  server.faults.add({ kind: 'status', status: 401, path: 'Mobile/Data/', times: 0 });
  await signIn('tech@sample.test');
  const first = download();
  await until(currentAlert);
  expect(server.requests.filter(({ path }) => path === 'token').length).toBeLessThan(5);
  pressOnAlert('Sync Later');
  expect(await first).toMatchObject({ ok: false });
});

// With a session that has run out, the next try asks for a new token and is refused. With one that
// looks valid the person is asked first, and the refusal follows on 'Sync now'. Both end in
// `cancel`.
test.each([
  ['has run out', () => (currentSession()!.expires = new Date().toISOString())],
  ['was withdrawn', () => until(currentAlert).then(() => pressOnAlert('Sync now'))],
])('a first download whose session %s is not over at the next sign-in', async (_, goOn) => {
  await signIn('admin@sample.test', tenants.plant);
  server.faults.add({ kind: 'status', status: 401, path: 'Mobile/Data/', skip: 20 });
  const first = download();
  await until(() => store.getState().downloading.num > 0);
  server.accounts.expireTokens('all');
  await goOn();
  expect(await first).toMatchObject({ ok: false });
  await until(() => !currentSession());
  await signIn('admin@sample.test', tenants.plant);
  // A cancelled download doesn't note its missing lists as given up. If it did, the next sign-in
  // would take the few lists that came for a finished first download.
  expect(await Korvane.hasData()).toBe(false);
});

test('a first download that lacks a list is over for whoever goes on without it, and only then', async () => {
  await signIn('tech@sample.test');
  // Missing lists are noted in `followUp`, which runs after the question is answered. That is why
  // `hasData` must still be false while the alert is open, and may change once 'Sync Later' is
  // pressed.
  const goOn = async () => {
    const ended = download();
    await until(currentAlert);
    expect(await Korvane.hasData()).toBe(false);
    pressOnAlert('Sync Later');
    await ended;
    return Korvane.hasData();
  };
  server.faults.add({ kind: 'html', path: 'Mobile/Data/', times: 0 });
  expect(await goOn()).toBe(false);
  server.faults.clear();
  // What has come before a break is enough, though nothing comes after it.
  await Korvane.getData('tasks', true);
  // Now tasks are on the device and everything else is answered with 404. Going on without the
  // rest is enough here, whereas above nothing at all had arrived.
  server.faults.add({ kind: 'status', status: 404, path: 'Mobile/Data/', times: 0 });
  expect(await goOn()).toBe(true);
});

test.each([
  ['whoever is told "later"', true],
  ['whoever has not answered, and need not any more', false],
])('what the server could not give comes by itself, also to %s', async (_, isAnswered) => {
  // Short enough for the download to be tried again by itself several times within the test.
  Object.assign(missingPauses, { first: 50, longest: 50 });
  await signIn('tech@sample.test');
  server.faults.add({ kind: 'status', status: 503, path: 'Mobile/Data/', times: 0 });
  const first = download();
  await until(currentAlert);
  expect(currentAlert()?.message).toMatch(/server is not available/);
  if (isAnswered) {
    pressOnAlert('Sync Later');
    expect(await first).toMatchObject({ ok: false });
  }
  // More requests than now mean that another try has begun without anybody pressing a button.
  const { length } = server.requests;
  await until(() => server.requests.length > length);
  server.faults.clear();
  await until(Korvane.hasData);
  await until(() => !store.getState().downloading.isDownloading);
  expect(currentAlert()).toBeNull();
  // An unanswered question is withdrawn once the lists have come by themselves, and whoever still
  // waits for the first download learns that it went well.
  if (!isAnswered) expect(await first).toMatchObject({ ok: true });

  server.faults.add({ kind: 'html', path: 'Mobile/Data/', times: 0 });
  // The third kind of download is one that nobody asked for: `ask` takes 'later' for the answer
  // and shows nothing, so the failure is told in the result alone.
  expect(await download(false, true)).toMatchObject({ ok: false });
  expect(currentAlert()).toBeNull();
  const next = download();
  await until(currentAlert);
  expect(currentAlert()?.message).toMatch(/sign-in page/);
  // Cancelling also closes the open question. Otherwise `next` would wait for an answer that can't
  // come any more.
  await Korvane.cancelSync('user');
  expect(await next).toMatchObject({ ok: false });
  expect(currentAlert()).toBeNull();
  const asked = wholeLists().length;
  // Four times the pause of 50 ms set above. A further try would have shown by then, so the
  // person's own cancelling has ended the tries.
  await new Promise((resolve) => setTimeout(resolve, 200));
  expect(wholeLists()).toHaveLength(asked);
});

test('lists that fail are fetched again, then asked about, and come the next time', async () => {
  await signIn('empty@sample.test');
  server.faults.add({ kind: 'status', status: 404, path: 'Mobile/Data/programs', times: 0 });
  const programs = Korvane.getData('programs', true);
  await until(currentAlert);
  pressOnAlert('Sync Later');
  expect(await programs).toBe('incomplete');
  // A download of single lists leaves the time of the last look for news alone, whether it
  // succeeds or not.
  expect(await lastSyncTime()).toBeNull();

  const charts = downloadChartData();
  await until(currentAlert);
  // Two tries for `getData` and two for the chart data. In both, the first failure raises
  // `retryCount` and is fetched again silently; the second sets it back to 0 and asks.
  expect(server.requests.filter(({ path }) => path === 'Mobile/Data/programs')).toHaveLength(4);
  pressOnAlert('Sync Later');
  expect(await charts).toEqual({ ok: false, failed: ['programs'] });
  expect(await isChartDataComplete()).toBe(false);

  server.faults.clear();
  expect(await downloadChartData()).toEqual({ ok: true, failed: [] });
  expect(await isChartDataComplete()).toBe(true);
  // Whoever comes back to the app still gets what others have changed.
  expect(await lastSyncTime()).toBeNull();
  // Once the chart data are wanted, their lists belong to the catalogue of this user, on top of
  // the usual ones.
  expect(await Korvane.getArrGlobalObjects()).toHaveLength(usualLists.length + CHART_LISTS.length);
});

test('a program finds what its assets have of it, also when that came late', async () => {
  await signIn('lead@sample.test');
  server.faults.add({ kind: 'status', status: 404, path: 'Mobile/Data/components', times: 0 });
  const first = download();
  await until(currentAlert);
  pressOnAlert('Sync Later');
  expect(await first).toEqual({ ok: false, failed: ['components'] });
  server.faults.clear();
  await downloadChartData();
  // Requests for anything but data yield an empty array, which `flatMap` drops, so the last two
  // entries are the last two lists.
  const asked = server.requests.flatMap(({ path }) => /^Mobile\/Data\/(.+)/.exec(path)?.[1] ?? []);
  // `copiesLast` is applied after `missingFirst`. Although 'components' is missing and would move
  // to the front, it stays at the end, behind the programs it refers to. Sorting makes the order
  // of the two irrelevant.
  expect(asked.slice(-2).sort()).toEqual(['componentTasks', 'components']);

  const { userID } = currentSession()!;
  // Applying the programs once more must create nothing. A post would mean that a program didn't
  // recognise what its assets already have of it, and made it a second time.
  for (const { programID } of await tables.Programs.getLivePrograms()) {
    await tables.Programs.applyProgramToLinkedAssets(programID, userID);
  }
  expect((await Database.getPostables()).posts).toEqual([]);
});

test('a document is made of what was saved a moment ago', async () => {
  await signIn('tech@sample.test');
  const [job] = server.company('1001').rows('jobs');
  // Doesn't wait for the upload: the ticket may still be on the device when the document is asked
  // for, and `getPDFAggregate` has to see to it that it arrives first.
  const signTicket = async () => {
    const ticket = await tables.ServiceTickets.getNewRecord();
    await tables.ServiceTickets.saveEntity({ ...ticket, jobID: String(job!.jobID) });
    return [{ type: 1, order: 0, pdfObject: ticket.serviceTicketID! }];
  };
  const { data } = await Korvane.getPDFAggregate(await signTicket());
  expect(data.base64EncodedDocument).not.toBe('');

  server.faults.add({ kind: 'refuse', entityType: 'ServiceTickets', message: 'Job closed.', times: 0 });
  const documents = await signTicket();
  // `[^]` matches line breaks too, so the server's reason may stand on a later line than the
  // general message.
  await expect(Korvane.getPDFAggregate(documents)).rejects.toThrow(/not reached[^]*Job closed/);
});

test('a document waits for the photos and the signature in it', async () => {
  await signIn('tech@sample.test');
  const { File, FormItem, ServiceTickets } = tables;
  const company = server.company('1001');
  const { jobID } = company.rows('jobs')[0]! as { jobID: string };
  const { formSubmissionID } = company.rows('formSubmissions')[0]! as { formSubmissionID: string };
  const answer = await FormItem.getNewRecord();
  const signed = await ServiceTickets.getNewRecord();
  const documented = await ServiceTickets.getNewRecord();
  // One file for each way in which a document can refer to one: through an answer of a form, as
  // the signature of a ticket, and in a ticket's own list.
  const files = await Promise.all([1, 2, 3].map(() => File.getNewRecord()));
  const [photo, signature, receipt] = files.map(({ fileID }) => fileID!) as [string, string, string];
  await FormItem.saveEntityLocally({ ...answer, formSubmissionID, fileIDs: [photo] });
  await ServiceTickets.saveEntity({ ...signed, jobID, signatureFileID: signature });
  await ServiceTickets.saveEntity({ ...documented, jobID, fileIDs: [receipt] });

  const documents = [
    { type: Type.Form, order: 0, pdfObject: formSubmissionID },
    { type: Type.ServiceTicket, order: 1, pdfObject: signed.serviceTicketID! },
    { type: Type.ServiceTicket, order: 2, pdfObject: documented.serviceTicketID! },
  ];
  // The records are saved before there is any content for them, which is what a lost file looks
  // like.
  for (const file of files) await File.saveEntity(file);
  // What is lost never arrives, and so keeps nobody from sharing the rest.
  await Korvane.getPDFAggregate(documents);
  for (const { fileID } of files) await saveFile(fileID!, btoa('picture'), 'jpeg', false);
  server.faults.add({ kind: 'refuse', entityType: 'File', message: 'The disk is full.', times: 0 });
  // One document at a time, so that each of the three references has to hold back its document by
  // itself. Asked for together, one of them would be enough to fail all.
  for (const document of documents)
    await expect(Korvane.getPDFAggregate([document])).rejects.toThrow(/not reached[^]*disk/);
});

test('after a refusal the next try waits for a while, or for a tap', async () => {
  await signIn('tech@sample.test');
  await Korvane.getData('tasks', false);
  // Ten minutes, longer than the test may last. A second try can then come from `startPost` below,
  // but not from the timer.
  usualPauses.first = 600_000;
  // A pass that leaves nothing behind sets the pause back to the first one.
  await startPost();
  server.faults.add({ kind: 'refuse' });
  const taskID = await changeTask('Again');
  // The refusal concerns this record, so it is counted on the record itself.
  await until(async () => (await Database.getPostables()).patches[0]?.retryCount === 1);
  await startPost();
  expect(server.received).toMatchObject([{ entityID: taskID }]);
});

test('a server that takes nothing from anybody says so once, and gets all by itself once it does', async () => {
  await signIn('tech@sample.test');
  await Korvane.getData('tasks', false);
  server.faults.add({ kind: 'status', status: 403, path: 'MobileAsync/Data/', times: 0 });
  await changeTask('Kept');
  await until(currentAlert);
  await startPost(true);
  // The server turned down the request and not the record, so no try is counted against the edit,
  // and it isn't treated as refused.
  expect((await Database.getPostables()).patches).toMatchObject([{ retryCount: 0 }]);
  pressOnAlert('Close');
  expect(currentAlert()).toBeNull();
  // More than four further requests have to go out with the fault still in place. This shows that
  // the upload goes on by itself and that the closed alert doesn't come back.
  const before = server.requests.length;
  await until(() => server.requests.length > before + 4);
  expect(currentAlert()).toBeNull();
  server.faults.clear();
  await until(() => server.received.length === 1);
});

test('a server that is busy is left in peace for a while, and only who asks for the upload hears of it', async () => {
  await signIn('tech@sample.test');
  await Korvane.getData('tasks', false);
  usualPauses.first = 600_000;
  await startPost();
  server.faults.add({ kind: 'status', status: 503, path: 'MobileAsync/Data/', times: 0 });
  await changeTask('Kept');
  await until(() => server.requests.some(({ path }) => path === 'MobileAsync/Data/'));
  // A try in the background meets the busy server and keeps quiet about it. `sendEverything` is
  // the one that somebody waits for, and so it raises the alert.
  await startPost();
  expect(currentAlert()).toBeNull();
  await sendEverything();
  expect(currentAlert()).toMatchObject({
    title: 'Save Error',
    message: expect.stringContaining('not available'),
  });
  server.faults.clear();
  // The pause is still ten minutes, so it is the tap that brings the upload.
  pressOnAlert('Retry');
  await until(() => server.received.length === 1);
});

/**
 * Failures are swallowed by `getAccessTokenForCM`, and no callback is passed here. A tenant that
 * wasn't entered shows in the expectations that follow, not as a rejection.
 */
const enter = (shardID: string) => ClientManagerAPI.getAccessTokenForCM(null, null, shardID);

// Each way of leaving strikes while the upload is under way. Afterwards the same person returns to
// the same tenant, where the edit has to be there once: neither lost nor sent as a second change.
test.each<[string, () => Promise<unknown>]>([
  ['cancels the download', () => Korvane.cancelSync('user')],
  ['starts it again', () => Korvane.restartSync()],
  ['goes to another tenant', () => Korvane.switchUserPressed().then(() => enter(tenants.depot))],
  ['logs out', () => Korvane.logout()],
  [
    'is logged out by the server',
    () => {
      server.accounts.expireTokens('all');
      // The server has withdrawn all tokens, so the renewal fails. The session ends a little later
      // than that, which is why the case waits for it to be gone.
      return Korvane.refreshToken().catch(() => until(() => !currentSession()));
    },
  ],
  [
    'acts as somebody else',
    async () => {
      await Korvane.switchUserPressed();
      await ClientManagerAPI.impersonate('tech@sample.test');
      await Korvane.logoutUser();
    },
  ],
])('an edit that is on its way arrives once when its user %s', async (_, leave) => {
  await signIn('admin@sample.test', tenants.plant);
  await Korvane.getData('tasks', false);
  const all = download(true);
  // The delay keeps the edit on its way while `leave` runs. The broken answer leaves the client
  // without knowing whether the edit was taken, so it has to find out without having it counted
  // twice.
  server.faults.add(
    { kind: 'delay', path: 'MobileAsync/Data/', milliseconds: 30 },
    { kind: 'half-answer', path: 'MobileAsync/Data/' },
  );
  const taskID = await changeTask('Mine');
  await until(() => banner().isPostInProgress);
  await leave();
  // Whether this download was cancelled or completed doesn't matter here, but it must be over
  // before the next sign-in.
  await all;
  // Some cases end without a session and others in another tenant or none. From here on all of
  // them continue in the tenant to which the edit belongs.
  if (!currentSession()) await signIn('admin@sample.test');
  await enter(tenants.plant);
  await until(async () => (await Database.countPending()) === 0);
  expect(server.received.map(({ entityID }) => entityID)).toEqual([taskID]);
  expect(server.company(tenants.plant).find('tasks', taskID)).toMatchObject({ description: 'Mine' });
});

test('an edit that was left behind goes up when its user comes straight back from another tenant', async () => {
  await signIn('admin@sample.test', tenants.plant);
  await Korvane.getData('tasks', false);
  server.faults.add({ kind: 'drop-before', path: 'MobileAsync/Data/', times: 0 });
  await changeTask('Mine');
  await enter(tenants.depot);
  // Until no timer of the upload is left that could send it by chance.
  await new Promise((resolve) => setTimeout(resolve, 300));
  await startPost();
  // Cleared while the other tenant is still entered, so that coming back is the one thing left
  // that can send the edit.
  server.faults.clear();
  await enter(tenants.plant);
  await until(() => server.received.length === 1);
});

test('on a full disk the person is told so, and goes on when there is room', async () => {
  await signIn('tech@sample.test');
  const limit = (pages: number) =>
    Database.updateEntities('', sql`PRAGMA max_page_count = ${raw(String(pages))}`);
  const size = await Database.getItemByQuery2<{ page_count: number }>('', sql`PRAGMA page_count`);
  // With the limit at the present size SQLite can't add a page, and writing fails as it does on a
  // full disk. Room is made below by raising the limit.
  await limit(size!.page_count);
  const assets = Korvane.getData('assets', false);
  await until(currentAlert);
  expect(currentAlert()?.message).toMatch(/^This device is full/);
  await limit(1_000_000);
  pressOnAlert('Sync now');
  expect(await assets).toBe('success');
});

test('a refused record locks nothing, and waits with its row for another user of the device to leave', async () => {
  await signIn('tech@sample.test');
  await Korvane.getData('tasks', false);
  const taskID = await changeTask('Refused');
  // The asset is saved after the refused task and must still get through, while the task stays
  // behind as the one pending change.
  server.faults.add({ kind: 'refuse', entityID: taskID, times: 3 });
  const asset = await tables.Asset.getNewRecord();
  await tables.Asset.saveEntity({ ...asset, unitID: 'New one' });
  // First the upload has to be seen, then its end. Waiting for the end alone could succeed before
  // it has begun.
  await until(() => banner().hasPosts);
  await until(() => !banner().hasPosts);
  expect(server.received.map(({ entityType }) => entityType)).toEqual(['Asset']);
  expect(await Database.countPending()).toBe(1);
  // The download follows the upload all the same.
  await startPost(true);

  // Not awaited, because it asks a question that the test itself has to answer.
  void Korvane.logoutUserWithAlert();
  await until(currentAlert);
  expect(currentAlert()?.message).toMatch(/^You have 1 pending changes\./);
  pressOnAlert('Logout');
  await until(() => !currentSession());
  await signIn('lead@sample.test');
  // Pending changes are counted for the person who is signed in. The row of the first user is
  // still on the device and is counted again when that user returns.
  expect(await Database.countPending()).toBe(0);
  await signIn('tech@sample.test');
  expect(await Database.countPending()).toBe(1);
});

test('after months away people work with what is here until it has come anew, and nothing unsent goes', async () => {
  await signIn('tech@sample.test');
  const company = server.company(currentSession()!.shardID!);
  expect(await download()).toMatchObject({ ok: true });
  const [gone] = company.rows('assets').map(({ assetID }) => String(assetID));
  const isHere = async (table: { getEntity: (id: string) => Promise<unknown> }, id: string) =>
    Boolean(await table.getEntity(id));
  // The server has forgotten these, and no longer says so.
  await tables.Asset.saveEntityLocally({ assetID: 'sold', unitID: 'Sold' });
  await tables.FieldValues.saveEntityLocally({ fieldValueID: 'old', value: 'Old' });
  const taskID = await changeTask('Refused');
  server.faults.add({ kind: 'refuse', entityID: taskID, times: 0 });
  await until(() => server.requests.some(({ path }) => path === 'MobileAsync/Data/'));
  // Without its marks the server can't tell what has changed since the last download, so the lists
  // have to come whole although changes are asked for.
  server.transfers.forgetMarks();

  // The line breaks in the middle, and the app starts anew.
  forceReachable(false);
  const created = { ...(await tables.Asset.getNewRecord()), unitID: 'Mine' };
  await tables.Asset.saveEntity(created);
  forceReachable(true);
  server.faults.add({ kind: 'drop-before', path: 'Mobile/Data/assets', times: 0 });
  const broken = download(true);
  await until(currentAlert);
  pressOnAlert('Sync Later');
  expect(await broken).toMatchObject({ ok: false });
  // Old rows may go once their list has arrived anew. Until then both the sold asset and one that
  // the server still has stay usable.
  expect([await isHere(tables.Asset, 'sold'), await isHere(tables.Asset, gone!)]).toEqual([true, true]);
  // Opening the database again stands for a new start of the app, which must not clear away old
  // rows either.
  await Database.start();
  expect(await isHere(tables.Asset, 'sold')).toBe(true);

  server.faults.clear();
  // Clearing the faults has removed the refusal of the task as well. It is set again so that the
  // edit is still unsent when the lists are replaced.
  server.faults.add({ kind: 'refuse', entityID: taskID, times: 0 });
  const renewed = download(true);
  await until(() => store.getState().downloading.isDownloading);
  expect(store.getState().downloading.isDelta).toBe(true);
  expect(await renewed).toMatchObject({ ok: true });
  expect([await isHere(tables.Asset, 'sold'), await isHere(tables.FieldValues, 'old')]).toEqual([
    false,
    false,
  ]);
  expect(await tables.Asset.getEntity(created.assetID!)).toMatchObject({ unitID: 'Mine' });
  expect(await tables.Tasks.getEntity(taskID)).toMatchObject({ description: 'Refused' });
  // The same number on both sides: nothing outdated is left, and the asset made offline is there
  // once.
  expect(await Database.getFilteredData({ table: tables.Asset })).toHaveLength(company.rows('assets').length);

  await Korvane.resetAllData();
  expect(await Database.countPending()).toBe(0);
  await until(() => !store.getState().downloading.isDownloading);
});

test('a reset that waits for the server leaves the next person alone', async () => {
  await signIn('tech@sample.test');
  await download();
  server.faults.add({ kind: 'delay', path: 'Mobile/Data/users', milliseconds: 500 });
  const reset = Korvane.resetAllData();
  // After 100 ms the reset is still held up by the delay of 500 ms, so it finishes when somebody
  // else is signed in and downloading.
  await new Promise((resolve) => setTimeout(resolve, 100));
  await Korvane.logout();
  await signIn('lead@sample.test');
  const own = download();
  await reset;
  // The reset must neither cancel this download nor take away what it has brought.
  expect(await own).toMatchObject({ ok: true });
});

test('all that is owed comes, although the download could not begin at first', async () => {
  await signIn('tech@sample.test');
  await download();
  const { length } = wholeLists();
  // A session that ended long ago forces a new token, which the server can't give. The download
  // therefore fails before the agent starts, but after its lists were noted as owed.
  currentSession()!.expires = new Date(0).toISOString();
  server.faults.add({ kind: 'status', status: 503, path: 'token', times: 0 });
  const due = download();
  await until(currentAlert);
  pressOnAlert('Sync Later');
  expect(await due).toMatchObject({ ok: false });
  server.faults.clear();
  // Asks just for changes, and still gets all lists whole, because the earlier download has left
  // them owed.
  expect(await download(true)).toMatchObject({ ok: true });
  expect(new Set(wholeLists().slice(length)).size).toBe(usualLists.length);
});

test('an administrator comes back from another user to the own tenants, and from a tenant too', async () => {
  await signIn('admin@sample.test', tenants.plant);
  await ClientManagerAPI.impersonate('tech@sample.test');
  // The request breaks before the server has it, so the impersonation goes on there. The client
  // has to keep the session of the other user and say what went wrong.
  server.faults.add({ kind: 'drop-before', path: 'Stopimpersonating' });
  await Korvane.logoutUser();
  expect(currentSession()).toMatchObject({ userName: 'tech@sample.test' });
  expect(currentAlert()?.message).toBe('Network Error');
  answerAlert(currentAlert()!, null);

  const broken = download();
  await until(() => store.getState().downloading.num > 0);
  // The fault was used up by the first attempt. This one succeeds, and cancels the download that
  // runs for the other user without asking anything.
  await Korvane.logoutUser();
  expect(await broken).toMatchObject({ ok: false });
  expect([currentAlert(), store.getState().downloading.isDownloading]).toEqual([null, false]);
  // Back in the administrator's own session no tenant is chosen, so one has to be entered again.
  expect(currentSession()).toMatchObject({ userName: 'admin@sample.test', shardID: null });
  await ClientManagerAPI.getAccessTokenForCM(null, null, tenants.depot);
  expect(currentSession()?.shardID).toBe(tenants.depot);
  await Korvane.switchUserPressed();
  expect(currentSession()?.shardID).toBeNull();
});

test('what the office has deleted goes with a download of everything too, as after an update of the app', async () => {
  await signIn('tech@sample.test');
  await Korvane.getData('tasks', false);
  // Saved on the device alone, it stands for a task that the office has deleted: the server
  // doesn't have it and won't mention it.
  await tables.Tasks.saveEntityLocally({ taskID: 'deleted' });
  server.faults.add({ kind: 'drop-before', path: 'Mobile/Data/tasks', times: 0 });
  const broken = Korvane.getData('tasks', false);
  await until(currentAlert);
  pressOnAlert('Sync Later');
  await broken;
  expect(await tables.Tasks.getEntity('deleted')).not.toBeNull();

  server.faults.clear();
  // The broken download had owed the list first. It therefore comes whole even now that changes
  // are asked for, and the row that isn't in it can go.
  await Korvane.getData('tasks', true);
  expect(await tables.Tasks.getEntity('deleted')).toBeNull();
  const { length } = server.company(currentSession()!.shardID!).rows('tasks');
  expect(await Database.getFilteredData({ table: tables.Tasks })).toHaveLength(length);
});

test('what is owed to one person stays owed while others download all of theirs', async () => {
  const owes = async () => !(await readWholeLists(databaseService)).has('tasks');
  await signIn('tech@sample.test');
  await Korvane.getData('tasks', true);
  // Without names it owes all lists, for the person who is signed in.
  await oweLists(databaseService);
  await signIn('empty@sample.test');
  expect(await download()).toMatchObject({ ok: true });
  expect(await owes()).toBe(false);
  await signIn('tech@sample.test');
  expect(await owes()).toBe(true);

  // An administrator who acts as somebody begins with all that the server has.
  await signIn('admin@sample.test', tenants.plant);
  await ClientManagerAPI.impersonate('empty@sample.test');
  // This person has downloaded everything under the own sign-in, but that doesn't count for an
  // administrator who acts in the same name.
  expect(await owes()).toBe(true);
});

test('whoever gives up the chart data owes nothing, and what the office has deleted still goes', async () => {
  await signIn('tech@sample.test');
  expect(await Korvane.hasData()).toBe(false);
  await download();
  expect(await Korvane.hasData()).toBe(true);
  server.faults.add({ kind: 'status', status: 404, path: 'Mobile/Data/programs', times: 0 });
  const charts = downloadChartData();
  await until(currentAlert);
  pressOnAlert('Sync Later');
  expect(await charts).toMatchObject({ ok: false });

  await tables.Asset.saveEntityLocally({ assetID: 'sold', unitID: 'Sold' });
  await tables.Programs.saveEntityLocally({ programID: 'old' });
  expect(await download()).toEqual({ ok: true, failed: [] });
  expect(await tables.Asset.getEntity('sold')).toBeNull();
  // The list of programs was given up and isn't part of this download, so there is nothing to
  // measure the row against, and it stays.
  expect(await tables.Programs.getEntity('old')).not.toBeNull();
});

test('a download that meets damaged data says so, and they are replaced', async () => {
  await signIn('tech@sample.test');
  // Any insert into Tasks now fails with the text that SQLite gives for a damaged file. The file
  // itself is intact, and the client goes by the message.
  const query = `CREATE TRIGGER damage BEFORE INSERT ON Tasks
    BEGIN SELECT raise(FAIL, 'database disk image is malformed'); END`;
  await databaseService.updateEntitiesByQuery({ tableName: 'Tasks', query });
  const broken = download();
  await until(currentAlert);
  expect(currentAlert()?.message).toMatch(/data on this device are damaged/);
  pressOnAlert('Begin Anew');
  // Damage can't be cured by fetching again, so 'Sync now' isn't offered, and the download ends
  // with its lists missing.
  expect(await broken).toMatchObject({ ok: false });
  // Null means that the replaced database has opened. The trigger has gone with the old one, or
  // the next download would fail in the same way.
  await until(() => Database.openingFailureSubject.value === null);
  expect(await download()).toMatchObject({ ok: true });
});
