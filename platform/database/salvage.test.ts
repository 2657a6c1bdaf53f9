/*
 * Ruins one page of a real database file, then checks that the other rows can still be read and
 * that a copy is kept before a new file takes the name. The file is closed before its bytes are
 * changed, and set aside while it is still open.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

import { openDatabase, setAsideDatabase } from '@/platform/database';
import { damagedFiles } from './damagedFiles';
import { place } from './databaseDriver';
import { readUndamaged } from './salvage';

/**
 * SQLite's usual page size; the overwritten range has to cover one whole page.
 */
const PAGE = 4096;

test('of a damaged queue all is read but what stood on the damaged page, and the file is kept', async () => {
  const fileName = 'broken.db';
  let database = await openDatabase(fileName);
  await database.execute({
    sql: 'CREATE TABLE Queue (number INTEGER PRIMARY KEY AUTOINCREMENT, body TEXT)',
  });
  // With bodies of 500 digits about eight rows fit a page, so page 61 lies well inside the table.
  await database.execute({
    sql: `INSERT INTO Queue (body) SELECT printf('%0500d', value) FROM json_each(?)`,
    values: [JSON.stringify(Array.from({ length: 1000 }, (_, at) => at + 1))],
  });
  await database.close();

  const path = join(place.folder!, fileName);
  const content = readFileSync(path);
  content.fill(0xff, 60 * PAGE, 61 * PAGE);
  writeFileSync(path, content);

  database = await openDatabase(fileName);
  const read = (sql: string, values?: readonly (string | number | null)[]) =>
    database.execute({ sql, values });
  await expect(read('SELECT * FROM Queue')).rejects.toThrow('malformed');
  const rows = await readUndamaged(read, 'Queue', 'number');
  // One lost page leaves some 992 of 1000 rows.
  expect(rows.length).toBeGreaterThan(980);
  expect(rows.length).toBeLessThan(1000);
  expect(rows.every(({ number, body }) => Number(body) === number)).toBe(true);

  // The unit tests' preset puts the phone's `fetch` over that of Node.
  const { originalfetch } = globalThis as { originalfetch?: typeof fetch };
  if (originalfetch) globalThis.fetch = originalfetch;
  await setAsideDatabase(fileName);
  expect(await damagedFiles()).toMatchObject([
    { fileName: expect.stringMatching(/^damaged-\d+-broken\.db$/) },
  ]);
  database = await openDatabase(fileName);
  // No tables at all: the name now belongs to a new file.
  expect(await database.execute({ sql: 'SELECT * FROM sqlite_master' })).toEqual([]);
  await database.close();
});
