import { databaseService, type DatabaseOperations } from '@/platform/database';
import { sql } from '@/platform/database/sql';
import { readBody } from '@/platform/transfer/readBody';
import { statement } from '@/platform/transfer/statement';
import type { QueuedRecord } from './QueuedRecord';

/** A record as it goes to the server. */
export interface Outgoing {
  record: QueuedRecord;
  /** Null when the record holds nothing that can be sent. */
  body: Record<string, unknown> | null;
  /** The record as JSON. */
  text: string;
}

/** A stored file row in the server's form. Its address names the device's own copy, so it stays here. */
async function fileBody(operations: DatabaseOperations, fileID: string): Promise<Outgoing['body']> {
  const row = await operations.getEntityByQuery(
    statement('File', sql`SELECT * FROM "File" WHERE "fileID" = ${fileID} COLLATE NOCASE`),
  );
  const columns = databaseService.schema.find((table) => table.tableName === 'File')?.columns;
  if (!row || !columns) return null;
  const values = columns
    .filter((column) => column.columnName !== 'url')
    .map(({ columnName, columnType }) => {
      const value = row[columnName] ?? null;
      return [columnName, columnType[0] === 'BOOLEAN' ? value === 1 : value];
    });
  return Object.fromEntries(values) as Record<string, unknown>;
}

/**
 * Reads the bodies of some records. Those that have left the queue, or were queued anew with another body since it was
 * read, are left out.
 */
export async function readOutgoing(
  operations: DatabaseOperations,
  records: readonly QueuedRecord[],
): Promise<Outgoing[]> {
  const numbers = (areChanges: boolean) =>
    JSON.stringify(
      records.filter(({ kind }) => (kind === 'change') === areChanges).map(({ number }) => number),
    );
  const rows = await operations.getEntitiesByQuery(
    statement(
      'POST, PATCH',
      sql`SELECT "autoIncrementingRownumber" AS "number", "modDate", "postBody" AS "body"
          FROM "POST" WHERE "autoIncrementingRownumber" IN (SELECT "value" FROM json_each(${numbers(false)}))
        UNION ALL SELECT "autoIncrementingRownumber", NULL, "changes"
          FROM "PATCH" WHERE "autoIncrementingRownumber" IN (SELECT "value" FROM json_each(${numbers(true)}))`,
    ),
  );
  // Only creations have a `modDate`, and each table counts for itself.
  const placeOf = ({ number, modDate }: Pick<QueuedRecord, 'number' | 'modDate'>) => `${number}|${modDate}`;
  const stored = new Map(rows.map((row) => [placeOf(row as unknown as QueuedRecord), row]));
  const outgoing: Outgoing[] = [];
  for (const record of records) {
    const row = stored.get(placeOf(record));
    if (!row) continue;
    const { kind, id, modDate, entityType, entityID } = record;
    const body = kind === 'file' ? await fileBody(operations, entityID) : readBody(row.body);
    const text = JSON.stringify({
      kind,
      id,
      ...(modDate !== null && { modDate }),
      entityType,
      entityID,
      body,
    });
    outgoing.push({ record, body, text });
  }
  return outgoing;
}
