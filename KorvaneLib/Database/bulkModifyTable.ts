import type { StoredRow } from '@/platform/database/contract';
import { sql, raw } from '@/platform/database/sql';
import type { AnyRow } from './conversions';
import type { QueriedTable, QueryOperations } from './DatabaseBase';
import { messageOf, reportDatabaseError } from './failures';
import { inList, isQueued } from './fragments';

export type WrittenTable = QueriedTable & { readonly db: QueryOperations };
export type Conversion<Row> = (row: Row, batchTime: number) => AnyRow;

function refuse(message: string, id: string): never {
  reportDatabaseError(message, id);
  throw new Error(message);
}

function reportAndThrow(table: WrittenTable, failure: unknown): never {
  reportDatabaseError(
    `Error with table ${table.tableName} : ${messageOf(failure, 'Table')}`,
    '9e612af6-183f-437f-8674-c90208f6f1e4',
  );
  throw failure;
}

/** Writes a converted row over the one that this transaction has read. */
export function replaceRow(table: WrittenTable, stored: StoredRow, row: AnyRow): Promise<StoredRow> {
  return table.db.native
    .replaceEntity(table.tableName, stored, row)
    .catch((failure) => reportAndThrow(table, failure));
}

/** Writes rows, new or stored: all of them converted with one batch time, then stored together. */
export async function bulkModifyTable<Row extends object>(
  table: WrittenTable | null | undefined,
  objects: readonly Row[] | null | undefined,
  conversion?: Conversion<Row>,
): Promise<void> {
  if (objects === null || objects === undefined) return;
  if (!Array.isArray(objects)) {
    refuse(
      `error in bulkModifyTable for ${table?.tableName} - objects is not an array`,
      '9e3d0b95-ee65-421e-96f0-67e3870b1b8e',
    );
  }
  if (objects.length === 0) return;
  if (!table) {
    refuse(
      `error in bulkModifyTable. Missing table definition for: ${JSON.stringify(objects[0])}`,
      '934881d8-f864-4050-97c5-d97349bc2f2e',
    );
  }
  const batchTime = Date.now();
  const rows = conversion ? objects.map((row: Row) => conversion(row, batchTime)) : objects;
  try {
    await table.db.native.saveEntities(table.tableName, rows);
  } catch (failure) {
    reportAndThrow(table, failure);
  }
}

/**
 * For rows fetched for a while only. A stored row that stays for good, or that has changes waiting to be sent, is
 * left alone: the fetched one would make it expire, or undo the edit.
 */
export async function bulkModifyTableOnlineOnly<Row extends object>(
  table: WrittenTable,
  objects: readonly Row[] | null | undefined,
  conversion?: Conversion<Row>,
): Promise<void> {
  if (!Array.isArray(objects) || objects.length === 0) return bulkModifyTable(table, objects, conversion);
  const { tableName, type, db } = table;
  const { primaryKey } = type;
  const key = primaryKey as keyof Row;
  const kept = await db.getData2<{ id: string }>(
    tableName,
    sql`SELECT lower(${raw(primaryKey)}) AS id FROM ${raw(tableName)}
      WHERE ${raw(primaryKey)} COLLATE NOCASE IN (${inList(objects.map((row: Row) => row[key]))})
        AND (expirationDate IS NULL OR ${isQueued(primaryKey)})`,
  );
  const keptIDs = new Set(kept.map(({ id }) => id));
  return bulkModifyTable(
    table,
    objects.filter((row: Row) => !keptIDs.has(String(row[key]).toLowerCase())),
    conversion,
  );
}
