import { databaseService, type DatabaseOperations, type TableSchema } from '@/platform/database';
import { raw, sql } from '@/platform/database/sql';
import { statement } from '@/platform/transfer/statement';
import { oweLists, readWholeLists } from './ledger';
import type { QueuedEdits } from './QueuedEdits';

/**
 * A list that comes from its beginning, as after a long absence, doesn't say what the server has deleted. What was here
 * before stays and is worked with. Only what hasn't come again by the end is gone at the server too.
 */
const TABLE = 'SyncAgentOutdated';

/** Lists that never come by their own name, under those that bring them. */
const TRAVELLING: Readonly<Record<string, readonly string[]>> = {
  customFields: ['fieldValues', 'customFieldValues'],
  formSubmissions: ['formItems', 'formTasks'],
  messages: ['reactions'],
};

/** The list to ask for when rows of this one are wanted. */
export const bringerOf = (list: string): string =>
  Object.keys(TRAVELLING).find((bringer) => TRAVELLING[bringer]?.includes(list)) ?? list;

/** The tables that a list fills. */
const tablesOf = (list: string): TableSchema[] => {
  const lists = [list, ...(TRAVELLING[list] ?? [])];
  return databaseService.schema.filter(({ modelObject }) => modelObject && lists.includes(modelObject));
};

/**
 * The list comes from its beginning, however many runs that takes. Called with its first page in hand: a list that the
 * server doesn't give takes nothing away. `taken`: what the server has got since that page was asked for.
 */
export async function beginAnew(
  operations: DatabaseOperations,
  list: string,
  edits: QueuedEdits,
  taken: Iterable<string> = [],
): Promise<void> {
  await oweLists(operations, [list]);
  await edits.refresh(operations);
  for (const { tableName, primaryKey, columns } of tablesOf(list)) {
    // Rows that were fetched for a while go when their time has passed.
    const isLent = columns.some(({ columnName }) => columnName === 'expirationDate')
      ? sql`"expirationDate" IS NOT NULL`
      : sql`0`;
    await operations.updateEntitiesByQuery(
      statement(
        TABLE,
        sql`INSERT OR IGNORE INTO "SyncAgentOutdated"
          SELECT ${tableName}, ${raw(`"${primaryKey}"`)} FROM ${raw(`"${tableName}"`)} WHERE NOT (${isLent})`,
      ),
    );
    // The server can't send what it hasn't got yet.
    await forgetOutdated(operations, tableName, [...edits.wholeRowsOf(tableName), ...taken]);
  }
}

export async function hasOutdated(
  operations: Pick<DatabaseOperations, 'getEntityByQuery'>,
): Promise<boolean> {
  const row = await operations.getEntityByQuery(
    statement(TABLE, sql`SELECT EXISTS (SELECT 1 FROM "SyncAgentOutdated") AS "some"`),
  );
  return row?.some === 1;
}

/** The tables with rows that are gone at the server: their lists are whole again, and came without them. */
export async function readTablesToClear(operations: DatabaseOperations): Promise<string[]> {
  const rows = await operations.getEntitiesByQuery(
    statement(TABLE, sql`SELECT DISTINCT "tableName" FROM "SyncAgentOutdated"`),
  );
  if (rows.length === 0) return [];
  const whole = await readWholeLists(operations);
  return databaseService.schema
    .filter(({ tableName, modelObject }) => {
      return (
        modelObject && whole.has(bringerOf(modelObject)) && rows.some((row) => row.tableName === tableName)
      );
    })
    .map(({ tableName }) => tableName);
}

/** These are still there. */
export const forgetOutdated = (
  operations: DatabaseOperations,
  tableName: TableSchema['tableName'],
  ids: readonly unknown[],
): Promise<void> =>
  operations.deleteEntitiesByQuery(
    statement(
      TABLE,
      sql`DELETE FROM "SyncAgentOutdated"
        WHERE "tableName" = ${tableName} AND "id" IN (SELECT "value" FROM json_each(${JSON.stringify(ids)}))`,
    ),
  );
