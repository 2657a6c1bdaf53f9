/*
 * Runs whole downloads through the agent, against a test server and a database, and judges them by
 * the rows stored, the requests the server saw and the events sent. Most tests first put faults
 * into the server, such as lost answers, refusals or delays, and then look at what the run made of
 * them. The ground and the agent are new for each test, while `pace` and `syncEvents` are shared
 * by the whole module and have to be put back. An event has to be listened for before the step
 * that causes it.
 */
import { databaseService } from '@/platform/database';
import { hope } from '@/platform/delayInFront';
import { pace } from '@/platform/transfer/pace';
import { noteTakenRows } from '@/platform/transfer/takenRows';
import { TestGround } from '@/testing/agentGround';
import { lockPhone, unlockPhone } from '@/testing/lockPhone';
import { syncEvents, type SyncEvents } from './events';
import { areListsHere, oweLists, readWholeLists, stateOfListsQuery, wereListsFetched } from './ledger';
import { readTablesToClear } from './outdated';
import { SyncAgent } from './SyncAgent';

// Real requests and a real database, on machines that may be busy.
jest.setTimeout(30_000);

/**
 * Taken while the module loads, before a test puts its own page sizes into `pace`; `beforeEach`
 * restores it from here.
 */
const usualPage = pace.page;
/** As a slow line makes them. A task has about 1,200 characters. */
const takeSmallPages = (rows: number) => (pace.page = { ...usualPage, rows, bytes: rows * 1200 });

let ground: TestGround;
let agent: SyncAgent;

beforeEach(async () => {
  ground = await TestGround.open();
  agent = new SyncAgent();
  pace.page = usualPage;
});

afterEach(async () => {
  unlockPhone();
  // A test that failed halfway may leave a run going, and that has to end before the ground it
  // works on is closed.
  await agent.cancelSync();
  // A `next` that never resolved would otherwise still be listening during the following test.
  for (const event of [
    'SyncAgent.syncComplete',
    'SyncAgent.syncFailed',
    'SyncAgent.modelObjectInProgress',
  ] as const) {
    syncEvents.removeAllListeners(event);
  }
  await ground.close();
});

/**
 * The lists are handed over as one comma-separated header of the configuration.
 */
const start = (modelObjects: string) =>
  agent.startSync({
    ...ground.configuration,
    headers: { ...ground.configuration.headers, modelObjects },
    debugConfirmSync: true,
  });

/**
 * Hears one event and then stops. Called too late it misses the event, and the test waits until
 * its timeout.
 */
const next = <E extends keyof SyncEvents>(event: E) =>
  new Promise<SyncEvents[E]>((resolve) => {
    const listener = syncEvents.addListener(event, (payload) => {
      listener.remove();
      resolve(payload);
    });
  });

/**
 * A list that failed still ends in `syncComplete`, counted in `failureCount`, so callers have to
 * look at that. The test of a refused token listens for `syncFailed`.
 */
async function download(modelObjects: string) {
  const ended = next('SyncAgent.syncComplete');
  await start(modelObjects);
  return ended;
}

const wholeLists = async () => [...(await readWholeLists(databaseService))].sort();

/**
 * One entry for each request of the list, in order: its cursor, or '' where it had none. A null
 * `after` is left out of the query, so an '' means a start from nothing, a start from a mark, or
 * rows asked for by their ids.
 */
const pagesAsked = (list: string) =>
  ground.server.requests
    .filter(({ path }) => path === `Mobile/Data/${list}`)
    .map(({ query }) => query.after ?? '');

const taskIDs = () => ground.company.rows('tasks').map((task) => String(task.taskID));

