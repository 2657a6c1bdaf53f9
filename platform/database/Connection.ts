import type { SqlValue, StoredRow } from './contract';

export interface SqlStatement {
  sql: string;
  values?: readonly SqlValue[];
}

/** One open database file. Whoever needs an order awaits one statement before giving the next. */
export interface Connection {
  /** All rows. Of columns with the same name the last one wins. */
  all(sql: string, values?: readonly SqlValue[]): Promise<StoredRow[]>;
  first(sql: string, values?: readonly SqlValue[]): Promise<StoredRow | null>;
  run(sql: string, values?: readonly SqlValue[]): Promise<void>;
  /** One or more statements without values. */
  script(sql: string): Promise<void>;
  close(): Promise<void>;
}

/**
 * For every connection. Sorting in memory makes long lists a hundred times faster. A write-ahead log makes a small
 * write several times cheaper, and a big one by a third when the log may grow to 32 MB before it is worked in.
 */
export const SETTINGS = `PRAGMA journal_mode = wal; PRAGMA wal_autocheckpoint = 8000;
  PRAGMA temp_store = memory; PRAGMA cache_size = -65536;`;

/** The engine as one platform offers it. */
export interface Driver {
  /** Opens the file, creating it when it is missing. */
  open(fileName: string): Promise<Connection>;
  /** Where the content of a closed file can be copied from, and its size; null when there is none. */
  find(fileName: string): Promise<{ address: string; size: number } | null>;
  /** Deletes a closed file; a missing one is no failure. */
  remove(fileName: string): Promise<void>;
  list(): Promise<string[]>;
}
