import { keyValueStore } from '@/platform/keyValueStore';
import type { QueuedRecord } from './QueuedRecord';

/** Not in the user's database: the server knows the installation, which outlives a reset of that. */
const KEY = 'lastSentSaveTime';

/** Also what found no room in the store. */
let latest = 0;

const readStored = async (): Promise<number> => Number(await keyValueStore.get(KEY)) || 0;

/** The latest save time that the server may have seen from this installation. */
export async function readSentTime(): Promise<number> {
  latest = Math.max(latest, await readStored());
  return latest;
}

/** The same, in a transaction: what was saved later hasn't left, and doesn't before the transaction has ended. */
export const lastSentTime = (): number => latest;

// A change's id begins with its time.
const latestOf = (records: readonly QueuedRecord[]): number =>
  Math.max(...records.map(({ id, modDate }) => parseInt(modDate ?? id, 10) || 0));

/** In the transaction that reads records to send them: from then on, nobody takes them back. */
export function noteLeaving(records: readonly QueuedRecord[]): void {
  latest = Math.max(latest, latestOf(records));
}

/** Before records leave. The server passes over what is older than they are, so no later save may ever be. */
export async function noteSent(records: readonly QueuedRecord[]): Promise<void> {
  const time = latestOf(records);
  if (time <= (await readStored())) return;
  // On a full phone the work is safe once it is sent, and only then.
  await keyValueStore.set(KEY, String(time)).catch(() => undefined);
}
