import type { DatabaseOperations, TableSchema } from '@/platform/database';
import { sql } from '@/platform/database/sql';
import { isRecord } from '@/platform/isRecord';
import { readBody } from '@/platform/transfer/readBody';
import { rowsInBody } from '@/platform/transfer/rowsInBody';
import { statement } from '@/platform/transfer/statement';
import { readClosedChanges } from '@/platform/uploadAgent/closedChanges';

type Row = Record<string, unknown>;

/** The columns in which the device knows better than the server, or all of them. */
type Kept = Set<string> | 'row';

/** Something that came from the server and was not stored. */
export interface HeldBack {
  tableName: string;
  id: string;
  /** Or `WHOLE_ROW`. */
  column: string;
}

export const WHOLE_ROW = '*';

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
          (SELECT count(*) || '-' || total("autoIncrementingRownumber") FROM "PATCH") AS "patches",
          (SELECT count(*) || '-' || total("number") FROM "PostAgentClosedChange") AS "closed"`,
      ),
    );
    const state = JSON.stringify(now);
    if (state === this.state) return;
    this.kept = new Map();
    const { posts, patches } = await operations.getPostables();
    const closed = await readClosedChanges(operations);
    for (const patch of patches) {
      if (closed.has(patch.autoIncrementingRownumber)) continue;
      const body = readBody(patch.changes);
      const { patch: change, together } = isRecord(body) ? body : {};
      const changes = isRecord(change) ? change.changes : null;
      const key = keyOf(patch.entityType, patch.entityID);
      const columns = this.kept.get(key) ?? new Set();
      if (columns !== 'row')
        for (const column of [changes, isRecord(together) ? together.seen : null].flatMap((part) =>
          Object.keys(part ?? {}),
        ))
          columns.add(column);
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

  holdsBack({ tableName, id, column }: HeldBack): boolean {
    const kept = this.kept.get(keyOf(tableName, id));
    return kept === 'row' || (kept?.has(column) ?? false);
  }

  /** The ids of rows that only the device has, or has whole in a queued record. */
  wholeRowsOf(tableName: string): string[] {
    const start = keyOf(tableName, '');
    return [...this.kept]
      .filter(([key, kept]) => kept === 'row' && key.startsWith(start))
      .map(([key]) => key.slice(start.length));
  }

  /** The rows as they may be stored: without those that only the device knows, and without what it knows better. */
  merge({ tableName, primaryKey }: TableSchema, rows: readonly Row[]): { entities: Row[]; held: HeldBack[] } {
    const held: HeldBack[] = [];
    if (this.kept.size === 0) return { entities: [...rows], held };
    const entities = rows.flatMap((row): Row[] => {
      const id = String(row[primaryKey]);
      const kept = this.kept.get(keyOf(tableName, id));
      if (!kept) return [row];
      const columns = kept === 'row' ? [WHOLE_ROW] : [...kept].filter((column) => column !== primaryKey);
      held.push(...columns.map((column) => ({ tableName, id, column })));
      if (kept === 'row') return [];
      return [Object.fromEntries(Object.entries(row).filter(([column]) => !columns.includes(column)))];
    });
    return { entities, held };
  }
}
