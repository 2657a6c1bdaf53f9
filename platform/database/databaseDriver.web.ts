import { deleteDatabaseAsync } from 'expo-sqlite';

import type { Driver } from './Connection';
import { DatabaseInUseError } from './errors';
import { openExpoConnection } from './expoConnection';

/** How long a reloaded page waits for its predecessor to let go of the files. */
const HANDOVER_MILLISECONDS = 1500;

let ownership: Promise<void> | undefined;

/** The files can be open in one window at a time. Held as long as the page lives. */
function own(): Promise<void> {
  ownership ??= new Promise<void>((resolve, reject) => {
    const signal = AbortSignal.timeout(HANDOVER_MILLISECONDS);
    navigator.locks
      .request('korvane-databases', { signal }, () => {
        resolve();
        return new Promise<never>(() => {});
      })
      .catch(() => {
        ownership = undefined;
        reject(new DatabaseInUseError());
      });
  });
  return ownership;
}

export const driver: Driver = {
  async open(fileName) {
    await own();
    return openExpoConnection(fileName);
  },
  async remove(fileName) {
    await own();
    for (const suffix of ['-journal', '-wal', '']) await deleteDatabaseAsync(fileName + suffix);
  },
  async list() {
    const names: string[] = [];
    const root = await navigator.storage.getDirectory();
    const folder = await root.getDirectoryHandle('expo-sqlite', { create: true });
    const entries = (folder as unknown as { values(): AsyncIterable<FileSystemFileHandle> }).values();
    for await (const entry of entries) {
      // Each file of the engine's pool begins with the name of the database that it holds.
      const head = await (await entry.getFile()).slice(0, 512).text();
      const name = head.slice(0, head.indexOf('\0')).replace(/^\//, '');
      if (name.endsWith('.db')) names.push(decodeURIComponent(name));
    }
    return names;
  },
};
