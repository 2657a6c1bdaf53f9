/*
 * Opens databases through the shared Expo connection, but finds, deletes and lists them as plain
 * files in expo-sqlite's default folder.
 */
import { Directory, File } from 'expo-file-system';
import { defaultDatabaseDirectory } from 'expo-sqlite';

import type { Driver } from './Connection';
import { openExpoConnection } from './expoConnection';

const folder = () => new Directory(`file://${defaultDatabaseDirectory}`);

export const driver: Driver = {
  open: (fileName) => openExpoConnection(fileName),
  async find(fileName) {
    const file = new File(folder(), fileName);
    return file.exists ? { address: file.uri, size: file.size } : null;
  },
  async remove(fileName) {
    // A log left behind could be applied to a new database of the same name.
    for (const suffix of ['', '-journal', '-wal', '-shm']) {
      const file = new File(folder(), fileName + suffix);
      if (file.exists) file.delete();
    }
  },
  async list() {
    // Without the folder there are no databases yet, so the list is empty.
    return folder().exists
      ? folder()
          .list()
          .map((entry) => entry.name)
          .filter((name) => name.endsWith('.db'))
      : [];
  },
};
