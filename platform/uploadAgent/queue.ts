import { databaseService, type DatabaseOperations, type UserDatabase } from '@/platform/database';
import { readUndamaged, type Read } from '@/platform/database/salvage';
import { empty, sql, type Sql } from '@/platform/database/sql';
import { readBody } from '@/platform/transfer/readBody';
import { rowsInBody } from '@/platform/transfer/rowsInBody';
import { statement } from '@/platform/transfer/statement';
import type { Contents } from './Contents';
import { WaitingRows } from './WaitingRows';
import { entityOf, type QueuedRecord, rowKey, versionOf } from './QueuedRecord';
import type { UploadRefusal } from './UploadRefusal';
import { sendingOrder } from './sendingOrder';

/**
 * All that the upload gets of the database: it reads in turn with the writers. A plain read would see the records of a
 * transaction that is still open, and may yet be rolled back.
 */
export type QueueDatabase = Pick<UserDatabase, 'transaction'>;

type StoredRecord = Omit<QueuedRecord, 'rows'> & { carried: string | null };

function withRows({ carried, ...record }: StoredRecord): QueuedRecord {
  const others = carried ? rowsInBody(readBody(carried), databaseService.schema) : [];
  const keys = others.map(({ table, id }) => rowKey(table.tableName, id));
  return { ...record, rows: [...new Set([entityOf(record), ...keys])] };
}

const NUMBER = 'autoIncrementingRownumber';

/** In a damaged file: the numbers of the records that can still be read. */
export async function findReadable(operations: DatabaseOperations): Promise<Readable> {
  const read: Read = (query, values) =>
    operations.getEntitiesByQuery({ tableName: 'POST, PATCH', query, values });
  const numbers = async (tableName: string) =>
    (await readUndamaged(read, tableName, NUMBER)).map((record) => record[NUMBER]);
  return { posts: await numbers('POST'), patches: await numbers('PATCH') };
}

export interface Readable {
  posts: readonly unknown[];
  patches: readonly unknown[];
}

const among = (numbers?: readonly unknown[]): Sql =>
  numbers
    ? sql`WHERE "autoIncrementingRownumber" IN (SELECT "value" FROM json_each(${JSON.stringify(numbers)}))`
    : empty;

/** All records, or the readable ones, in the order in which they are sent. */
export async function readQueue(
  operations: DatabaseOperations,
  readable?: Readable,
): Promise<QueuedRecord[]> {
  // Most bodies bring only the row of their own entity. Just those with more than one list are read here.
  const creations = await operations.getEntitiesByQuery(
    statement(
      'POST',
      sql`SELECT CASE "entityType" WHEN 'File' THEN 'file' ELSE 'create' END AS "kind", "postID" AS "id",
          "autoIncrementingRownumber" AS "number", "POST"."modDate", "entityType", "entityID",
          ifnull("retryCount", 0) AS "retryCount", "contentSent",
          CASE WHEN json_valid("postBody") THEN
            CASE WHEN (SELECT count(*) FROM json_each("postBody") WHERE "type" = 'array') > 1 THEN "postBody" END
          END AS "carried"
        FROM "POST" LEFT JOIN "PostAgentAttempt" AS "attempt"
          ON "number" = "autoIncrementingRownumber" AND "attempt"."modDate" = "POST"."modDate"
        ${among(readable?.posts)}
        ORDER BY "kind" DESC, "autoIncrementingRownumber"`,
    ),
  );
  const changes = await operations.getEntitiesByQuery(
    statement(
      'PATCH',
      sql`SELECT 'change' AS "kind", "patchID" AS "id", "autoIncrementingRownumber" AS "number", NULL AS "modDate",
          "entityType", "entityID", ifnull("retryCount", 0) AS "retryCount", NULL AS "contentSent",
          NULL AS "carried",
          "autoIncrementingRownumber" IN (SELECT "number" FROM "PostAgentClosedChange") AS "closed"
        FROM "PATCH" ${among(readable?.patches)} ORDER BY "autoIncrementingRownumber"`,
    ),
  );
  const queue = [...creations, ...changes] as unknown as StoredRecord[];
  return sendingOrder(queue.map(withRows));
}

/** The rows that the server doesn't have as they are here, each with the refusal that stands in its way, if any does. */
export function unsentRows(
  queue: readonly QueuedRecord[],
  tried: ReadonlyMap<string, UploadRefusal>,
): Map<string, UploadRefusal | null> {
  const unsent = new Map<string, UploadRefusal | null>();
  for (const record of queue) {
    const before = record.rows.map((row) => unsent.get(row)).find(Boolean);
    const refusal = before ?? tried.get(versionOf(record)) ?? null;
    for (const row of record.rows) unsent.set(row, unsent.get(row) ?? refusal);
  }
  return unsent;
}

const REFUSALS = 3;

export interface UploadPlan {
  /** Every queued record. */
  total: number;
  /** Those that count as waiting for their upload: neither refused so far nor held back by one that was. */
  waiting: number;
  /** Those to send now. */
  due: QueuedRecord[];
  /** Why some were refused lately. */
  refusals: UploadRefusal[];
}

/**
 * A record that is refused holds back the later ones that bring one of its rows, and nobody else. After three refusals
 * it rests for as long as `tried` has it, which is emptied whenever there is new hope. After one, if its row is closed, until the row is
 * edited again: then the office has opened it, or it is refused once more.
 */
export function planUpload(
  queue: readonly QueuedRecord[],
  tried: ReadonlyMap<string, UploadRefusal>,
  contents: Pick<Contents, 'keepsWaiting'>,
): UploadPlan {
  const refused = new WaitingRows();
  const resting = new WaitingRows();
  const edited = new Set(queue.filter(({ closed }) => closed === 0).map(entityOf));
  const plan: UploadPlan = { total: queue.length, waiting: 0, due: [], refusals: [] };
  for (const record of queue) {
    const refusal = tried.get(versionOf(record));
    if (refusal) plan.refusals.push(refusal);
    const isUnderway = contents.keepsWaiting(record);
    if (isUnderway || record.retryCount > 0) refused.add(record);
    const rests =
      refusal &&
      (refusal.reason === 'closed' ? !edited.has(entityOf(record)) : record.retryCount >= REFUSALS);
    if (isUnderway || rests) resting.add(record);
    if (!refused.catches(record)) plan.waiting += 1;
    if (!resting.catches(record)) plan.due.push(record);
  }
  return plan;
}