test('what the user has changed stays, all else comes from the server, and later only what changed', async () => {
  // `edited` gets a queued patch, `created` a queued creation and `plain` neither: one column is
  // kept, one row is kept whole, and one row is overwritten.
  const [edited, created, plain] = taskIDs() as [string, string, string];
  const { company } = ground;
  company.put('formSubmissions', { formSubmissionID: 'form', formTemplateName: 'Theirs' });
  company.put('formItems', { formItemID: 'answer', formSubmissionID: 'form', value: 'Theirs' });
  company.put('formItems', { formItemID: 'other', formSubmissionID: 'old', value: 'Theirs' });
  company.change('tasks', edited, { instructions: 'Theirs', closed: true, fileIDs: ['a'] });

  // The server knows nothing of `localOnly`, so it survives only if a download updates the row
  // instead of replacing it. `created` has no description here, so one that turns up later must
  // have come from the server.
  await ground.save('Tasks', { taskID: plain, description: 'Old', localOnly: 'Kept' }, { taskID: created });
  // Ids are compared without regard to case; the patch has to protect the row that the server
  // sends in lower case.
  await ground.change(edited.toUpperCase(), { description: 'Mine' }, '1_a');
  await ground.create('Tasks', created, 1, { tasks: [{ taskID: created }] });
  await ground.save(
    'FormItem',
    { formItemID: 'answer', formSubmissionID: 'form', value: 'Mine' },
    { formItemID: 'other', value: 'Looked at', expirationDate: '2026-01-01T00:00:00Z' },
  );
  // This answer is queued only inside the body of its form, and in another case. It must be found
  // there and held back as a whole row, unlike `other`, which no queued record mentions.
  const formItems = [{ formItemID: 'ANSWER', value: 'Mine' }];
  await ground.create('FormSubmission', 'form', 1, {
    formSubmissions: [{ formSubmissionID: 'form' }],
    formItems,
  });

  const completed: string[] = [];
  const listener = syncEvents.addListener('SyncAgent.modelObjectCompleted', (event) => {
    completed.push(`${event.modelObjectName} ${event.completedCount}/${event.totalCount}`);
  });
  expect(await download('tasks,formSubmissions')).toMatchObject({ successCount: 2, failureCount: 0 });
  listener.remove();
  // `formItems` was not asked for but comes along with `formSubmissions`, so it is told of without
  // counting towards the two. Which of the two lists ends first is open, hence the patterns.
  expect(completed.sort()).toEqual([
    expect.stringMatching(/^formItems [01]\/2$/),
    expect.stringMatching(/^formSubmissions [12]\/2$/),
    expect.stringMatching(/^tasks [12]\/2$/),
  ]);

  const tasks = await ground.rows('Tasks');
  const task = (id: string) => tasks.find((row) => String(row.taskID).toLowerCase() === id);
  // The edit was saved under the upper-case id. Taken for a different row than the server's, it
  // would make this count one too high.
  expect(tasks).toHaveLength(taskIDs().length);
  // Only the patched column stays as the user left it. The boolean arrives as 1 and the array as
  // JSON text.
  expect(task(edited)).toMatchObject({
    description: 'Mine',
    instructions: 'Theirs',
    closed: 1,
    fileIDs: '["a"]',
  });
  expect(task(created)).toMatchObject({ description: null });
  expect(task(plain)).toMatchObject({
    description: company.find('tasks', plain)?.description,
    localOnly: 'Kept',
  });
  const answers = (await ground.rows('FormItem')).filter((row) =>
    ['answer', 'other'].includes(String(row.formItemID)),
  );
  // `other` was saved with an `expirationDate`, and the download has cleared it along with
  // bringing the server's value.
  expect(answers.map((row) => [row.value, row.expirationDate])).toEqual([
    ['Mine', null],
    ['Theirs', null],
  ]);
  // The device never had this row in its table, only in the queued creation, and the server's copy
  // must not slip in before that is sent.
  expect((await ground.rows('FormSubmission')).map((row) => row.formSubmissionID)).not.toContain('form');

  company.change('tasks', plain, { description: 'New' });
  const before = pagesAsked('tasks').length;
  await download('tasks');
  // One request for what changed since the mark, and none for the rows that the queue still holds
  // back.
  expect(pagesAsked('tasks')).toHaveLength(before + 1);
  expect((await ground.rows('Tasks')).find((row) => row.taskID === plain)).toMatchObject({
    description: 'New',
  });
});

