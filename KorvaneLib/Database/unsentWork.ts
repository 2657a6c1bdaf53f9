import { databaseService, deleteDatabaseFile, openDatabase } from '@/platform/database';
import type { SqlValue, StoredRow } from '@/platform/database/contract';
import { readUndamaged, type Read } from '@/platform/database/salvage';
import { readBody } from '@/platform/transfer/readBody';
import { rowsInBody } from '@/platform/transfer/rowsInBody';

interface UnsentWork {
  /** By table: the queued records first, then those that they are about. */
  rows: readonly (readonly [tableName: string, rows: readonly StoredRow[]])[];
  /** What was typed in editors that nobody has closed. */
  input: readonly StoredRow[];
}

/** All that can still be read of a damaged file and that the server doesn't have. Nothing where nothing can be read. */
async function readUnsentWork(fileName: string): Promise<UnsentWork> {
  const work = new Map<string, StoredRow[]>();
  const database = await openDatabase(fileName).catch(() => null);
  if (!database) return { rows: [], input: [] };
  const read: Read = (sql, values) => database.execute({ sql, values });
  const { schema } = databaseService;
  const wanted = new Map<string, Set<SqlValue>>();
  const want = (tableName: unknown, id: SqlValue = null) => {
    const ids = wanted.get(String(tableName)) ?? new Set();
    wanted.set(String(tableName), ids.add(id));
  };
  try {
    for (const queue of ['POST', 'PATCH']) {
      const records = await readUndamaged(read, queue, 'autoIncrementingRownumber');
      work.set(queue, records);
      for (const { entityType, entityID, postBody = null } of records) {
        want(entityType, entityID);
        for (const { table, id } of rowsInBody(readBody(postBody), schema)) want(table.tableName, id);
      }
    }
    for (const { tableName, primaryKey } of schema) {
      const rows: StoredRow[] = [];
      for (const id of wanted.get(tableName) ?? []) {
        const sql = `SELECT * FROM "${tableName}" WHERE "${primaryKey}" = ? COLLATE NOCASE`;
        rows.push(...(await read(sql, [id]).catch(() => [])));
      }
      if (rows.length > 0) work.set(tableName, rows);
    }
    return { rows: [...work], input: await read('SELECT * FROM KeptInput').catch(() => []) };
  } finally {
    await database.close().catch(() => undefined);
  }
}

/** In the order of their queues, in which the records get new numbers. */
const storeUnsentWork = ({ rows, input }: UnsentWork): Promise<void> =>
  databaseService.transaction(async (operations) => {
    for (const [tableName, entities] of rows) await operations.saveEntities({ tableName, entities });
    const query = 'INSERT OR REPLACE INTO KeptInput VALUES (?, ?)';
    for (const { id, input: text } of input)
      await operations.updateEntitiesByQuery({ tableName: 'KeptInput', query, values: [id, text] });
  });

/** Holds the work between the two files. The phone may have no room for the new one, and end the app meanwhile. */
const carrierOf = (fileName: string) => `unsent-${fileName}`;

/** Before the damaged file is set aside. Fails on a full phone, and then nothing has changed. */
export async function carryUnsentWork(fileName: string): Promise<void> {
  const carrier = await openDatabase(carrierOf(fileName));
  try {
    await carrier.execute({ sql: 'CREATE TABLE IF NOT EXISTS Work (text TEXT)' });
    // What an earlier attempt has read isn't in the file any more.
    if ((await carrier.execute({ sql: 'SELECT 1 FROM Work' })).length > 0) return;
    const text = JSON.stringify(await readUnsentWork(fileName));
    await carrier.execute({ sql: 'INSERT INTO Work VALUES (?)', values: [text] });
  } finally {
    await carrier.close();
  }
}

/** Once the new file is open. */
export async function takeUnsentWork(fileName: string): Promise<void> {
  const name = carrierOf(fileName);
  if (!(await databaseService.getDBList()).includes(name)) return;
  const carrier = await openDatabase(name);
  try {
    // Without its table the app was ended, or the phone full, before anything was set aside.
    const tables = await carrier.execute({ sql: "SELECT 1 FROM sqlite_master WHERE name = 'Work'" });
    const [work] = tables.length > 0 ? await carrier.execute({ sql: 'SELECT text FROM Work' }) : [];
    if (work) await storeUnsentWork(JSON.parse(String(work.text)) as UnsentWork);
  } finally {
    await carrier.close();
  }
  await deleteDatabaseFile(name);
}
