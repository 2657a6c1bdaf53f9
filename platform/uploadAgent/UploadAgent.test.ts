/*
 * Drives an `UploadAgent` against a test server and a real database, and checks what arrives, in
 * which order, and what stays queued. A test fills the queue through `ground`, sets faults on the
 * server, lets `upload` run one pass to its last event, then compares the server's list, the
 * company's rows and the agent's counts. `ground` and `agent` are made anew before each test.
 * `pace` is shared with the running code, so a value set in a test must be there before the pass
 * that it is meant for. Several tests go through two or more passes, because what an agent
 * remembers between them is part of what is checked.
 */
import { databaseService } from '@/platform/database';
import { keyValueStore } from '@/platform/keyValueStore';
import { pace } from '@/platform/transfer/pace';
import { sendByFetch } from '@/platform/transfer/request';
import { TestGround } from '@/testing/agentGround';
import { postEvents, type PostEvents } from './events';
import { UploadAgent } from './UploadAgent';
import type { OpenFile } from './UploadPass';

// Real requests and a real database, on machines that may be busy.
jest.setTimeout(30_000);

let ground: TestGround;
/**
 * Replaced within a test to play a restart of the app: refusals, broken lines and contents under
 * way live in the agent's memory, while the queue stays in the database.
 */
let agent: UploadAgent;

/**
 * Three outcomes by name: null for a file that is gone, a throw for one that can't be read, and
 * otherwise real bytes. "content of photo" makes 16 bytes, while the film repeats its 15
 * characters ten times, 150 in all.
 */
const openFile: OpenFile = async (fileID) => {
  if (fileID === 'lost') return null;
  if (fileID === 'huge') throw new Error('Out of memory');
  const body = new TextEncoder().encode(`content of ${fileID}`.repeat(fileID === 'film' ? 10 : 1));
  return { size: body.length, send: (address, sending) => sendByFetch(address, { ...sending, body }) };
};

beforeEach(async () => {
  ground = await TestGround.open();
  agent = new UploadAgent(openFile);
  pace.records = 2;
  // Long enough that contents end within their pass. Tests that want one left behind beside the
  // passes lower it to 5 or 20.
  pace.contents = 10_000;
});

afterEach(() => ground.close());

/**
 * Has to be called before whatever sets off the event, since an event that is already past is not
 * given again. The listener removes itself, so only the first one counts.
 */
const next = <E extends keyof PostEvents>(event: E) =>
  new Promise<PostEvents[E]>((resolve) => {
    const listener = postEvents.addListener(event, (payload) => {
      listener.remove();
      resolve(payload);
    });
  });

/**
 * One whole pass. Gives the number of records that weren't taken, those that were held back or
 * never tried included, and rejects when the pass ends with `postFailed`. Both listeners are there
 * before the start. The one that loses the race stays, but `Promise.race` has already handled its
 * promise, so a later rejection does no harm.
 */
async function upload(): Promise<number> {
  const failed = next('PostAgent.postFailed').then(({ message }) => Promise.reject(new Error(message)));
  const complete = Promise.race([next('PostAgent.postComplete'), failed]);
  // Also proves that no announced pass is running, so two calls of `upload` can't overlap.
  expect(await agent.start(ground.configuration)).toEqual({ initialStart: true });
  return (await complete).failureCount;
}

const received = () => ground.server.received.map(({ id }) => id);

const taskIDs = () => ground.company.rows('tasks').map((task) => String(task.taskID));

/**
 * The same id with another `modDate` is another record to the agent, as `versionOf` joins the two.
 */
const createTask = (id: string, modDate: number, description: string) =>
  ground.create('Tasks', id, modDate, { tasks: [{ taskID: id, description }] });

/** A photo, two new tasks and four changes, queued out of the order in which they must go. */
async function workOffline(): Promise<string[]> {
  const [one, other] = taskIDs() as [string, string];
  await ground.change(one, { description: 'First' }, '1_a');
  await createTask('new-1', 2, 'New');
  await ground.change('new-1', { description: 'Newer' }, '3_c');
  await ground.save('File', { fileID: 'photo', name: 'Pump', url: '/here/photo.png', fileExtension: 'png' });
  await ground.create('File', 'photo', 4, null);
  await createTask('new-2', 5, "It's");
  await ground.change(one, { description: 'Last' }, '6_b');
  await ground.change(other, { closed: true }, '7_a');
  // The order of sending: the file, then the creations, then the changes, each group in the order
  // of its queueing. `3_c` was queued before `new-2` and yet goes after it, but still after
  // `new-1`, whose row it changes.
  return ['photo', 'new-1', 'new-2', '1_a', '3_c', '6_b', '7_a'];
}