test('a cut connection and half an answer cost another try; a killed app goes on where it was', async () => {
  takeSmallPages(20);
  ground.server.faults.add(
    { kind: 'drop-before', path: 'Mobile/Data/tasks', skip: 1 },
    { kind: 'half-answer', path: 'Mobile/Data/tasks', skip: 1 },
    { kind: 'html', path: 'Mobile/Data/tasks', skip: 2 },
  );
  await start('tasks');
  // Progress is also told before each wait for another try, so an event alone doesn't prove that
  // rows came. The count is read anew each time.
  while ((await ground.rows('Tasks')).length < 80) await next('SyncAgent.modelObjectInProgress');
  await agent.cancelSync();
  const stored = (await ground.rows('Tasks')).length;
  // Makes sure that the cancel really fell into the middle of the list; otherwise there would be
  // nothing left to go on with.
  expect(stored).toBeLessThan(taskIDs().length);

  // Read before the next download moves it. The new agent remembers nothing itself, so its first
  // request can have this cursor only from the database.
  const [lastCursor] = (await ground.rows('SyncAgentList')).map((row) => row.after);
  const before = pagesAsked('tasks').length;
  agent = new SyncAgent();
  expect(await download('tasks')).toMatchObject({ failureCount: 0 });
  expect(pagesAsked('tasks')[before]).toBe(lastCursor);
  expect((await ground.rows('Tasks')).map((row) => row.taskID).sort()).toEqual(taskIDs().sort());
});

test('in the pocket a download begins, and gets over a page that was lost', async () => {
  lockPhone();
  // The next try comes after a delay, and that delay has to end although the phone is locked.
  ground.server.faults.add({ kind: 'drop-before', path: 'Mobile/Data/tasks' });
  expect(await download('tasks')).toMatchObject({ failureCount: 0 });
});

test('a list whose place is lost again and again is given up', async () => {
  takeSmallPages(5);
  const lost = { kind: 'status', status: 410, path: 'Mobile/Data/tasks' } as const;
  // The first 410 sends the list back to its beginning, which is allowed once in a run. The second
  // fails it, whether it meets the first page again or a later one.
  ground.server.faults.add({ ...lost, skip: 1 }, { ...lost, skip: 2 });
  expect(await download('tasks')).toMatchObject({ failureCount: 1 });
});

test('however short the first rows are, a page grows fourfold at most', async () => {
  // Without limits of time and size only the growth factor counts: 5 rows, then 5 × 4 = 20, then
  // 20 × 4 = 80.
  pace.page = { rows: 5, milliseconds: Infinity, bytes: Infinity };
  await download('tasks');
  const pages = ground.server.requests.filter(({ path }) => path === 'Mobile/Data/tasks');
  expect(pages.slice(0, 3).map(({ query }) => query.limit)).toEqual(['5', '20', '80']);
});

test('lists without news say so together, and only the others are asked for', async () => {
  const lists = 'tasks,assets,workOrders,boards';
  await download(lists);
  const marks = async () => (await ground.rows('SyncAgentList')).map((row) => row.mark);
  const before = await marks();
  ground.company.change('tasks', taskIDs()[0]!, { description: 'New' });
  const news: Record<string, boolean> = {};
  const listener = syncEvents.addListener('SyncAgent.modelObjectCompleted', (event) => {
    news[event.modelObjectName] = event.hasNews;
  });
  // Nor does one lost answer have each of them ask.
  ground.server.faults.add({ kind: 'drop-after', path: 'Mobile/Data', method: 'POST' });
  const { length } = ground.server.requests;
  // The common question goes to `Mobile/Data` without a list's name, so the pattern passes over it
  // and leaves the lists that were asked for singly.
  const asked = () =>
    ground.server.requests.slice(length).flatMap(({ path }) => /^Mobile\/Data\/(.+)/.exec(path)?.[1] ?? []);
  await download(lists);
  listener.remove();
  expect(news).toEqual({ tasks: true, assets: false, workOrders: false, boards: false });
  // Quiet lists get new marks as well. The filter keeps marks that are missing or as old as
  // before, and nothing may remain.
  expect((await marks()).filter((mark) => !mark || before.includes(mark))).toEqual([]);
  expect(asked()).toEqual(['tasks']);

  // A server may not know how.
  ground.server.faults.add({ kind: 'status', status: 404, path: 'Mobile/Data', method: 'POST' });
  await download(lists);
  // `asked` still counts from before the previous download, so `tasks` is in it twice;
  // `arrayContaining` doesn't mind.
  expect(asked()).toEqual(expect.arrayContaining(lists.split(',')));
});

