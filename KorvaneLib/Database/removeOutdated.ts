import { StatementBridge } from '@/KorvaneLib/bridges/NativeDatabase';
import { databaseService } from '@/platform/database';
import { raw, sql } from '@/platform/database/sql';
import { readTablesToClear } from '@/platform/syncAgent';
import { readBody } from '@/platform/transfer/readBody';
import { rowsInBody } from '@/platform/transfer/rowsInBody';
import { QueryOperations } from './DatabaseBase';
import { inList } from './fragments';
import { tables } from './registry';
import type { Table } from './Table';

export const isOutdatedKnown = async (): Promise<boolean> =>
  (await databaseService.transaction(readTablesToClear)).length > 0;

/**
 * Deletes the rows that the server no longer has, but for those that are still needed and what it doesn't have yet: the
 * rows that queued records are about, and those that travel inside them. Gives the names of the tables.
 */
export function removeOutdated(): Promise<string[]> {
  return databaseService.transaction(async (operations) => {
    // The next download may have begun since: what it is about to bring stays until it comes.
    const toClear = await readTablesToClear(operations);
    if (toClear.length === 0) return [];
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

    const changed: string[] = [];
    for (const { tableName, primaryKey } of databaseService.schema) {
      if (!toClear.includes(tableName)) continue;
      const outdated = sql`SELECT "id" FROM "SyncAgentOutdated" WHERE "tableName" = ${tableName}
        AND "id" NOT IN (${inList(kept.get(tableName) ?? [])})`;
      if (!(await bridge.getEntityByQuery(tableName, sql`${outdated} LIMIT 1`))) continue;
      changed.push(tableName);
      const key = raw(`"${primaryKey}" COLLATE NOCASE`);
      await bridge.deleteEntitiesByQuery(
        tableName,
        sql`DELETE FROM ${raw(`"${tableName}"`)} WHERE ${key} IN (${outdated})`,
      );
      await bridge.deleteEntitiesByQuery(
        'SyncAgentOutdated',
        sql`DELETE FROM "SyncAgentOutdated" WHERE "tableName" = ${tableName} AND "id" IN (${outdated})`,
      );
    }
    return changed;
  });
}
