import { inQueue } from '@/platform/serialQueue';
import type { Connection, Driver, SqlStatement } from './Connection';
import type { StoredRow } from './contract';
import { Writers } from './Writers';

/** A database file without a schema of ours: its owner brings the tables. */
export interface PlainDatabase {
  /** One statement; the rows it gives. */
  execute(statement: SqlStatement): Promise<StoredRow[]>;
  /** All statements or none. A `PRAGMA user_version = …` among them holds only if they do. */
  batch(statements: readonly SqlStatement[]): Promise<void>;
  getVersion(): Promise<number>;
  close(): Promise<void>;
}

/** What all who have opened one file share. */
interface OpenFile {
  connection: Connection;
  writers: Writers;
  users: number;
}

export function createPlainDatabases(driver: Driver) {
  const files = new Map<string, OpenFile>();
  const inTurn = <T>(work: () => Promise<T>) => inQueue('plain databases', work);

  const openFile = async (fileName: string): Promise<OpenFile> => {
    const connection = await driver.open(fileName);
    const file = { connection, writers: new Writers(connection), users: 0 };
    files.set(fileName, file);
    return file;
  };
  const closeFile = async (fileName: string, file: OpenFile) => {
    await file.writers.idle();
    await file.connection.close();
    files.delete(fileName);
  };

  return {
    open: (fileName: string): Promise<PlainDatabase> =>
      inTurn(async () => {
        const file = files.get(fileName) ?? (await openFile(fileName));
        file.users += 1;
        const { connection, writers } = file;
        const execute = ({ sql, values }: SqlStatement) => writers.write(() => connection.all(sql, values));
        return {
          execute,
          batch: (statements) =>
            writers.transaction(async () => {
              for (const { sql, values } of statements) await connection.run(sql, values);
            }),
          getVersion: async () => Number((await execute({ sql: 'PRAGMA user_version' }))[0]?.user_version),
          close: () =>
            inTurn(async () => {
              file.users -= 1;
              if (file.users === 0) await closeFile(fileName, file);
            }),
        };
      }),
    /** Closes the file for all who have it open, and deletes it, after `prepare`. */
    remove: (fileName: string, prepare?: () => Promise<void>): Promise<void> =>
      inTurn(async () => {
        const file = files.get(fileName);
        // On a full phone the end of the last writes may fail, which no longer matters.
        if (file) await closeFile(fileName, file).catch(() => files.delete(fileName));
        await prepare?.();
        await driver.remove(fileName);
      }),
  };
}