test('pages are sized by the line, and smaller after one that was lost', async () => {
  pace.page = { ...usualPage, rows: 20, milliseconds: 100 };
  const path = 'Mobile/Data/tasks';
  ground.server.faults.add({ kind: 'delay', milliseconds: 200, path }, { kind: 'drop-after', path, skip: 1 });
  await download('tasks');
  // The first page takes at least 200 ms where 100 are wanted, so its 20 rows are halved to 10 at
  // most. The answer to the second is lost, which quarters that: 10 / 4, rounded up, is 3.
  const [first, second, third] = ground.server.requests.filter((request) => request.path === path);
  expect(Number(first?.query.limit)).toBe(20);
  expect(Number(second?.query.limit)).toBeLessThanOrEqual(10);
  expect(Number(third?.query.limit)).toBeLessThanOrEqual(3);
  expect(await ground.rows('Tasks')).toHaveLength(taskIDs().length);
  // With over a hundred lists the names alone were most of what a look for changes sent.
  expect(first?.headers).not.toHaveProperty('modelobjects');
});

test('what has arrived is stored, though the download is broken off', async () => {
  takeSmallPages(20);
  const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));
  ground.server.faults.add({ kind: 'delay', path: 'Mobile/Data/tasks', milliseconds: 100 });
  await start('tasks');
  await pause(50);
  // Somebody saves for a while.
  let end = () => {};
  // Holds the database until `end` is called, so the page that arrives meanwhile has to wait its
  // turn, and the cancel finds it waiting.
  const save = databaseService.hold().transaction(() => new Promise<void>((resolve) => (end = resolve)));
  while (pagesAsked('tasks').length === 0) await pause(5);
  await pause(50);
  // Not awaited yet: the cancel may have to wait for the page to be stored, and the page waits for
  // this very write to end.
  const cancelled = agent.cancelSync();
  // By now the transaction has begun and put its own `resolve` into `end`. Before that, the call
  // would do nothing and the write would never finish.
  end();
  await Promise.all([save, cancelled]);
  expect(await ground.rows('Tasks')).toHaveLength(20);
  await download('tasks');
  // Both runs together began the list once, so the second went on behind the 20 stored rows.
  expect(pagesAsked('tasks').filter((after) => after === '')).toHaveLength(1);
});

test('what is owed comes whole, however many runs that takes, and of all else what has changed', async () => {
  await download('tasks,assets');
  expect(await areListsHere(databaseService, ['tasks', 'assets'])).toBe(true);
  await oweLists(databaseService);
  ground.server.faults.add({ kind: 'status', status: 404, path: 'Mobile/Data/assets' });
  expect(await download('tasks,assets')).toMatchObject({ failureCount: 1 });
  // `tasks` has paid what it owed though `assets` failed in the same run: each list settles its
  // own debt.
  expect(await wholeLists()).toEqual(['tasks']);

  const { length } = ground.server.requests;
  await download('tasks,assets');
  // Leaves out the common question, which is a POST. `tasks` has a mark and no news, so it needs
  // no request of its own, while `assets` still has to come whole.
  const asked = ground.server.requests.slice(length).filter(({ method }) => method === 'GET');
  expect(asked.map(({ path, query }) => `${path} ${query.since ? 'changes' : 'whole'}`).sort()).toEqual([
    'Mobile/Data/assets whole',
  ]);
  expect(await wholeLists()).toEqual(['assets', 'tasks']);
});

