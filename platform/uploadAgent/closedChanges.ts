import type { DatabaseOperations } from '@/platform/database';
import { sql } from '@/platform/database/sql';
import { askForRow } from '@/platform/syncAgent/heldBack';
import { statement } from '@/platform/transfer/statement';
import type { QueuedRecord } from './QueuedRecord';

/**
 * Changes that were saved before the server said that their row is closed. They wait for the person's word, and keep
 * the server's values out no longer.
 */
const TABLE = 'PostAgentClosedChange';

/** The next download brings the row as the server has it. */
export async function noteClosed(
  operations: DatabaseOperations,
  { entityType, entityID }: QueuedRecord,
): Promise<void> {
  await operations.deleteEntitiesByQuery(
    statement(
      TABLE,
      sql`DELETE FROM "PostAgentClosedChange"
        WHERE "number" NOT IN (SELECT "autoIncrementingRownumber" FROM "PATCH")`,
    ),
  );
  await operations.updateEntitiesByQuery(
    statement(
      TABLE,
      sql`INSERT OR IGNORE INTO "PostAgentClosedChange" SELECT "autoIncrementingRownumber" FROM "PATCH"
        WHERE "entityID" = ${entityID} COLLATE NOCASE AND "entityType" = ${entityType}`,
    ),
  );
  await askForRow(operations, entityType, entityID);
}

export async function readClosedChanges(operations: DatabaseOperations): Promise<Set<unknown>> {
  const rows = await operations.getEntitiesByQuery(
    statement(TABLE, sql`SELECT "number" FROM "PostAgentClosedChange"`),
  );
  return new Set(rows.map((row) => row.number));
}
