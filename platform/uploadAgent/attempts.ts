/*
 * Keeps the upload's notes in SQL: how often a record was refused, whether a file's content has
 * arrived, and that a taken record leaves the queue. The notes in "PostAgentAttempt" count only
 * for one version of a record, since readQueue joins them by number and "modDate". UploadPass
 * calls these functions inside its own transactions.
 */
import type { DatabaseOperations } from '@/platform/database';
import { sql } from '@/platform/database/sql';
import { statement } from '@/platform/transfer/statement';
import type { QueuedRecord } from './QueuedRecord';

/** The agent's own notes on creations; changes have columns for theirs. */
const TABLE = 'PostAgentAttempt';

/**
 * A bare "modDate" in the update is still the stored one, so the count survives for the same
 * version and otherwise restarts at 0.
 */
export const noteContentSent = (
  operations: DatabaseOperations,
  { number, modDate }: QueuedRecord,
): Promise<void> =>
  operations.updateEntitiesByQuery(
    statement(
      TABLE,
      sql`INSERT INTO "PostAgentAttempt" VALUES (${number}, ${modDate}, 0, NULL, 1)
        ON CONFLICT DO UPDATE SET "contentSent" = 1, "modDate" = excluded."modDate",
          "retryCount" = CASE "modDate" WHEN excluded."modDate" THEN "retryCount" ELSE 0 END`,
    ),
  );

/**
 * From a stored count of 2, the same "modDate" gives 3, where planUpload can let the record rest.
 * Another gives 1 and clears "contentSent", so the new version's content is sent too.
 */
export const noteRefusal = (
  operations: DatabaseOperations,
  { kind, number, modDate }: QueuedRecord,
): Promise<void> =>
  operations.updateEntitiesByQuery(
    kind === 'change'
      ? statement(
          'PATCH',
          sql`UPDATE "PATCH" SET "retryCount" = ifnull("retryCount", 0) + 1, "lastAttempt" = ${Date.now()}
            WHERE "autoIncrementingRownumber" = ${number}`,
        )
      : statement(
          TABLE,
          sql`INSERT INTO "PostAgentAttempt" VALUES (${number}, ${modDate}, 1, ${Date.now()}, NULL)
            ON CONFLICT DO UPDATE SET "lastAttempt" = excluded."lastAttempt", "modDate" = excluded."modDate",
              "contentSent" = CASE "modDate" WHEN excluded."modDate" THEN "contentSent" END,
              "retryCount" = CASE "modDate" WHEN excluded."modDate" THEN "retryCount" + 1 ELSE 1 END`,
        ),
  );

/** Takes a record out of the queue, unless it has been queued again meanwhile. */
export async function removeTaken(
  operations: DatabaseOperations,
  { kind, number, modDate }: QueuedRecord,
): Promise<void> {
  if (kind === 'change') {
    return operations.deleteEntitiesByQuery(
      statement('PATCH', sql`DELETE FROM "PATCH" WHERE "autoIncrementingRownumber" = ${number}`),
    );
  }
  // IS also matches two nulls, which = would not.
  await operations.deleteEntitiesByQuery(
    statement(
      'POST',
      sql`DELETE FROM "POST" WHERE "autoIncrementingRownumber" = ${number} AND "modDate" IS ${modDate}`,
    ),
  );
  // Goes even if a newer version stays queued, which then starts without refusals.
  await operations.deleteEntitiesByQuery(
    statement(TABLE, sql`DELETE FROM "PostAgentAttempt" WHERE "number" = ${number}`),
  );
}
