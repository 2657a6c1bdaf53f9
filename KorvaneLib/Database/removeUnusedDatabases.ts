import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { databaseService, deleteDatabaseFile, openDatabase, type PlainDatabase } from '@/platform/database';
import { clearCachedFiles } from '@/platform/files';
import { keyValueStore } from '@/platform/keyValueStore';
import { holdsInput } from './keptInput';

/** Milliseconds since the last download, after which nobody is expected back: next to all would be fetched anew. */
const LIFETIME = 59 * 24 * 60 * 60 * 1000;

/** Only this database knows that the server has the photos that its owner has taken here. */
const clearSentFiles = (database: PlainDatabase): Promise<void> =>
  clearCachedFiles(async (fileIDs) => {
    const sql = `SELECT fileID FROM File WHERE url LIKE 'http%'
      AND fileID COLLATE NOCASE IN (SELECT value FROM json_each(?))`;
    const sent = await database.execute({ sql, values: [JSON.stringify(fileIDs)] });
    return sent.map(({ fileID }) => String(fileID));
  });

/** Also when that can't be told. */
async function mayHoldUnsent(fileName: string): Promise<boolean> {
  try {
    const database = await openDatabase(fileName);
    try {
      const sql = 'SELECT (SELECT count(*) FROM POST) + (SELECT count(*) FROM PATCH) AS count';
      if ((await database.execute({ sql }))[0]?.count !== 0 || (await holdsInput(database))) return true;
      await clearSentFiles(database);
      return false;
    } finally {
      await database.close();
    }
  } catch {
    return true;
  }
}

/** Deletes the data of people who haven't been here for long, a few hundred megabytes each, but for unsent work. */
export async function removeUnusedDatabases(): Promise<void> {
  for (const fileName of await databaseService.getDBList()) {
    if (fileName === databaseService.dbFileName) continue;
    const key = `${AsyncStorageKeys.LAST_SYNC_TIME}_${fileName.replace(/\.db$/, '')}`;
    const last = Number(await keyValueStore.get(key));
    if (!last || Date.now() - last < LIFETIME || (await mayHoldUnsent(fileName))) continue;
    await deleteDatabaseFile(fileName);
    await keyValueStore.remove(key);
  }
}
