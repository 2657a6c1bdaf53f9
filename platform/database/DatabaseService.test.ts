/*
 * Runs the database service on the platform's driver and compares what is stored with what was
 * given. Before each test `user.db` is closed, deleted and opened anew with the Asset table and
 * the queues, so no test sees the rows of another. The short helpers write and read Asset through
 * the shared service. Tests that count commits or need a full disk wrap the driver's connection
 * and build a service of their own on it.
 */
import { queues, table } from '@/testing/sampleTables';
import { databaseService, deleteDatabaseFile, openDatabase } from '.';
import type { TableSchema } from './contract';
import { driver } from './databaseDriver';
import { createDatabaseService } from './DatabaseService';
import { guarded } from './guardedDriver';
import { QUEUE_NUMBER } from './schema';

const asset = table(
  'Asset',
  {
    assetID: 'id',
    name: ['text', "it's new"],
    order: 'whole',
    price: 'real',
    deleted: ['flag', 0],
    tags: 'list',
    modDate: 'time',
  },
  [['order']],
);
const dbFileName = 'user.db';

/**
 * The schema has to be set first, because the opening brings the file up to the schema it finds at
 * that time. The result tells whether the file lacks data now.
 */
const open = (...schema: TableSchema[]) => {
  databaseService.setSchema(schema);
  return databaseService.createDatabaseIfNotExists({ dbFileName });
};
const save = (...entities: object[]) => databaseService.saveEntities({ tableName: 'Asset', entities });
const merge = (...entities: object[]) => databaseService.mergeEntities({ tableName: 'Asset', entities });
const read = (query: string, ...values: unknown[]) =>
  databaseService.getEntitiesByQuery({ tableName: 'Asset', query, values });
const names = async () => (await read('SELECT name FROM Asset ORDER BY assetID')).map(({ name }) => name);

// The closing comes first: a file that is still open refuses to be deleted.
beforeEach(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName });
  await open(asset, ...queues);
});

