import { databaseService, type DatabaseOperations } from '@/platform/database';
import { sql } from '@/platform/database/sql';
import { readBody } from '@/platform/transfer/readBody';
import { statement } from '@/platform/transfer/statement';
import type { QueuedRecord } from './queue';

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

/** Reads the bodies of some records of one kind, as they are now. A record that has left the queue is left out. */
export async function readOutgoing(
  operations: DatabaseOperations,
  records: readonly QueuedRecord[],
): Promise<Outgoing[]> {
  const numbers = JSON.stringify(records.map((record) => record.number));
  const rows = await operations.getEntitiesByQuery(
    records[0]?.kind === 'change'
      ? statement(
          'PATCH',
          sql`SELECT "autoIncrementingRownumber" AS "number", NULL AS "modDate", "changes" AS "body"
            FROM "PATCH" WHERE "autoIncrementingRownumber" IN (SELECT "value" FROM json_each(${numbers}))`,
        )
      : statement(
          'POST',
          sql`SELECT "autoIncrementingRownumber" AS "number", "modDate", "postBody" AS "body"
            FROM "POST" WHERE "autoIncrementingRownumber" IN (SELECT "value" FROM json_each(${numbers}))`,
        ),
  );
  const stored = new Map(rows.map((row) => [row.number, row]));
  const outgoing: Outgoing[] = [];
  for (const queued of records) {
    const row = stored.get(queued.number);
    if (!row) continue;
    const record = { ...queued, modDate: row.modDate === null ? null : String(row.modDate) };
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
