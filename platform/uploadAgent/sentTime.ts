import { keyValueStore } from '@/platform/keyValueStore';
import type { QueuedRecord } from './QueuedRecord';

/** Not in the user's database: the server knows the installation, which outlives a reset of that. */
const KEY = 'lastSentSaveTime';

/** Also what found no room in the store. */
let latest = 0;

/** The latest save time that the server may have seen from this installation. */
export const readSentTime = async (): Promise<number> =>
  Math.max(latest, Number(await keyValueStore.get(KEY)) || 0);

/** Before records leave. The server passes over what is older than they are, so no later save may ever be. */
export async function noteSent(records: readonly QueuedRecord[]): Promise<void> {
  // A change's id begins with its time.
  const time = Math.max(...records.map(({ id, modDate }) => parseInt(modDate ?? id, 10) || 0));
  if (time <= (Number(await keyValueStore.get(KEY)) || 0)) return;
  latest = Math.max(latest, time);
  // On a full phone the work is safe once it is sent, and only then.
  await keyValueStore.set(KEY, String(time)).catch(() => undefined);
}