test.each([
  ['without trouble', []],
  ['with the connection cut before, after and in the answer', ['drop-before', 'drop-after', 'half-answer']],
  ['through a page that is not ours', ['html']],
] as const)('files, creations and changes reach the server once and in order, %s', async (_, kinds) => {
  const [firstTask] = taskIDs();
  const expected = await workOffline();
  const path = 'MobileAsync/Data/';
  ground.server.faults.add(...kinds.map((kind, index) => ({ kind, path, skip: index + 1 })));

  // Each pass is that of an app started anew.
  while ((await upload()) > 0) agent = new UploadAgent(openFile);
  // A record that was cut off goes after the others.
  if (kinds.length === 0) expect(received()).toEqual(expected);
  // Sorting changes `expected` itself, so the check of the order has to come first. Comparing
  // whole lists also catches a record that arrived twice.
  expect(received().sort()).toEqual(expected.sort());
  expect(await agent.getPendingCounts()).toEqual({ total: 0, waiting: 0, due: 0 });

  const { company, server } = ground;
  expect(company.find('tasks', firstTask)).toMatchObject({ description: 'Last' });
  expect(company.files.get('photo')?.toString()).toBe('content of photo');
  expect(server.received[0]?.body).toMatchObject({ fileID: 'photo', deleted: false });
  expect(server.received[0]?.body).not.toHaveProperty('url');
  // The content must not travel again after a cut. As each pass has a new agent, only what was
  // noted in the database can prevent it.
  expect(server.requests.filter(({ method }) => method === 'PUT')).toHaveLength(1);
});

test('a refused record holds back its own entity only, and is tried again when the app starts', async () => {
  const [one, other] = taskIDs() as [string, string];
  await ground.change(one, { description: 'a' }, '1_a');
  await ground.change(one, { description: 'b' }, '2_a');
  await ground.change(one, { description: 'c' }, '3_a');
  await ground.change(other, { description: 'd' }, '4_a');
  ground.server.faults.add({ kind: 'refuse', entityID: one, message: 'Not now.', times: 3 });

  // Four queued, one taken: `1_a` is refused, and `2_a` and `3_a` wait behind it because they
  // change the same row. Only `1_a` was really tried, so there is a single refusal.
  expect(await upload()).toBe(3);
  expect(await agent.getRefusals()).toEqual([{ reason: 'refused', message: 'Not now.' }]);
  expect(received()).toEqual(['4_a']);
  expect(await agent.getPendingCounts()).toEqual({ total: 3, waiting: 0, due: 3 });

  await upload();
  await upload();
  expect((await ground.rows('PATCH'))[0]).toMatchObject({
    retryCount: 3,
    lastAttempt: expect.stringMatching(/^\d+$/),
  });
  // After the third refusal the record rests, and those behind it rest as well: still three in the
  // queue, none of them due.
  expect(await agent.getPendingCounts()).toEqual({ total: 3, waiting: 0, due: 0 });
  expect(await upload()).toBe(3);
  expect(received()).toEqual(['4_a']);

  agent = new UploadAgent(openFile);
  // The row still says three refusals, but the new agent's `tried` is empty, so all three are due
  // again.
  expect(await agent.getPendingCounts()).toEqual({ total: 3, waiting: 0, due: 3 });
  expect(await upload()).toBe(0);
  expect(received()).toEqual(['4_a', '1_a', '2_a', '3_a']);
});

