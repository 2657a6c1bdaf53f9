import { keyValueStore } from '@/platform/keyValueStore';
import type { QueuedRecord } from './QueuedRecord';

/** Not in the user's database: the server knows the installation, which outlives a reset of that. */
const KEY = 'lastSentSaveTime';

/** The latest save time that the server may have seen from this installation. */
export const readSentTime = async (): Promise<number> => Number(await keyValueStore.get(KEY)) || 0;

/** Before records leave. The server passes over what is older than they are, so no later save may ever be. */
export async function noteSent(records: readonly QueuedRecord[]): Promise<void> {
  // A change's id begins with its time.
  const time = Math.max(...records.map(({ id, modDate }) => parseInt(modDate ?? id, 10) || 0));
  if (time > (await readSentTime())) await keyValueStore.set(KEY, String(time));
}
