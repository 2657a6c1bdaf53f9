import { databaseService, openDatabase } from '@/platform/database';
import type { SqlValue, StoredRow } from '@/platform/database/contract';
import { readUndamaged, type Read } from '@/platform/database/salvage';
import { readBody } from '@/platform/transfer/readBody';
import { rowsInBody } from '@/platform/transfer/rowsInBody';

export interface UnsentWork {
  /** By table: the queued records first, then those that they are about. */
  rows: ReadonlyMap<string, readonly StoredRow[]>;
  /** What was typed in editors that nobody has closed. */
  input: readonly StoredRow[];
}

/** All that can still be read of a damaged file and that the server doesn't have. Nothing where nothing can be read. */
export async function readUnsentWork(fileName: string): Promise<UnsentWork> {
  const work = new Map<string, StoredRow[]>();
  const database = await openDatabase(fileName).catch(() => null);
  if (!database) return { rows: work, input: [] };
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
    return { rows: work, input: await read('SELECT * FROM KeptInput').catch(() => []) };
  } finally {
    await database.close().catch(() => undefined);
  }
}

/** In the order of their queues, in which the records get new numbers. */
export const storeUnsentWork = ({ rows, input }: UnsentWork): Promise<void> =>
  databaseService.transaction(async (operations) => {
    for (const [tableName, entities] of rows) await operations.saveEntities({ tableName, entities });
    const query = 'INSERT OR REPLACE INTO KeptInput VALUES (?, ?)';
    for (const { id, input: text } of input)
      await operations.updateEntitiesByQuery({ tableName: 'KeptInput', query, values: [id, text] });
  });