test('a debt that is noted while changes are on their way is not paid by them', async () => {
  await download('tasks');
  ground.company.change('tasks', taskIDs()[0]!, { description: 'New' });
  ground.server.faults.add({ kind: 'delay', path: 'Mobile/Data/tasks', milliseconds: 50 });
  const ended = next('SyncAgent.syncComplete');
  const started = next('SyncAgent.stateChange');
  await start('tasks');
  await started;
  // Long enough for the run to have read what is owed, and short enough to fall within the 50 ms
  // by which the answer is delayed.
  await new Promise((resolve) => setTimeout(resolve, 20));
  await oweLists(databaseService, ['tasks']);
  await ended;
  // The page held only changes since the mark, so the list is still owed whole.
  expect(await wholeLists()).toEqual([]);
  await download('tasks');
  // Requests with neither mark nor cursor are starts of the whole list: one in the first download,
  // one to pay the debt.
  expect(
    ground.server.requests.filter(({ query }) => query.limit && !query.since && !query.after),
  ).toHaveLength(2);
  expect(await wholeLists()).toEqual(['tasks']);
});

test('a first download that the app ends twice in the middle of a list is not over', async () => {
  takeSmallPages(5);
  // Saved of damaged data, say.
  await ground.save('Tasks', { taskID: 'mine' });
  // The second round needs a higher count, as the rows of the first are still there and would end
  // the waiting at once.
  for (const rows of [10, 20]) {
    await start('tasks');
    while ((await ground.rows('Tasks')).length < rows) await next('SyncAgent.modelObjectInProgress');
    await agent.cancelSync();
    expect(await wereListsFetched(databaseService, ['tasks'])).toBe(false);
    // Somebody acts as this user again.
    await oweLists(databaseService);
    expect(await wereListsFetched(databaseService, ['tasks'])).toBe(false);
  }
});

test('lists fit together, also while they are owed, until one has news, and again when all have brought theirs', async () => {
  const lists = ['tasks', 'assets', 'boards'];
  const state = async () => {
    const { sql: query, values } = stateOfListsQuery(lists);
    return (await databaseService.getEntityByQuery({ tableName: '', query, values }))?.state;
  };
  await download('tasks,assets');
  // `boards` has never come, and one such list is enough to leave the three without a common
  // state.
  expect(await state()).toBeNull();
  await download('boards');
  const before = await state();
  expect(before).toEqual(expect.any(String));

  await download(lists.join());
  expect(await state()).toEqual(expect.any(String));
  ground.server.faults.add({ kind: 'status', status: 404, path: 'Mobile/Data/assets' });
  ground.company.change('assets', String(ground.company.rows('assets')[0]!.assetID), { description: 'New' });
  ground.company.change('tasks', taskIDs()[0]!, { description: 'New' });
  await download(lists.join());
  // `tasks` has brought its news and `assets` could not, so the two now show different moments of
  // the server.
  expect(await state()).toBeNull();
  await download(lists.join());
  expect(await state()).toEqual(expect.any(String));
  // The state also tells one moment from another: with news in between it must not be the same
  // text again.
  expect(await state()).not.toBe(before);
  await oweLists(databaseService);
  expect(await state()).toEqual(expect.any(String));
});

test('a list that comes anew goes on after the app has ended, and what the server lacks is told from the rest', async () => {
  await download('tasks');
  await ground.save('Tasks', { taskID: 'gone', description: 'Old' });
  ground.server.transfers.forgetMarks();
  takeSmallPages(5);
  // Of the three requests let through, one meets the forgotten mark and two bring pages of the new
  // start. The fault then stays until it is cleared, so the list breaks off in the middle.
  ground.server.faults.add({ kind: 'drop-before', path: 'Mobile/Data/tasks', skip: 3, times: 0 });
  expect(await download('tasks')).toMatchObject({ failureCount: 1 });

  ground.server.faults.clear();
  await databaseService.closeDatabaseConnection({});
  await databaseService.createDatabaseIfNotExists(ground.configuration);
  agent = new SyncAgent();
  expect(await wholeLists()).toEqual([]);
  const before = pagesAsked('tasks').length;
  expect(await download('tasks')).toMatchObject({ failureCount: 0 });
  expect(pagesAsked('tasks')[before]).not.toBe('');
  // The row that the server lacks isn't deleted by the download; it stays, one more than the
  // server has, and is only noted as outdated.
  expect(await ground.rows('Tasks')).toHaveLength(taskIDs().length + 1);
  const query = 'SELECT id FROM SyncAgentOutdated';
  expect(await databaseService.getEntitiesByQuery({ tableName: '', query })).toEqual([{ id: 'gone' }]);
});