describe('rows', () => {
  test.each([
    { name: 'O\'Brien "🚜"', order: '12', price: 150, deleted: true, tags: ['a'], modDate: 1709650000000 },
    { name: 5, order: 3, price: '0.5', modDate: new Date(0) },
    { name: true, order: 'many', price: NaN, tags: { a: 1 } },
    {},
  ])('end the same whether they are replaced or saved whole: %j', async (values) => {
    // Both rows start with an order and a list, so a column that the new values leave out would
    // show a difference if one way emptied it and the other kept it.
    await merge(
      { assetID: 'a', order: 3, tags: '[]', deleted: null },
      { assetID: 'b', order: 3, tags: '[]' },
    );
    const [stored] = await read(`SELECT * FROM Asset WHERE assetID = 'a'`);
    // The stored key is `a` and the new one `A`: the replaced row has to take over the new
    // letters.
    const entity = { assetID: 'A', ...values };
    const replaced = await databaseService.replaceEntity({ tableName: 'Asset', stored: stored!, entity });
    await save({ assetID: 'b', ...values });
    const [a, b] = await read('SELECT * FROM Asset ORDER BY assetID');
    expect(a).toEqual({ ...b, assetID: 'A' });
    expect(replaced).toEqual(a);
  });

  test('are kept in their stored form', async () => {
    const name = 'O\'Brien "50%"\n\\ École 🚜; DROP TABLE Asset';
    const tags = ['a "b"', { c: [1.5, null] }];
    await save(
      {
        assetID: 'a',
        name,
        order: 7,
        price: 0.1 + 0.2,
        deleted: 'true',
        tags,
        modDate: 1709650000000,
        more: 1,
      },
      { assetID: 'b', order: '12', price: 150, deleted: null, tags: '["text"]', modDate: new Date(0) },
    );
    // A flag is stored as 1 or 0, here from 'true' and from null. A list becomes JSON unless it is
    // text already. A time given as a number is kept as its digits, and a Date as ISO text. `more`
    // has no column and is dropped. The name that b leaves out ends as null and not as the
    // default, since a save replaces the whole row.
    expect(await read('SELECT * FROM Asset ORDER BY assetID')).toEqual([
      {
        ...{ assetID: 'a', name, order: 7, price: 0.1 + 0.2, deleted: 1 },
        ...{ tags: JSON.stringify(tags), modDate: '1709650000000' },
      },
      {
        ...{ assetID: 'b', name: null, order: 12, price: 150, deleted: 0 },
        ...{ tags: '["text"]', modDate: '1970-01-01T00:00:00.000Z' },
      },
    ]);
  });

  test('are replaced whole by a save, and only where told by a merge, whatever the letter case of the key', async () => {
    await save({ assetID: 'aB', name: 'old', order: 1, tags: [1] });
    await save({ assetID: 'Ab', name: 'new', order: 2 });
    await merge(
      { assetID: 'AB', order: 3, tags: undefined },
      { assetID: 'c' },
      { assetID: 'ab', name: 'last' },
    );
    // One key three times in a single call: the entities are merged in turn. The row ends with
    // order 3 and the letter D from the last one, and keeps price 2 from the second.
    await merge({ assetID: 'd', order: 1 }, { assetID: 'd', order: 2, price: 2 }, { assetID: 'D', order: 3 });
    // The first row lost its list to the second save, then took order 3 from one merge and its
    // name from the next, with the letters of the last key. The rows c and D were new to the
    // merge, so the columns they leave out have their defaults, unlike those left out in a save.
    expect(
      await read('SELECT assetID, name, "order", price, deleted, tags FROM Asset ORDER BY assetID'),
    ).toEqual([
      { assetID: 'ab', name: 'last', order: 3, price: null, deleted: null, tags: null },
      { assetID: 'c', name: "it's new", order: null, price: null, deleted: 0, tags: null },
      { assetID: 'D', name: "it's new", order: 3, price: 2, deleted: 0, tags: null },
    ]);
  });

  test('are taken as they are at the time of the call', async () => {
    const row = { assetID: 'a', name: 'before' };
    const saving = save(row);
    // Changed after the call but before its end: the service has to have taken the values by the
    // time the call returns.
    row.name = 'after';
    await saving;
    expect(await names()).toEqual(['before']);
  });

  test('are found by values of their own type, and the last of two columns with one name wins', async () => {
    await save({ assetID: 'a', order: 1100 });
    // 1100 - 200 is 900, which is more than 50, so nothing is found. Were 50 bound as text, SQLite
    // would put every number before it and the row would be found.
    expect(await read('SELECT assetID FROM Asset WHERE "order" - 200 <= ?', 50)).toEqual([]);
    // The first `a` is 'real' and the second 'integer', so the answer shows which of them won. `b`
    // shows that a boolean is bound as a whole number.
    expect(
      await read('SELECT typeof(?) AS a, typeof(?) AS a, typeof(?) AS b', 1.5, 1709650000000, true),
    ).toEqual([{ a: 'integer', b: 'integer' }]);
    await expect(read('SELECT ?', { a: 1 })).rejects.toThrow(
      'getEntitiesByQuery Asset: a value of type object',
    );
    expect(
      await databaseService.getEntityByQuery({ tableName: 'Asset', query: 'SELECT 1 WHERE 0' }),
    ).toBeNull();
  });
});

test('a change record keeps its place when it is replaced, and no place is given twice', async () => {
  const post = (...ids: string[]) =>
    databaseService.saveEntities({
      tableName: 'POST',
      entities: ids.map((postID) => ({ postID, entityID: postID, autoIncrementingRownumber: 99 })),
    });
  // All these entities bring the same 99, so the order that is checked below has to come from
  // numbers that the database gives out itself.
  await post('z', 'y', 'x');
  await databaseService.deleteEntitiesByQuery({
    tableName: 'POST',
    query: 'DELETE FROM POST WHERE postID = ?',
    values: ['x'],
  });
  // `Z` replaces `z` and keeps its first place, while `w` is new and goes to the end.
  await post('Z', 'w');
  const { posts, patches } = await databaseService.getPostables();
  expect(posts.map(({ postID }) => postID)).toEqual(['Z', 'y', 'w']);
  // x had number 3 and was the newest row when it was deleted. A number counted up from the rows
  // that are left would be 3 again.
  expect(posts[2]?.autoIncrementingRownumber).toBeGreaterThan(3);
  expect(patches).toEqual([]);
});