test('what is saved while its record is on its way is sent as well', async () => {
  await createTask('new', 1, 'Before');
  ground.server.faults.add({ kind: 'delay', path: 'MobileAsync/Data/', milliseconds: 60 });
  const complete = next('PostAgent.postComplete');
  await agent.start(ground.configuration);
  // At 30 ms the request is still held by the delay of 60, so what follows is saved in the middle
  // of the pass.
  await new Promise((resolve) => setTimeout(resolve, 30));
  expect(await agent.start(ground.configuration)).toEqual({ initialStart: false });
  await createTask('new', 2, 'After');
  await ground.change('new', { closed: true }, '3_a');
  await complete;
  expect(received()).toEqual(['new']);

  expect(await upload()).toBe(0);
  // The answer to the first version must not take the second out of the queue. Both have the id
  // `new`; only `modDate` tells them apart.
  expect(received()).toEqual(['new', 'new', '3_a']);
  expect(ground.company.find('tasks', 'new')).toMatchObject({ description: 'After', closed: true });
});

test('an upload ends with its database, and sends nothing of the next one, be it the same file', async () => {
  const [one, other] = taskIDs() as [string, string];
  await ground.change(one, { description: 'a' }, '1_a');
  await ground.change(other, { description: 'b' }, '2_a');
  await ground.change(one, { description: 'c' }, '3_a');
  ground.server.faults.add({ kind: 'delay', path: 'MobileAsync/Data/', milliseconds: 60 });
  const complete = next('PostAgent.postComplete');
  await agent.start(ground.configuration);
  await new Promise((resolve) => setTimeout(resolve, 30));

  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase(ground.configuration);
  await databaseService.createDatabaseIfNotExists(ground.configuration);
  for (const id of ['4_b', '5_b', '6_b']) await ground.change(one, { description: id }, id);
  // A closed database is no failure: `run` catches `DatabaseClosedError` and reports zero, though
  // records were left.
  expect(await complete).toEqual({ failureCount: 0 });
  // With `pace.records` at 2, the first two were on their way when the database closed. `3_a` was
  // not, and the new file's changes stay queued although its name is the same.
  expect(received()).toEqual(['1_a', '2_a']);
  expect((await ground.rows('PATCH')).map((row) => row.patchID)).toEqual(['4_b', '5_b', '6_b']);
});

test('what the person before was sending ends, and keeps no photo of the next one waiting', async () => {
  pace.contents = 5;
  let stopped = false;
  agent = new UploadAgent(async (fileID) => {
    const content = (await openFile(fileID))!;
    // Never settles, not even when aborted; it only notes the signal. So the second upload can't
    // owe its success to the first content having ended.
    const hang = (_: string, { signal }: { signal: AbortSignal }) =>
      new Promise<never>(() => signal.addEventListener('abort', () => (stopped = true)));
    return fileID === 'before' ? { ...content, send: hang } : content;
  });
  const attach = async (fileID: string) => {
    await ground.save('File', { fileID });
    await ground.create('File', fileID, 1, null);
  };
  await attach('before');
  expect(await upload()).toBe(1);

  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase(ground.configuration);
  await databaseService.createDatabaseIfNotExists(ground.configuration);
  await attach('own');
  pace.contents = 10_000;
  // `begin` sees another database, stops the old contents and starts with an empty line. Otherwise
  // `own` would have to wait: its 14 bytes times 5 are 70, more than the 17 of `before`.
  expect(await upload()).toBe(0);
  expect(received()).toEqual(['own']);
  expect(stopped).toBe(true);
});

test('a change from before a creation was queued anew does not undo it', async () => {
  await createTask('form', 1, 'Draft');
  await ground.change('form', { description: 'Old' }, '2_a');
  // Creations go before changes, so if `2_a` were still sent, it would arrive after this one and
  // put "Old" over "Final".
  await createTask('form', 3, 'Final');
  expect(await upload()).toBe(0);
  expect(received()).toEqual(['form']);
  expect(ground.company.find('tasks', 'form')).toMatchObject({ description: 'Final' });
});

test.each([{}, '', { size: 3 }, { results: [{ id: 'another', state: 'taken' }] }])(
  'a 200 from somebody else confirms nothing: %j',
  async (body) => {
    const { server, company } = ground;
    await ground.save('File', { fileID: 'photo' });
    await ground.create('File', 'photo', 1, null);
    // A file takes two requests, PUT for its content and POST for its record. Each gets the
    // foreign answer once, and each time the record must stay queued.
    for (const method of ['PUT', 'POST']) {
      server.faults.add({ kind: 'status', status: 200, body, method, path: 'MobileAsync/Data/' });
      expect(await upload()).toBe(1);
    }
    server.faults.add({ kind: 'status', status: 200, body, path: 'backup' });
    await expect(agent.startAppDataBackup(ground.configuration)).rejects.toThrow('not confirmed');

    expect(await upload()).toBe(0);
    expect(received()).toEqual(['photo']);
    expect(company.files.get('photo')?.toString()).toBe('content of photo');
  },
);