test.each([
  ['the server has no such list', 'formItems', { kind: 'status', status: 404, times: 0 }],
  ['it is refused', 'tasks', { kind: 'status', status: 403, times: 0 }],
  ['the server breaks on it', 'tasks', { kind: 'status', status: 500, times: 0 }],
  ['it breaks off after its first page', 'tasks', { kind: 'status', status: 500, times: 0, skip: 1 }],
] as const)('a list that comes anew takes nothing away while %s', async (_, list, fault) => {
  await download('tasks,formSubmissions');
  await oweLists(databaseService, ['tasks']);
  takeSmallPages(5);
  ground.server.faults.add({ ...fault, path: `Mobile/Data/${list}` });
  expect(await download(list)).toMatchObject({ failureCount: 1 });
  // Rows that have not come yet are not rows that the server lacks. So a failed list may name no
  // table for clearing, even when its first page was stored.
  expect(await databaseService.transaction(readTablesToClear)).toEqual([]);
});

test('a mark that the server has forgotten starts the list again', async () => {
  await download('tasks');
  ground.server.transfers.forgetMarks();
  expect(await download('tasks')).toMatchObject({ failureCount: 0 });
  // The first download, the question with the forgotten mark, and the start from nothing that
  // follows its 410.
  expect(pagesAsked('tasks').filter((after) => after === '')).toHaveLength(3);
});

// The number is the error code expected for `assets`. Tries that all end without an answer give 3;
// an answer that is no page of rows, or a refusal, gives 2.
test.each([
  ['a sign-in page', { kind: 'html', times: 0 }, 2],
  ['a 202 from somebody else', { kind: 'status', status: 202, times: 0 }, 2],
  ['no connection', { kind: 'drop-before', times: 0 }, 3],
  ['a server that breaks on it', { kind: 'status', status: 500, body: { message: 'Broken' }, times: 0 }, 2],
] as const)('%s fails that list, and the others arrive', async (_, fault, errorCodeID) => {
  // Long enough for the others to show that the server is there.
  pace.retries = [1, 200];
  ground.server.faults.add({ ...fault, path: 'Mobile/Data/assets' });
  const { data } = await download('assets,tasks,nonsense');
  expect(Object.fromEntries(data.map((list) => [list.modelObjectName, list.errorCodeID]))).toEqual({
    ...{ assets: errorCodeID, tasks: 0, nonsense: 2 },
  });
  expect(data.find((list) => list.modelObjectName === 'assets')?.errorMessage).toMatch(/\w/);
});

test('on a full disk only what has no room is missing, and it comes when there is some', async () => {
  const limit = (pages: number) =>
    databaseService.updateEntitiesByQuery({ tableName: '', query: `PRAGMA max_page_count = ${pages}` });
  const [edited] = taskIDs() as [string];
  await ground.change(edited, { description: 'Mine' }, '1_a');
  const [size] = await databaseService.getEntitiesByQuery({ tableName: '', query: 'PRAGMA page_count' });
  // Lets the database file grow by two pages at most, so SQLite itself reports that it is full.
  await limit(Number(size?.page_count) + 2);
  const { data } = await download('tasks,formSubmissions');
  expect(data.find((list) => list.modelObjectName === 'tasks')).toMatchObject({
    errorCodeID: 1,
    errorMessage: expect.stringMatching(/could not be stored.*full/),
  });
  // The edited row is alone and unchanged: nothing of the page that found no room was left behind.
  expect(await ground.rows('Tasks')).toMatchObject([{ description: 'Mine' }]);

  await limit(100_000);
  expect(await download('tasks,formSubmissions')).toMatchObject({ failureCount: 0 });
  expect((await ground.rows('Tasks')).map((row) => row.taskID).sort()).toEqual(taskIDs().sort());
  expect((await ground.rows('PATCH')).map((row) => row.patchID)).toEqual(['1_a']);
});