describe('a transaction', () => {
  test('keeps other writers out, and readers not', async () => {
    const order: string[] = [];
    const transaction = databaseService.transaction(async (operations) => {
      const [row] = await operations.getEntitiesByQuery({
        tableName: 'Asset',
        query: 'SELECT count(*) n FROM Asset',
      });
      // This read goes through the service and not through `operations`. If it had to wait for the
      // transaction, which is waiting for it here, neither would ever end.
      await read('SELECT 1');
      order.push('read meanwhile');
      await operations.saveEntities({ tableName: 'Asset', entities: [{ assetID: 'a', name: `${row?.n}` }] });
      order.push('transaction');
    });
    // Given while the transaction is at work, so it has to wait. Both write the row a, and 'lone'
    // is the name that stays because it is written last; the transaction writes '0', the count it
    // has read.
    const lone = save({ assetID: 'a', name: 'lone' }).then(() => order.push('lone'));
    await Promise.all([transaction, lone]);
    expect(order).toEqual(['read meanwhile', 'transaction', 'lone']);
    expect(await names()).toEqual(['lone']);
  });

  test('takes in what was begun and not awaited, and refuses what comes later', async () => {
    let late: () => Promise<void> = () => Promise.resolve();
    await databaseService.transaction(async (operations) => {
      const write = (assetID: string) =>
        operations.saveEntities({ tableName: 'Asset', entities: [{ assetID, name: assetID }] });
      // The work returns at once, and b isn't even begun before a is stored. The transaction
      // therefore has to wait for calls that follow from earlier ones, not just for those it knows
      // when the work returns.
      void write('a').then(() => write('b'));
      late = () => write('c');
    });
    await expect(late()).rejects.toThrow('the transaction has ended');
    expect(await names()).toEqual(['a', 'b']);
  });

  // Each case gets a write that succeeds and one that fails, and puts them together in its own
  // way. In the last two the work catches the failure itself and goes on, and the transaction is
  // rejected all the same: one failed write is enough to undo it.
  test.each<[string, (write: () => Promise<void>, fail: () => Promise<void>) => Promise<void>, string]>([
    ['its work fails', (write) => write().then(() => Promise.reject(new Error('no'))), 'no'],
    [
      'a write fails',
      (write, fail) => write().then(fail),
      'updateEntitiesByQuery Asset: no such table: nowhere',
    ],
    [
      'a write fails unseen',
      (write, fail) => write().then(() => void fail().catch(() => {})),
      'no such table',
    ],
    ['a failure is followed by more', (write, fail) => fail().catch(write), 'no such table'],
  ])('leaves nothing behind when %s', async (_, work, message) => {
    const transaction = databaseService.transaction((operations) =>
      work(
        () => operations.saveEntities({ tableName: 'Asset', entities: [{ assetID: 'a' }] }),
        () => operations.updateEntitiesByQuery({ tableName: 'Asset', query: 'UPDATE nowhere SET a = 1' }),
      ),
    );
    await expect(transaction).rejects.toThrow(message);
    expect(await names()).toEqual([]);
    // Shows that the failed transaction has let go of its turn and of the connection, so that
    // later writers get through.
    await save({ assetID: 'b', name: 'b' });
    expect(await names()).toEqual(['b']);
  });
});

