import type { Driver } from './Connection';
import type { SqlValue, StoredRow } from './contract';
import { Writers } from './Writers';

export interface Statement {
  sql: string;
  values?: readonly SqlValue[];
}

/** A database file without a schema of ours: its owner brings the tables. */
export interface PlainDatabase {
  /** One statement; the rows it gives. */
  execute(statement: Statement): Promise<StoredRow[]>;
  /** All statements or none. A `PRAGMA user_version = …` among them holds only if they do. */
  batch(statements: readonly Statement[]): Promise<void>;
  getVersion(): Promise<number>;
  setVersion(version: number): Promise<void>;
  close(): Promise<void>;
}

export async function openPlainDatabase(driver: Driver, fileName: string): Promise<PlainDatabase> {
  const connection = await driver.open(fileName);
  const writers = new Writers(connection);
  const execute = ({ sql, values }: Statement) => writers.write(() => connection.all(sql, values));
  return {
    execute,
    batch: (statements) =>
      writers.transaction(async () => {
        for (const { sql, values } of statements) await connection.run(sql, values);
      }),
    getVersion: async () => Number((await execute({ sql: 'PRAGMA user_version' }))[0]?.user_version),
    setVersion: async (version) => {
      await execute({ sql: `PRAGMA user_version = ${Math.trunc(version)}` });
    },
    close: async () => {
      await writers.idle();
      await connection.close();
    },
  };
}