test('a record of a transaction that is rolled back is never sent', async () => {
  await createTask('new', 1, 'Committed');
  const undone = { postID: 'new', entityID: 'new', entityType: 'Tasks', modDate: 2 };
  const postBody = JSON.stringify({ tasks: [{ taskID: 'new', description: 'Rolled back' }] });
  // As on a phone, a read takes a moment to reach the engine.
  const database = databaseService.hold();
  jest.spyOn(databaseService, 'hold').mockReturnValueOnce({
    ...database,
    // Slows only reads made outside a transaction. Such a read would reach the engine while the
    // loop below has its transaction open, and could see the row that is about to be undone.
    getEntitiesByQuery: (query) =>
      new Promise((resolve) => setTimeout(resolve, 1)).then(() => database.getEntitiesByQuery(query)),
  });
  let isUploading = true;
  const uploaded = upload().finally(() => (isUploading = false));
  // Whenever the upload looks, such a transaction is open.
  while (isUploading) {
    const saving = databaseService.transaction(async (operations) => {
      await operations.saveEntities({ tableName: 'POST', entities: [{ ...undone, postBody }] });
      await new Promise((resolve) => setTimeout(resolve, 5));
      throw new Error('undone');
    });
    // Awaited in each round, so that the next transaction opens only after this one is rolled
    // back.
    await expect(saving).rejects.toThrow('undone');
  }
  expect(await uploaded).toBe(0);
  expect(ground.server.received).toMatchObject([{ modDate: '1' }]);
});

test.each([
  ['status', 403],
  ['status', 500],
  ['status', 504],
  ['drop-before', 0],
] as const)(
  'whoever stops a single record (%s %i) stops no other, and a broken server blames nobody',
  async (kind, status) => {
    const ids = taskIDs().slice(0, 4);
    for (const [at, id] of ids.entries())
      await ground.change(id, { description: `word ${at}` }, `${at + 1}_a`);
    const fault = { kind, status, path: 'MobileAsync/Data/', times: 0 };
    ground.server.faults.add(fault);
    // Whether the pass fails or merely ends early depends on the kind of fault. What counts here
    // is that no record is charged with a refusal when all are stopped alike.
    await upload().catch(() => undefined);
    const retries = async () => (await ground.rows('PATCH')).map((row) => row.retryCount);
    expect(await retries()).toEqual([0, 0, 0, 0]);

    ground.server.faults.clear();
    // Now only the request that holds "word 1" is hit, which is the second change, `2_a`. The
    // other three arrive, and the one row left has a count of 1.
    ground.server.faults.add({ ...fault, holds: 'word 1' });
    expect(await upload()).toBe(1);
    expect(received()).toEqual(['1_a', '3_a', '4_a']);
    expect(await retries()).toEqual([1]);
  },
);

test.each(['lost', 'huge', 'film'])(
  'a file that is %s keeps nothing waiting, and is tried again with new hope',
  async (fileID) => {
    const [one] = taskIDs() as [string];
    await ground.save('File', { fileID });
    await ground.create('File', fileID, 1, null);
    await ground.change(one, { description: 'a' }, '1_a');
    ground.server.faults.add({ kind: 'drop-before', path: 'MobileAsync/Data/files/', times: 0 });
    expect(await upload()).toBe(1);
    expect(received()).toEqual(['1_a']);
    const reason = fileID === 'film' ? 'no answer' : 'no content';
    expect(await agent.getRefusals()).toEqual([expect.objectContaining({ reason })]);
    expect(await agent.getPendingCounts()).toEqual({ total: 1, waiting: 0, due: 1 });
    await upload();
    await upload();
    expect(await agent.getPendingCounts()).toEqual({ total: 1, waiting: 0, due: 0 });

    ground.server.faults.clear();
    agent.tryAll();
    // Only the film had its content all along and was stopped by the line. The other two still
    // have nothing to send, so new hope doesn't help them.
    expect(await upload()).toBe(fileID === 'film' ? 0 : 1);
  },
);