describe('lone writes that wait together', () => {
  test('share one commit', async () => {
    const scripts: string[] = [];
    const service = createDatabaseService({
      ...driver,
      async open(fileName) {
        const connection = await driver.open(fileName);
        // Noted down once the script has ended, whether it worked or not.
        const script = (text: string) => connection.script(text).finally(() => scripts.push(text));
        return { ...connection, script };
      },
    });
    service.setSchema([asset]);
    await service.createDatabaseIfNotExists({ dbFileName: 'counted.db' });
    // The opening runs scripts of its own, which are not to be counted.
    scripts.length = 0;
    const rows = Array.from({ length: 20 }, (_, index) => ({ assetID: `${index}` }));
    // All twenty are given before the first is awaited, so they wait together and can share a
    // commit.
    await Promise.all(rows.map((row) => service.saveEntities({ tableName: 'Asset', entities: [row] })));
    expect(scripts.filter((text) => text === 'COMMIT')).toHaveLength(1);
    // The file has a name of its own, which `beforeEach` doesn't clear away.
    await service.closeDatabaseConnection({});
    await service.deleteDatabase({ dbFileName: 'counted.db' });
  });

  test('fail each by itself', async () => {
    const results = await Promise.allSettled([
      save({ assetID: 'a', name: 'a' }),
      save({ assetID: 'b', name: 'b' }, { assetID: null }),
      databaseService.saveEntities({ tableName: 'Nowhere', entities: [{}] }),
      save({ assetID: 'c', name: 'c' }),
    ]);
    expect(
      results.map((result) => (result.status === 'rejected' ? result.reason.message : 'stored')),
    ).toEqual([
      'stored',
      'saveEntities Asset: NOT NULL constraint failed: Asset.assetID',
      'saveEntities Nowhere: there is no such table',
      'stored',
    ]);
    // b is missing although its own row was fine: the entities of one call are stored together or
    // not at all. The calls before and after it keep their rows, even though they waited together
    // with it.
    expect(await names()).toEqual(['a', 'c']);
  });

  test('are stored even when the engine gives up all of them for one, as on a full disk', async () => {
    // OR ROLLBACK makes SQLite undo the whole open transaction and not just the failing statement.
    // What was written for a in the same transaction is lost with it, and still both saves have to
    // end as stored.
    const results = await Promise.allSettled([
      save({ assetID: 'a', name: 'a' }),
      databaseService.updateEntitiesByQuery({
        tableName: 'Asset',
        query: 'INSERT OR ROLLBACK INTO Asset (assetID) VALUES (NULL)',
      }),
      save({ assetID: 'b', name: 'b' }),
    ]);
    expect(results.map(({ status }) => status)).toEqual(['fulfilled', 'rejected', 'fulfilled']);
    expect(await names()).toEqual(['a', 'b']);
  });
});

test('a file is brought up to date, and tells whether it lacks data now', async () => {
  await save({ assetID: 'a', name: 'a' });
  const { indexes, ...rest } = asset;
  // The helper builds a whole table, so its id column is cut off again and just `group`, with the
  // default 5, is added to the columns.
  const wider = {
    ...rest,
    modelObject: 'assets',
    indexes: [...indexes, ['name']],
    columns: [...asset.columns, ...table('', { id: 'id', group: ['whole', 5] }).columns.slice(1)],
  };
  // Each step opens the file as the step before left it. True is expected where a table with a
  // `modelObject` is new or gains a column. An index, a table without a `modelObject` and a schema
  // that asks for less than the file has all give false.
  const steps: [string, TableSchema[], boolean][] = [
    ['nothing new', [asset, ...queues], false],
    ['an index', [{ ...asset, indexes: wider.indexes }, ...queues], false],
    ['a column', [wider, ...queues], true],
    ['a table of our own', [wider, ...queues, table('Notes', { noteID: 'id' })], false],
    ['a table', [wider, ...queues, { ...table('Tasks', { taskID: 'id' }), modelObject: 'tasks' }], true],
    ['an older app', [asset], false],
  ];
  for (const [what, schema, expected] of steps) {
    await databaseService.closeDatabaseConnection({});
    // The name of the step is compared along with the result, so that a failure tells which step
    // it was.
    expect([what, await open(...schema)]).toEqual([what, expected]);
  }
  // The last schema knows nothing of `group`, yet the column is still there, and the row that is
  // older than the column has its default.
  expect(await read('SELECT name, "group" FROM Asset')).toEqual([{ name: 'a', group: 5 }]);
});

