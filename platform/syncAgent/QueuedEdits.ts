import type { DatabaseOperations, TableSchema } from '@/platform/database';
import { sql } from '@/platform/database/sql';
import { readBody } from '@/platform/transfer/readBody';
import { isRecord } from '@/platform/transfer/request';
import { rowsInBody } from '@/platform/transfer/rowsInBody';
import { statement } from '@/platform/transfer/statement';

type Row = Record<string, unknown>;

/** The columns in which the device knows better than the server, or all of them. */
type Kept = Set<string> | 'row';

const keyOf = (tableName: unknown, id: unknown) => `${String(tableName)}|${String(id)}`.toLowerCase();

/**
 * What the change queue says about downloaded rows: what the user has changed and the server doesn't know yet must
 * not be overwritten.
 */
export class QueuedEdits {
  private state: unknown;
  private kept = new Map<string, Kept>();

  constructor(private readonly schema: readonly TableSchema[]) {}

  /** Reads the queue anew when it has changed. Inside the transaction that stores the rows. */
  async refresh(operations: DatabaseOperations): Promise<void> {
    // A creation that is queued again keeps its number and gets a new time.
    const now = await operations.getEntityByQuery(
      statement(
        'POST',
        sql`SELECT
          (SELECT count(*) || '-' || total("autoIncrementingRownumber") || '-' || sum(CAST("modDate" AS INTEGER)) FROM "POST") AS "posts",
          (SELECT count(*) || '-' || total("autoIncrementingRownumber") FROM "PATCH") AS "patches"`,
      ),
    );
    const state = JSON.stringify(now);
    if (state === this.state) return;
    this.kept = new Map();
    const { posts, patches } = await operations.getPostables();
    for (const patch of patches) {
      const body = readBody(patch.changes);
      const changes = isRecord(body) && isRecord(body.patch) ? body.patch.changes : null;
      const key = keyOf(patch.entityType, patch.entityID);
      const columns = this.kept.get(key) ?? new Set();
      if (columns !== 'row') for (const column of Object.keys(changes ?? {})) columns.add(column);
      this.kept.set(key, columns);
    }
    for (const post of posts) {
      this.kept.set(keyOf(post.entityType, post.entityID), 'row');
      for (const { table, id } of rowsInBody(readBody(post.postBody), this.schema)) {
        this.kept.set(keyOf(table.tableName, id), 'row');
      }
    }
    this.state = state;
  }

  /** The rows as they may be stored: without those that only the device knows, and without what it knows better. */
  merge(table: TableSchema, rows: readonly Row[]): Row[] {
    if (this.kept.size === 0) return [...rows];
    return rows.flatMap((row): Row[] => {
      const kept = this.kept.get(keyOf(table.tableName, row[table.primaryKey]));
      if (!kept) return [row];
      if (kept === 'row') return [];
      const takes = (column: string) => column === table.primaryKey || !kept.has(column);
      return [Object.fromEntries(Object.entries(row).filter(([column]) => takes(column)))];
    });
  }
}