test('a photo on which the line breaks each time lets what is short go first', async () => {
  // The fault is added when the photo is sent, so the line stays down for whatever comes after it
  // in that pass.
  const breakLine = () => {
    ground.server.faults.add({ kind: 'drop-before', path: 'MobileAsync/Data/', times: 0 });
    return Promise.reject(new Error('cut'));
  };
  agent = new UploadAgent(async () => ({ size: 5_000_000, send: breakLine }));
  const [one] = taskIDs() as [string];
  await ground.save('File', { fileID: 'photo' });
  await ground.create('File', 'photo', 1, null);
  await ground.change(one, { description: 'a' }, '2_a');
  // First pass: the photo goes first, breaks the line, and nothing arrives. Second pass, with the
  // same agent: `hasBrokenOff` is true for the photo, so the change goes ahead and gets through.
  for (const expected of [[], ['2_a']]) {
    ground.server.faults.clear();
    await upload();
    expect(received()).toEqual(expected);
  }
});

test('a film that takes long holds up neither the records nor whoever waits for them', async () => {
  const [one] = taskIDs() as [string];
  pace.contents = 20;
  await ground.save('File', { fileID: 'film' });
  await ground.create('File', 'film', 1, null);
  await ground.change(one, { description: 'a' }, '2_a');
  ground.server.faults.add({ kind: 'delay', path: 'MobileAsync/Data/files/', milliseconds: 600 });
  const settled = next('PostAgent.contentSettled');
  expect(await upload()).toBe(1);
  expect(received()).toEqual(['2_a']);
  // Still queued but not due: `keepsWaiting` holds the film's record back while its content is
  // under way.
  expect(await agent.getPendingCounts()).toEqual({ total: 1, waiting: 0, due: 0 });
  await settled;
  expect(await upload()).toBe(0);
  expect(received()).toEqual(['2_a', 'film']);
});

test('a large file has the line for itself, and only a much smaller one goes past it', async () => {
  pace.contents = 5;
  const sizes: Record<string, number> = { film: 5000, photo: 400, other: 500, signature: 10 };
  let onLine: string[] = [];
  let goOn = () => {};
  const held = new Promise<void>((resolve) => (goOn = resolve));
  agent = new UploadAgent(async (fileID) => {
    const body = new Uint8Array(sizes[fileID]!);
    return {
      size: body.length,
      async send(address, sending) {
        onLine.push(fileID);
        await held;
        return sendByFetch(address, { ...sending, body });
      },
    };
  });
  for (const [at, fileID] of Object.keys(sizes).entries()) {
    await ground.save('File', { fileID });
    await ground.create('File', fileID, at + 1, null);
  }
  await upload();
  expect((await agent.getPendingCounts()).due).toBe(0);
  // Each may pass only if five times its size is no more than any size on the line. The photo
  // makes 2000 against 5000 and goes; `other` makes 2500, which is more than the photo's 400, and
  // waits; the signature makes 50 and goes.
  expect(onLine).toEqual(['film', 'photo', 'signature']);
  onLine = [];
  goOn();
  await agent.settleContents();
  pace.contents = 10_000;
  expect(await upload()).toBe(0);
  expect(onLine).toEqual(['other']);
});

test('a photo that hangs on a line left behind begins anew once there is hope, and one that gets through goes on', async () => {
  pace.contents = 5;
  pace.standstill = 60;
  const sent: string[] = [];
  agent = new UploadAgent(async (fileID) => {
    const content = (await openFile(fileID))!;
    return {
      ...content,
      async send(address, sending) {
        sent.push(fileID);
        // True only for the photo's first sending: the second time, `indexOf` still finds the
        // earlier entry. That first one hangs for good, without any progress.
        if (fileID === 'photo' && sent.indexOf(fileID) === sent.length - 1) return new Promise(() => {});
        // Ten parts of 20 ms take longer than the standstill of 60, but each reports progress in
        // time, so the film must not be taken for one that hangs.
        for (let part = 0; fileID === 'film' && part < 10; part += 1) {
          await new Promise((resolve) => setTimeout(resolve, 20));
          sending.onProgress();
        }
        return content.send(address, sending);
      },
    };
  });
  for (const [at, fileID] of ['film', 'photo'].entries()) {
    await ground.save('File', { fileID });
    await ground.create('File', fileID, at + 1, null);
  }
  expect(await upload()).toBe(2);
  for (let settled = 0; settled < 2; settled += 1) {
    const ended = next('PostAgent.contentSettled');
    agent.tryAll();
    await ended;
  }
  pace.contents = 10_000;
  expect(await upload()).toBe(0);
  expect(received().sort()).toEqual(['film', 'photo']);
  expect(sent.sort()).toEqual(['film', 'photo', 'photo']);
});