test('ids are the same in any letters, also in a file of an older app, whose rows and queue stay; a full phone opens it as it is until there is room', async () => {
  await databaseService.closeDatabaseConnection({});
  await deleteDatabaseFile(dbFileName);
  const old = await openDatabase(dbFileName);
  // In this file the key ignores letter case in its index, but the column itself doesn't, so a
  // plain comparison with 'A' would miss 'a'. The queue has given out the numbers 1 and 2, and the
  // row with 2 is gone.
  await old.batch([
    { sql: 'CREATE TABLE "Asset" ("assetID" TEXT NOT NULL, "name" TEXT, "order" INTEGER)' },
    { sql: 'CREATE UNIQUE INDEX "Asset_key" ON "Asset" ("assetID" COLLATE NOCASE)' },
    { sql: `INSERT INTO Asset VALUES ('b', 'pump', 5), ('a', 'crane', 3)` },
    {
      sql: `CREATE TABLE "POST" ("${QUEUE_NUMBER}" INTEGER PRIMARY KEY AUTOINCREMENT, "postID" TEXT, "entityID" TEXT)`,
    },
    { sql: `INSERT INTO POST (postID, entityID) VALUES ('1', 'A'), ('2', 'b')` },
    { sql: `DELETE FROM POST WHERE postID = '2'` },
  ]);
  await old.close();
  // Refuses each script that copies rows into a table whose name begins with "new ", as a full
  // disk would, and lets the others through. The opening has to succeed even so.
  const full = createDatabaseService({
    ...driver,
    async open(fileName) {
      const connection = await driver.open(fileName);
      const script = (text: string) =>
        text.includes('INSERT INTO "new ')
          ? Promise.reject(new Error('disk is full'))
          : connection.script(text);
      return { ...connection, script };
    },
  });
  full.setSchema([asset, ...queues]);
  await full.createDatabaseIfNotExists({ dbFileName });
  // The key is given as `A` and the row has `a`: ids match in any letters in the file that could
  // not be rebuilt, too.
  await full.mergeEntities({ tableName: 'Asset', entities: [{ assetID: 'A', name: 'big crane' }] });
  await full.closeDatabaseConnection({});

  await open(asset, ...queues);
  expect(await names()).toEqual(['big crane', 'pump']);
  // 'B' finds the row b, so the column now compares without regard to case. The price, which the
  // old file had no column for, is null.
  expect(await read(`SELECT name, "order", price FROM Asset WHERE assetID IN ('B', 'x')`)).toEqual([
    { name: 'pump', order: 5, price: null },
  ]);
  await databaseService.saveEntities({ tableName: 'POST', entities: [{ postID: '3', entityID: 'c' }] });
  // The new row gets 3 and not 2: the count of the numbers given out has outlived the update,
  // although the row with 2 was deleted before it.
  expect(await read(`SELECT postID, ${QUEUE_NUMBER} AS number FROM POST`)).toEqual([
    { postID: '1', number: 1 },
    { postID: '3', number: 3 },
  ]);
});

