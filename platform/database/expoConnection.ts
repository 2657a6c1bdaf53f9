/*
 * Wraps an expo-sqlite database as a `Connection`. Queries go through kept prepared statements,
 * while scripts go straight to the database.
 */
import { openDatabaseAsync, type SQLiteStatement } from 'expo-sqlite';

import { SETTINGS, type Connection } from './Connection';
import type { StoredRow } from './contract';
import { KeptStatements } from './KeptStatements';

/** A connection of the engine that the phone and the browser share. */
export async function openExpoConnection(fileName: string, settings = SETTINGS): Promise<Connection> {
  // Not shared with other openers of the file, so closing it ends nobody else's connection.
  const database = await openDatabaseAsync(fileName, { useNewConnection: true });
  try {
    await database.execAsync(settings);
  } catch (error) {
    // The caller never receives this connection, so it must be closed here.
    await database.closeAsync();
    throw error;
  }
  const statements = new KeptStatements<SQLiteStatement>({
    prepare: (sql) => database.prepareAsync(sql),
    finalize: (statement) => statement.finalizeAsync(),
  });
  const all: Connection['all'] = (sql, values = []) =>
    statements.use(sql, values, async (statement, bound) =>
      (await statement.executeAsync<StoredRow>(bound)).getAllAsync(),
    );
  return {
    all,
    first: (sql, values = []) =>
      statements.use(sql, values, async (statement, bound) => {
        const cursor = await statement.executeAsync<StoredRow>(bound);
        const row = await cursor.getFirstAsync();
        // The cursor may stand before further rows; without the reset the kept statement would
        // stay in the middle of its read.
        await cursor.resetAsync();
        return row;
      }),
    run: async (sql, values) => void (await all(sql, values)),
    script: (sql) => database.execAsync(sql),
    // Statements are finalized first, while their database is still open.
    close: () => statements.clear().then(() => database.closeAsync()),
  };
}
