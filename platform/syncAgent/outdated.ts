import { databaseService, type DatabaseOperations, type TableSchema } from '@/platform/database';
import { raw, sql } from '@/platform/database/sql';
import { statement } from '@/platform/transfer/statement';
import { oweLists } from './marks';
import type { QueuedEdits } from './QueuedEdits';

/**
 * After a long absence the server no longer knows what has changed, and sends a list from its beginning. What was here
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

export const createOutdated = (operations: DatabaseOperations): Promise<void> =>
  operations.updateEntitiesByQuery(
    statement(
      TABLE,
      sql`CREATE TABLE IF NOT EXISTS "SyncAgentOutdated" (
        "tableName" TEXT, "id" TEXT COLLATE NOCASE, PRIMARY KEY ("tableName", "id")) WITHOUT ROWID`,
    ),
  );

/** The list comes from its beginning, however many runs that takes. */
export async function beginAnew(
  operations: DatabaseOperations,
  list: string,
  edits: QueuedEdits,
): Promise<void> {
  await oweLists(operations, [list]);
  await edits.refresh(operations);
  const lists = [list, ...(TRAVELLING[list] ?? [])];
  for (const { modelObject, tableName, primaryKey, columns } of databaseService.schema) {
    if (!modelObject || !lists.includes(modelObject)) continue;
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
    await forgetOutdated(operations, tableName, edits.wholeRowsOf(tableName));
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
