import { StatementBridge } from '@/KorvaneLib/bridges/NativeDatabase';
import { databaseService, StrayWriteError } from '@/platform/database';
import { QueryOperations } from './DatabaseBase';
import { reportDatabaseError } from './failures';
import type { Tables } from './registry';
import type { Table } from './Table';

/** What a table object inside a transaction carries: where it came from, and who has been written. */
export interface Transaction {
  readonly tables: Tables;
  readonly touched: Set<Table>;
}

/** Each table is derived when it is first asked for: an edit needs two of more than a hundred. */
function deriveTables(realTables: Tables, db: QueryOperations, transaction: Transaction): Tables {
  const derived = new Map<keyof Tables, Table>();
  const tables: Tables = new Proxy(realTables, {
    get(real, key: keyof Tables) {
      if (!Object.hasOwn(real, key)) return real[key];
      if (!derived.has(key)) {
        const own = { db: { value: db }, tables: { value: tables }, transaction: { value: transaction } };
        derived.set(key, Object.create(real[key], own) as Table);
      }
      return derived.get(key);
    },
  });
  return tables;
}

/** A stray write fails, and with it the transaction that waited for it: one report tells of both. */
const reported = new WeakSet<StrayWriteError>();

/**
 * Runs `work` with a registry of its own: table objects derived from the real ones, which read and write inside the
 * transaction and reach each other there. Afterwards each table that was written publishes once; after a rollback
 * too, since screens may have read the rows meanwhile.
 */
export async function runInTransaction<T>(
  realTables: Tables,
  work: (tables: Tables) => Promise<T>,
  place = 'inTransaction',
): Promise<T> {
  const touched = new Set<Table>();
  try {
    return await databaseService.transaction((operations) => {
      const db = new QueryOperations(new StatementBridge(operations));
      return work(deriveTables(realTables, db, { tables: realTables, touched }));
    }, place);
  } catch (failure) {
    if (failure instanceof StrayWriteError && !reported.has(failure)) {
      reported.add(failure);
      reportDatabaseError(failure.stack ?? failure.message);
    }
    throw failure;
  } finally {
    for (const table of touched) table.publish();
  }
}
