import { openDatabaseAsync } from 'expo-sqlite';

import { SETTINGS, type Connection } from './Connection';
import type { StoredRow } from './contract';

/** A connection of the engine that the phone and the browser share. */
export async function openExpoConnection(fileName: string, settings = SETTINGS): Promise<Connection> {
  const database = await openDatabaseAsync(fileName, { useNewConnection: true });
  try {
    await database.execAsync(settings);
  } catch (error) {
    await database.closeAsync();
    throw error;
  }
  return {
    all: (sql, values = []) => database.getAllAsync<StoredRow>(sql, [...values]),
    first: (sql, values = []) => database.getFirstAsync<StoredRow>(sql, [...values]),
    run: async (sql, values = []) => void (await database.runAsync(sql, [...values])),
    script: (sql) => database.execAsync(sql),
    close: () => database.closeAsync(),
  };
}
