import type { DatabaseOperations, UserDatabase } from '@/platform/database';
import { sql } from '@/platform/database/sql';
import { statement } from '@/platform/transfer/statement';
import { createAttempts } from './attempts';

/**
 * All that the upload gets of the database: it reads in turn with the writers. A plain read would see the records of a
 * transaction that is still open, and may yet be rolled back.
 */
export type QueueDatabase = Pick<UserDatabase, 'transaction'>;

/** In the order in which they are sent. */
export const recordKinds = ['file', 'create', 'change'] as const;

/** A queued record without its body: the queue may be long. */
export interface QueuedRecord {
  kind: (typeof recordKinds)[number];
  id: string;
  /** Its place in the queue; no other record ever gets it. */
  number: number;
  /** Null for a change. A creation that is queued again gets a new one, and is another record to the server. */
  modDate: string | null;
  entityType: string;
  entityID: string;
  /** How often it was refused. */
  retryCount: number;
  /** The file's content has arrived. */
  contentSent: number | null;
}

export const entityOf = ({ entityType, entityID }: QueuedRecord): string =>
  `${entityType}|${entityID}`.toLowerCase();

/** Tells a record from the same one queued again. */
export const versionOf = ({ id, modDate }: QueuedRecord): string => `${id}|${modDate}`;

/** All records, in the order in which they are sent. */
export async function readQueue(operations: DatabaseOperations): Promise<QueuedRecord[]> {
  await createAttempts(operations);
  const creations = await operations.getEntitiesByQuery(
    statement(
      'POST',
      sql`SELECT CASE "entityType" WHEN 'File' THEN 'file' ELSE 'create' END AS "kind", "postID" AS "id",
          "autoIncrementingRownumber" AS "number", "POST"."modDate", "entityType", "entityID",
          ifnull("retryCount", 0) AS "retryCount", "contentSent"
        FROM "POST" LEFT JOIN "PostAgentAttempt" AS "attempt"
          ON "number" = "autoIncrementingRownumber" AND "attempt"."modDate" = "POST"."modDate"
        ORDER BY "kind" DESC, "autoIncrementingRownumber"`,
    ),
  );
  const changes = await operations.getEntitiesByQuery(
    statement(
      'PATCH',
      sql`SELECT 'change' AS "kind", "patchID" AS "id", "autoIncrementingRownumber" AS "number", NULL AS "modDate",
          "entityType", "entityID", ifnull("retryCount", 0) AS "retryCount", NULL AS "contentSent"
        FROM "PATCH" ORDER BY "autoIncrementingRownumber"`,
    ),
  );
  return [...creations, ...changes] as unknown as QueuedRecord[];
}

const REFUSALS = 3;

export interface UploadPlan {
  /** Every queued record. */
  total: number;
  /** Those for which the user waits: not refused three times, and not behind such a one. */
  waiting: number;
  /** Those to send now. */
  due: QueuedRecord[];
}

/**
 * The records of one entity go strictly one after another, so one that is refused for good holds back the later ones
 * of its entity, and nobody else. It is tried again once whenever the app starts: `tried` has the versions that this
 * start has seen refused.
 */
export function planUpload(queue: readonly QueuedRecord[], tried: ReadonlySet<string>): UploadPlan {
  const refused = new Set<string>();
  const resting = new Set<string>();
  const plan: UploadPlan = { total: queue.length, waiting: 0, due: [] };
  for (const record of queue) {
    const entity = entityOf(record);
    if (record.retryCount >= REFUSALS) {
      refused.add(entity);
      if (tried.has(versionOf(record))) resting.add(entity);
    }
    if (!refused.has(entity)) plan.waiting += 1;
    if (!resting.has(entity)) plan.due.push(record);
  }
  return plan;
}
