import { deleteDatabaseAsync } from 'expo-sqlite';

import { inQueue } from '@/platform/serialQueue';
import { addFreeFiles, listBrowserDatabases, readBrowserDatabase, waitForRelease } from './browserFiles';
import { SETTINGS, type Driver } from './Connection';
import { DatabaseInUseError } from './errors';
import { openExpoConnection } from './expoConnection';

/** How long a reloaded page waits for its predecessor to let go of the files. */
const HANDOVER_MILLISECONDS = 1500;
const LAST_WRITE_MILLISECONDS = 10_000;

let ownership: Promise<void> | undefined;

/** Held as long as the page lives. */
const lock = () =>
  new Promise<void>((resolve, reject) => {
    navigator.locks
      .request('korvane-databases', { signal: AbortSignal.timeout(HANDOVER_MILLISECONDS) }, () => {
        resolve();
        return new Promise<never>(() => {});
      })
      .catch(() => reject(new DatabaseInUseError()));
  });

/**
 * The files can be open in one window at a time, and an engine that couldn't open them when it started never
 * will. So it starts only when they are ours and free.
 */
function own(): Promise<void> {
  ownership ??= lock()
    .then(() => waitForRelease(LAST_WRITE_MILLISECONDS))
    .then((free) => {
      if (!free) throw new DatabaseInUseError();
      // A full disk has no room for more, and what is stored must open all the same.
      return addFreeFiles().catch(() => undefined);
    })
    .catch((error) => {
      ownership = undefined;
      throw error;
    });
  return ownership;
}

export const driver: Driver = {
  async open(fileName) {
    await own();
    // Asked for two databases at once, the engine would start twice, and the second start finds its files taken.
    return inQueue('opening databases', () =>
      // The browser's engine has no memory to share between connections, so the log works for a single one only.
      openExpoConnection(fileName, `PRAGMA locking_mode = exclusive; ${SETTINGS}`),
    );
  },
  async find(fileName) {
    const content = await readBrowserDatabase(fileName);
    return content && { address: URL.createObjectURL(content), size: content.size };
  },
  async remove(fileName) {
    await own();
    for (const suffix of ['-journal', '-wal', '']) await deleteDatabaseAsync(fileName + suffix);
  },
  async list() {
    return (await listBrowserDatabases()).filter((name) => name.endsWith('.db'));
  },
};
