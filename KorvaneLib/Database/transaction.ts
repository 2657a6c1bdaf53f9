import { StatementBridge } from '@/KorvaneLib/bridges/NativeDatabase';
import { databaseService } from '@/platform/database';
import { QueryOperations } from './DatabaseBase';
import type { Tables } from './registry';
import type { Table } from './Table';

/** What a table object inside a transaction carries: where it came from, and who has been written. */
export interface Transaction {
  readonly tables: Tables;
  readonly touched: Set<Table>;
}

/**
 * Runs `work` with a registry of its own: table objects derived from the real ones, which read and write inside the
 * transaction and reach each other there. Afterwards each table that was written publishes once; after a rollback
 * too, since screens may have read the rows meanwhile.
 */
export async function runInTransaction<T>(
  realTables: Tables,
  work: (tables: Tables) => Promise<T>,
): Promise<T> {
  const touched = new Set<Table>();
  try {
    return await databaseService.transaction((operations) => {
      const db = new QueryOperations(new StatementBridge(operations));
      const transaction: Transaction = { tables: realTables, touched };
      const tables = {} as Record<string, Table>;
      for (const [key, table] of Object.entries(realTables as unknown as Record<string, Table>)) {
        tables[key] = Object.create(table, {
          db: { value: db },
          tables: { value: tables },
          transaction: { value: transaction },
        }) as Table;
      }
      return work(tables as unknown as Tables);
    });
  } finally {
    for (const table of touched) table.publish();
  }
}
