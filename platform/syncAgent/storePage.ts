import { trackEvent } from '@/platform/analytics';
import { DatabaseClosedError, type DatabaseOperations, type TableSchema } from '@/platform/database';
import { pace } from '@/platform/transfer/pace';
import type { TakenRows } from '@/platform/transfer/takenRows';
import { SyncErrorCode } from './errorCodes';
import { forgetHeldBack, noteHeldBack } from './heldBack';
import { storeMark, storePlace } from './ledger';
import { ListError, type Page, type Wanted } from './Pages';
import { beginAnew, forgetOutdated, hasOutdated } from './outdated';
import type { QueuedEdits } from './QueuedEdits';
import type { SharedTransactions } from './SharedTransactions';

type Row = Record<string, unknown>;

export interface Store {
  transactions: SharedTransactions;
  tables: ReadonlyMap<string, TableSchema>;
  edits: QueuedEdits;
  /** Whether it is being found out which rows are gone at the server. */
  hasOutdated: boolean;
}

interface Portion {
  table: TableSchema;
  rows: Row[];
}

/** A row may be here already, fetched to be looked at for a while: now it belongs to the user's data and stays. */
function withoutExpiry(table: TableSchema, rows: Row[]): Row[] {
  const expires = table.columns.some(({ columnName }) => columnName === 'expirationDate');
  return expires ? rows.map((row) => ({ expirationDate: null, ...row })) : rows;
}

function portionsOf(page: Page, { tables }: Store): Portion[] {
  const portions: Portion[] = [];
  for (const [list, rows] of Object.entries(page.lists)) {
    const table = tables.get(list);
    if (!table) continue;
    const usable = rows.filter((row) => row[table.primaryKey]);
    if (usable.length < rows.length) {
      const errorMessage = `${rows.length - usable.length} rows of ${list} came without ${table.primaryKey}`;
      trackEvent('parse_error', { modelObjects: list, errorMessage });
    }
    for (let at = 0; at < usable.length; at += pace.rows) {
      portions.push({ table, rows: withoutExpiry(table, usable.slice(at, at + pace.rows)) });
    }
  }
  return portions;
}

/** Gives what is left when somebody else wants to write, and null when the upload has overtaken these rows. */
async function storePortions(
  { edits, hasOutdated, transactions }: Store,
  operations: DatabaseOperations,
  list: string,
  portions: readonly Portion[],
  taken: TakenRows,
): Promise<readonly Portion[] | null> {
  if (portions.some(({ table, rows }) => rows.some((row) => taken.has(row[table.primaryKey])))) return null;
  await edits.refresh(operations);
  for (const [at, { table, rows }] of portions.entries()) {
    if (at > 0 && transactions.database.isAwaited()) return portions.slice(at);
    if (hasOutdated) {
      const ids = rows.map((row) => row[table.primaryKey]);
      await forgetOutdated(operations, table.tableName, ids);
    }
    const { entities, held } = edits.merge(table, rows);
    if (held.length > 0) await noteHeldBack(operations, list, held);
    if (entities.length > 0) await operations.mergeEntities({ tableName: table.tableName, entities });
  }
  return [];
}

const isBeginning = (wanted: Wanted): boolean =>
  'since' in wanted && wanted.since === null && wanted.after === null;

/**
 * Stores every known list that the page holds, and moves the list's place along with the last of its rows. False when
 * the upload has overtaken the page: it must be fetched again.
 */
export async function storePage(
  store: Store,
  list: string,
  wanted: Wanted,
  page: Page,
  taken: TakenRows,
): Promise<boolean> {
  const all = portionsOf(page, store);
  let left: readonly Portion[] | null = all;
  try {
    do {
      const portions: readonly Portion[] = left;
      left = await store.transactions.store(async (operations) => {
        // Without a mark the server can't say which of the rows here it has deleted since.
        if (isBeginning(wanted) && portions === all) {
          await beginAnew(operations, list, store.edits, taken.ids);
          store.hasOutdated = await hasOutdated(operations);
        }
        const rest = await storePortions(store, operations, list, portions, taken);
        if (rest?.length !== 0) return rest;
        if ('ids' in wanted) await forgetHeldBack(operations, list, wanted.ids, store.edits);
        else if (page.next === null) await storeMark(operations, list, page.mark, wanted.since === null);
        else await storePlace(operations, list, { since: wanted.since, after: page.next });
        return rest;
      });
    } while (left && left.length > 0);
    return left !== null;
  } catch (error) {
    if (error instanceof DatabaseClosedError) throw error;
    const reason = error instanceof Error ? error.message : String(error);
    throw new ListError(SyncErrorCode.ERROR_SAVE_TO_DB, `The rows could not be stored: ${reason}`);
  }
}
