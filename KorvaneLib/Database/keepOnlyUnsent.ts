import { StatementBridge } from '@/KorvaneLib/bridges/NativeDatabase';
import { databaseService } from '@/platform/database';
import { raw, sql } from '@/platform/database/sql';
import { forgetPlaces } from '@/platform/syncAgent/marks';
import { readBody } from '@/platform/transfer/readBody';
import { rowsInBody } from '@/platform/transfer/rowsInBody';
import { inList } from './fragments';

/**
 * Empties the user's database for a fresh download, but for what the server doesn't have yet: the queued records, the
 * rows that they are about, and the rows that travel inside them. One transaction, so that nothing is lost when the
 * app ends in the middle.
 */
export function keepOnlyUnsent(): Promise<void> {
  return databaseService.transaction(async (operations) => {
    const bridge = new StatementBridge(operations);
    const kept = new Map<unknown, string[]>();
    const keep = (tableName: unknown, id: unknown) =>
      kept.set(tableName, [...(kept.get(tableName) ?? []), String(id)]);

    const { posts, patches } = await operations.getPostables();
    for (const { entityType, entityID } of [...posts, ...patches]) keep(entityType, entityID);
    for (const { postBody } of posts) {
      const rows = rowsInBody(readBody(postBody), databaseService.schema);
      for (const { table, id } of rows) keep(table.tableName, id);
    }

    for (const { tableName, primaryKey } of databaseService.schema) {
      if (tableName === 'POST' || tableName === 'PATCH') continue;
      const ids = kept.get(tableName) ?? [];
      const key = raw(`"${primaryKey}" COLLATE NOCASE`);
      await bridge.deleteEntitiesByQuery(
        tableName,
        sql`DELETE FROM ${raw(`"${tableName}"`)} WHERE ${key} NOT IN (${inList(ids)})`,
      );
    }
    await forgetPlaces(operations);
  });
}