test('on a full phone everything is sent, though nothing can be noted, and the person is told', async () => {
  const expected = await workOffline();
  const full = () => Promise.reject(new Error('database or disk is full'));
  const database = databaseService.hold();
  const holding = jest.spyOn(databaseService, 'hold').mockReturnValue({
    ...database,
    transaction: (work) =>
      database.transaction((operations) =>
        work({ ...operations, updateEntitiesByQuery: full, deleteEntitiesByQuery: full }),
      ),
  });
  const storing = jest.spyOn(keyValueStore, 'set').mockImplementation(full);
  // The pass goes on to its end before it reports the full disk; the next line shows that nothing
  // was held back for it.
  await expect(upload()).rejects.toThrow('disk is full');
  expect(received()).toEqual(expected);
  holding.mockRestore();
  storing.mockRestore();
  expect(await upload()).toBe(0);
  expect(received()).toEqual(expected);
});

test('of a damaged queue all is sent that can be read, and the person hears of the damage', async () => {
  const expected = await workOffline();
  const database = databaseService.hold();
  const holding = jest.spyOn(databaseService, 'hold').mockReturnValue({
    ...database,
    transaction: (work) =>
      database.transaction((operations) =>
        work({
          ...operations,
          async getEntitiesByQuery(query) {
            const rows = await operations.getEntitiesByQuery(query);
            // Any read whose result includes `3_c` fails, so the whole queue can't be read at
            // once. `plan` then falls back on `findReadable`, and `run` throws the damage only
            // after the rest is sent.
            const isTouched = rows.some((row) => row.patchID === '3_c' || row.id === '3_c');
            if (isTouched) throw new Error('database disk image is malformed');
            return rows;
          },
        }),
      ),
  });
  await expect(upload()).rejects.toThrow('malformed');
  expect(received()).toEqual(expected.filter((id) => id !== '3_c'));
  holding.mockRestore();
});

test('a refused access token ends the pass, and a call that lacks something is refused', async () => {
  await createTask('new', 1, '');
  ground.server.faults.add({ kind: 'status', status: 401, path: 'MobileAsync/Data/', times: 0 });
  const failed = next('PostAgent.postFailed');
  await agent.start(ground.configuration);
  expect(await failed).toEqual({ errorCode: 401, message: expect.stringMatching(/^Code: 401/) });

  // `accept` comes first in `start`, so a faulty call rejects before any pass begins and no event
  // follows.
  await expect(agent.start({ ...ground.configuration, headers: {} })).rejects.toThrow('access token');
  await expect(agent.start({ ...ground.configuration, dbFileName: 'other.db' })).rejects.toThrow(
    "isn't open",
  );
});

test('a backup takes nothing out of the queue, and one that fails says so', async () => {
  await createTask('new', 1, '');
  const processed = next('AppDataBackupAgent.processed');
  expect(await agent.startAppDataBackup(ground.configuration)).toEqual({ started: true });
  await processed;
  expect(ground.server.transfers.backups).toMatchObject([{ posts: [{ postID: 'new' }], patches: [] }]);
  expect(await agent.getPendingCounts()).toMatchObject({ total: 1 });

  ground.server.faults.add({ kind: 'drop-before', path: 'backup' });
  // The caught error takes the place of the result. Had the backup succeeded, `userInfo` would be
  // undefined and the match below would fail.
  const { userInfo } = (await agent.startAppDataBackup(ground.configuration).catch((error) => error)) as {
    userInfo: unknown;
  };
  expect(String(userInfo)).toMatch(/server/);
});
