import { TrackEvent } from '@/app/constants/events';
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { NativeDatabase } from '@/KorvaneLib/bridges/NativeDatabase';
import { StorageManager } from './StorageManager';
import { trackEvent } from '@/platform/analytics';
import { databaseService } from '@/platform/database';
import { sql } from '@/platform/database/sql';
import { keyValueStore } from '@/platform/keyValueStore';
import { oweLists } from '@/platform/syncAgent';
import { readSentTime } from '@/platform/uploadAgent/sentTime';
import type { Session } from './currentSession';
import { messageOf } from './failures';
import { saveAfter } from './saveTime';

/** The file of one user in one tenant. */
export function userDatabaseName(session: Pick<Session, 'shardID' | 'userID'>): string {
  return `${session.shardID}-${session.userID}.db`;
}

/**
 * The session, with its user's id as the files of this device are named by it. The server may spell it otherwise the next
 * time, and the person would find an empty database, and nowhere the unsent work.
 */
export async function asKnownHere(session: Session): Promise<Session> {
  const ending = `-${session.userID}.db`.toLowerCase();
  const known = (await databaseService.getDBList()).find((name) => name.toLowerCase().endsWith(ending));
  return known ? { ...session, userID: known.slice(1 - ending.length, -'.db'.length) } : session;
}

export class ShardDbClient {
  isConnected = false;

  readonly dbName: string;

  constructor(private readonly owner: Pick<Session, 'shardID' | 'userID'>) {
    this.dbName = userDatabaseName(owner);
  }

  async connect(): Promise<void> {
    if (this.isConnected) return;
    try {
      await NativeDatabase.createDatabase({ dbFileName: this.dbName });
      // On a full phone the next start will do.
      await this.honourOldDebt().catch(() => undefined);
      const version = await NativeDatabase.getEntityByQuery('Asset', sql`PRAGMA user_version`);
      void keyValueStore.set('Pragma_Version', String(version?.user_version ?? -1));
      // A change's id begins with its time.
      const queued = await NativeDatabase.getEntityByQuery(
        'PATCH',
        sql`SELECT max(CAST(patchID AS INTEGER)) AS time FROM PATCH
          UNION ALL SELECT max(CAST(modDate AS INTEGER)) FROM POST ORDER BY time DESC`,
      );
      saveAfter(Math.max(Number(queued?.time ?? 0), await readSentTime()));
      this.isConnected = true;
    } catch (error) {
      trackEvent(TrackEvent.DATABASE_CREATION_ERROR, {
        errorMessage: `Error creating room DB for user: ${messageOf(error, 'ShardDbClient')}`,
        error,
        id: '47a97b7e-45f8-4e28-a335-7feee565e7d6',
      });
      throw error;
    }
  }

  /** Earlier versions of the app noted here that everything has to be downloaded again. */
  private async honourOldDebt(): Promise<void> {
    const { FULL_DOWNLOAD_DUE } = AsyncStorageKeys;
    if ((await StorageManager.getUserItem(FULL_DOWNLOAD_DUE, this.owner)) !== 'true') return;
    await oweLists(databaseService);
    await StorageManager.setUserItem(FULL_DOWNLOAD_DUE, 'false', this.owner);
  }

  async close(): Promise<void> {
    await NativeDatabase.closeDatabase({});
    this.isConnected = false;
  }
}