test('a refused access token ends the run', async () => {
  // A 401 is not kept to its list as other refusals are. `get` passes it on, the lane that meets
  // it stops the others, and the whole run fails.
  ground.server.faults.add({ kind: 'status', status: 401, path: 'Mobile/Data/', skip: 1, times: 0 });
  const failed = next('SyncAgent.syncFailed');
  await start('tasks,assets,workOrders');
  expect(await failed).toMatchObject({ syncAgentErrorCode: 1, additionalProperties: { errorCode: 401 } });
});

test('a list in preparation is fetched when it is said to be ready, and a cancel ends the waiting', async () => {
  const path = 'Mobile/Data/tasks';
  // Each wait of 200 seconds is far longer than the test may take, so only `hope` or a cancel can
  // end it.
  ground.server.faults.add({ kind: 'status', status: 202, body: { retryAfter: 200_000 }, path, times: 2 });
  const complete = next('SyncAgent.syncComplete');
  const waiting = next('SyncAgent.modelObjectInProgress');
  await start('tasks');
  await waiting;
  await expect(start('assets')).rejects.toMatchObject({
    userInfo: { message: expect.stringMatching(/running/) },
  });
  // Listened for before `hope`, which lets the list be asked for again and so leads into the
  // second wait.
  const waitingAgain = next('SyncAgent.modelObjectInProgress');
  hope();
  await waitingAgain;
  hope();
  expect(await complete).toMatchObject({ failureCount: 0 });

  ground.company.change('tasks', taskIDs()[0]!, { description: 'New' });
  ground.server.faults.add({ kind: 'status', status: 202, body: { retryAfter: 200_000 }, path });
  const waitingStill = next('SyncAgent.modelObjectInProgress');
  await start('tasks');
  await waitingStill;
  await agent.cancelSync();
});

test.each([
  ['was cut off', { kind: 'drop-before' }],
  ['somebody else answered', { kind: 'status', status: 200 }],
] as const)('a confirmation that %s is sent with the next run', async (_, fault) => {
  ground.server.faults.add({ ...fault, path: 'Mobile/Confirm', times: 4 });
  const first = await download('tasks');
  // All tries of the first run are over when the next confirmation has arrived.
  const second = await download('tasks');
  const { confirmations } = ground.server.transfers;
  // A run's confirmation may still be under way after `syncComplete`, so both are waited for. The
  // order of the keys shows that the older one arrived first.
  while (confirmations.size < 2) await new Promise((resolve) => setTimeout(resolve, 5));
  expect([...confirmations.keys()]).toEqual([first.confirmationID, second.confirmationID]);
});

test('a page is fetched again when a record of its rows was taken while it was on its way', async () => {
  const [taskID] = taskIDs() as [string];
  ground.server.faults.add({ kind: 'delay', path: 'Mobile/Data/tasks', milliseconds: 50 });
  const complete = next('SyncAgent.syncComplete');
  const started = next('SyncAgent.stateChange');
  await start('tasks');
  await started;
  // Falls within the 50 ms by which the page is delayed, so the rows are taken after it was asked
  // for and before it is stored.
  await new Promise((resolve) => setTimeout(resolve, 25));
  noteTakenRows([taskID.toUpperCase()]);
  await complete;
  // The page is not stored but fetched again from the same place, which makes two requests without
  // a cursor. The upper-case id has to match the server's all the same.
  expect(pagesAsked('tasks').filter((after) => after === '')).toHaveLength(2);
});
