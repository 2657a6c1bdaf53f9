import { StatementBridge } from '@/KorvaneLib/bridges/NativeDatabase';
import { databaseService } from '@/platform/database';
import { raw, sql } from '@/platform/database/sql';
import { forgetPlaces } from '@/platform/syncAgent/marks';
import { readBody } from '@/platform/transfer/readBody';
import { rowsInBody } from '@/platform/transfer/rowsInBody';
import { QueryOperations } from './DatabaseBase';
import { inList } from './fragments';
import { tables } from './registry';
import type { Table } from './Table';

/**
 * Empties the user's database for a fresh download, but for rows that are still needed and what the server doesn't have
 * yet: the queued records, the rows that they are about, and the rows that travel inside them. One transaction, so that nothing is lost when the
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

    // All of them before the first delete, since they are needed for rows of other tables.
    for (const { tableName, type, isNeeded } of Object.values(tables) as Table[]) {
      if (!isNeeded) continue;
      const query = sql`SELECT ${raw(type.primaryKey)} AS id FROM ${raw(tableName)} WHERE ${isNeeded}`;
      for (const { id } of await new QueryOperations(bridge).getData2(tableName, query)) keep(tableName, id);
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