describe('one user database is open at a time', () => {
  const other = 'other.db';
  afterEach(async () => {
    await databaseService.closeDatabaseConnection({});
    await deleteDatabaseFile(other);
  });

  test('the next one opens when the writers of the last have finished', async () => {
    const writing = databaseService.transaction(async (operations) => {
      for (const assetID of ['a', 'b', 'c']) {
        await operations.saveEntities({ tableName: 'Asset', entities: [{ assetID, name: assetID }] });
      }
    });
    const waiting = save({ assetID: 'd', name: 'd' });
    // Neither write has been awaited, so both are still under way or waiting when the other file
    // is asked for. They have to end in the file they were meant for.
    await databaseService.createDatabaseIfNotExists({ dbFileName: other });
    await Promise.all([writing, waiting]);
    expect([databaseService.dbFileName, await names()]).toEqual([other, []]);
    await expect(databaseService.deleteDatabase({ dbFileName: other })).rejects.toThrow('the file is open');
    // Back in the first file all four rows are there, the one that was still waiting included.
    await open(asset);
    expect(await names()).toEqual(['a', 'b', 'c', 'd']);
  });

  test('none is after a failed opening, and the broken file stays as it is', async () => {
    const broken = await openDatabase(other);
    await broken.execute({ sql: 'CREATE TABLE Asset (assetID)' });
    // With this setting SQLite lets its own table of definitions be written to. The next opening
    // then fails, because it can't make sense of the definition of Asset.
    await broken.execute({ sql: 'PRAGMA writable_schema = on' });
    await broken.execute({ sql: "UPDATE sqlite_master SET sql = 'nonsense'" });
    await broken.close();

    const opening = databaseService.createDatabaseIfNotExists({ dbFileName: other });
    await expect(opening).rejects.toThrow(/other\.db: .*malformed/);
    // `user.db` was open before this call. It was closed to make way for the other file, so after
    // the failure no database is open.
    expect(databaseService.dbFileName).toBeNull();
    await expect(save({ assetID: 'a' })).rejects.toThrow('no user database is open');
    await expect(databaseService.transaction(async () => {})).rejects.toThrow('no user database is open');
    // The failed opening has not deleted the file.
    expect(await databaseService.getDBList()).toContain(other);
    await expect(databaseService.createDatabaseIfNotExists({ dbFileName: '../a.db' })).rejects.toThrow(
      'no name',
    );
  });
});

test('any other file: a batch holds whole or not at all, and its openers share it', async () => {
  const first = await openDatabase('master.db');
  const second = await openDatabase('master.db');
  await first.batch([{ sql: 'CREATE TABLE t (a)' }, { sql: 'PRAGMA user_version = 2' }]);
  // The first statement is fine by itself, but the second can't be read, so the version has to go
  // back to 2, as checked below.
  await expect(second.batch([{ sql: 'PRAGMA user_version = 3' }, { sql: 'nonsense' }])).rejects.toThrow(
    'syntax',
  );
  // The other opener goes on working after this: closing ends the use by one of them, not the
  // connection they share.
  await first.close();
  await second.execute({ sql: 'INSERT INTO t VALUES (?)', values: ['a'] });
  expect([await second.getVersion(), await second.execute({ sql: 'SELECT * FROM t' })]).toEqual([
    2,
    [{ a: 'a' }],
  ]);
  await deleteDatabaseFile('master.db');
  expect(await databaseService.getDBList()).not.toContain('master.db');
});

test('an update that finds no room works once there is some, though the file could not be closed either', async () => {
  let isFull = true;
  // Null when there is room, so that `??` below goes on to the real call.
  const fail = () => (isFull ? Promise.reject(new Error('database or disk is full')) : null);
  const service = createDatabaseService(
    guarded({
      ...driver,
      async open(fileName) {
        const connection = await driver.open(fileName);
        return {
          ...connection,
          script: async (text) => (await fail()) ?? connection.script(text),
          // The closing fails as well, so the connection of a failed update stays open and the
          // next attempt has to cope with it.
          close: async () => (await fail()) ?? connection.close(),
        };
      },
    }),
  );
  service.setSchema([asset, ...queues]);
  const update = () => service.createDatabaseIfNotExists({ dbFileName: 'full.db' });
  await expect(update()).rejects.toThrow('disk is full');
  // Asked a second time, the opening has to try again and fail for the same reason, not because of
  // what the first attempt left behind.
  await expect(update()).rejects.toThrow('disk is full');
  isFull = false;
  await update();
  await service.closeDatabaseConnection({});
  await service.deleteDatabase({ dbFileName: 'full.db' });
});
