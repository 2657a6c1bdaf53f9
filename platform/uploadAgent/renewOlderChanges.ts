import type { DatabaseOperations, TableSchema } from '@/platform/database';
import { sql } from '@/platform/database/sql';
import { readBody } from '@/platform/transfer/readBody';
import { isRecord } from '@/platform/transfer/request';
import { rowsInBody } from '@/platform/transfer/rowsInBody';
import { statement } from '@/platform/transfer/statement';
import type { Outgoing } from './outgoing';

/**
 * A form that is saved again is queued as a new creation, with all that was changed before. Those earlier changes
 * are still in the queue and go out after it: with their old values they would undo on the server what the user did
 * last. So they take over the values of the creation.
 */
export async function renewOlderChanges(
  operations: DatabaseOperations,
  { record, body }: Outgoing,
  schema: readonly TableSchema[],
): Promise<void> {
  const older = await operations.getEntitiesByQuery(
    statement(
      'PATCH',
      // A change's id begins with its time.
      sql`SELECT "autoIncrementingRownumber" AS "number", "changes" FROM "PATCH"
        WHERE "entityID" = ${record.entityID} AND "entityType" = ${record.entityType}
          AND CAST("patchID" AS INTEGER) < ${Number(record.modDate)}`,
    ),
  );
  if (older.length === 0) return;
  const created = rowsInBody(body, schema).find(
    ({ table, id }) =>
      table.tableName === record.entityType && id.toLowerCase() === record.entityID.toLowerCase(),
  )?.row;
  for (const { number, changes } of older) {
    const message = readBody(changes);
    if (!created || !isRecord(message?.patch) || !isRecord(message.patch.changes)) continue;
    for (const column of Object.keys(message.patch.changes)) {
      if (column in created) message.patch.changes[column] = created[column];
    }
    await operations.updateEntitiesByQuery(
      statement(
        'PATCH',
        sql`UPDATE "PATCH" SET "changes" = ${JSON.stringify(message)} WHERE "autoIncrementingRownumber" = ${number}`,
      ),
    );
  }
}
