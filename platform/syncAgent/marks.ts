import type { DatabaseOperations, StoredRow } from '@/platform/database';
import { sql, type Sql } from '@/platform/database/sql';
import { statement } from '@/platform/transfer/statement';

/** From where a list goes on. Both null: from its beginning. */
export interface Place {
  /** The mark of the last complete download: only what changed later is asked for. */
  since: string | null;
  /** The cursor behind the last page that was stored, in a download that isn't complete. */
  after: string | null;
}

const TABLE = 'SyncAgentList';

/** What a list may still owe: all of its rows, or those that have changed. */
const OWES_ALL = 1;
const OWES_CHANGES = 2;
export const BEGINNING: Place = { since: null, after: null };

/** The agent's own table, in the user's database, so that rows and marks move in one transaction. */
export const createMarks = (operations: DatabaseOperations): Promise<void> =>
  operations.updateEntitiesByQuery(
    statement(
      TABLE,
      sql`CREATE TABLE IF NOT EXISTS "SyncAgentList" (
        "modelObjectName" TEXT PRIMARY KEY, "mark" TEXT, "since" TEXT, "after" TEXT, "schemaVersion" INTEGER,
        "owed" INTEGER)`,
    ),
  );

/** A full download begins. Until each of these lists has come whole it is owed, however many runs that takes. */
export const oweLists = (operations: DatabaseOperations, lists: readonly string[]): Promise<void> =>
  operations.updateEntitiesByQuery(
    statement(
      TABLE,
      sql`INSERT INTO "SyncAgentList" ("modelObjectName", "owed")
        SELECT "value", ${OWES_ALL} FROM json_each(${JSON.stringify(lists)}) WHERE true
        ON CONFLICT DO UPDATE SET "owed" = excluded."owed", "after" = CASE WHEN "since" IS NULL THEN "after" END, "since" = NULL`,
    ),
  );

/** The lists that the last full download still owes. */
export async function readOwedLists(operations: DatabaseOperations): Promise<string[]> {
  await createMarks(operations);
  const rows = await operations.getEntitiesByQuery(
    statement(TABLE, sql`SELECT "modelObjectName" FROM "SyncAgentList" WHERE "owed" = ${OWES_ALL}`),
  );
  return rows.map((row) => String(row.modelObjectName));
}

/**
 * News are about to be stored. From then on these lists no longer fit together, until each of them has brought its
 * changes, in this run or in a later one.
 */
export const oweChanges = (operations: DatabaseOperations, lists: readonly string[]): Promise<void> =>
  operations.updateEntitiesByQuery(
    statement(
      TABLE,
      sql`UPDATE "SyncAgentList" SET "owed" = ${OWES_CHANGES}
        WHERE "owed" IS NULL AND "modelObjectName" IN (SELECT "value" FROM json_each(${JSON.stringify(lists)}))`,
    ),
  );

/**
 * One row, whose `state` changes with every download of these lists, and is null while one of them is missing or has
 * come but in part.
 */
export const stateOfListsQuery = (lists: readonly string[]): Sql =>
  sql`SELECT CASE WHEN count("mark") = ${lists.length} AND count("owed") = 0 THEN group_concat("mark") END AS "state"
    FROM "SyncAgentList" WHERE "modelObjectName" IN (SELECT "value" FROM json_each(${JSON.stringify(lists)}))`;

/** Whether each of these lists has been downloaded whole at least once. */
export async function areListsHere(
  operations: DatabaseOperations,
  lists: readonly string[],
): Promise<boolean> {
  await createMarks(operations);
  const row = await operations.getEntityByQuery(
    statement(
      TABLE,
      sql`SELECT count(*) AS "count" FROM "SyncAgentList"
        WHERE "mark" IS NOT NULL AND "modelObjectName" IN (SELECT "value" FROM json_each(${JSON.stringify(lists)}))`,
    ),
  );
  return row?.count === lists.length;
}

/** The lists that have been downloaded whole at least once. */
export async function readKnownLists(operations: DatabaseOperations): Promise<Set<string>> {
  const rows = await operations.getEntitiesByQuery(
    statement(TABLE, sql`SELECT "modelObjectName" FROM "SyncAgentList" WHERE "mark" IS NOT NULL`),
  );
  return new Set(rows.map((row) => String(row.modelObjectName)));
}

/** Where each list goes on. An interrupted download is taken up again; a full one only where it was a full one. */
export async function readPlaces(
  operations: DatabaseOperations,
  changesOnly: boolean,
): Promise<Map<string, Place>> {
  const rows = await operations.getEntitiesByQuery(
    statement(
      TABLE,
      // Pages from before the app got new columns lack them, so their cursor is worth nothing.
      sql`SELECT "modelObjectName", "mark", "since", "owed",
          CASE "schemaVersion" WHEN "user_version" THEN "after" END AS "after"
        FROM pragma_user_version CROSS JOIN "SyncAgentList"`,
    ),
  );
  return new Map(rows.map((row) => [String(row.modelObjectName), placeOf(row, changesOnly)]));
}

function placeOf(row: StoredRow, changesOnly: boolean): Place {
  const text = (value: unknown) => (typeof value === 'string' ? value : null);
  const since = text(row.since);
  const after = text(row.after);
  const isWhole = !changesOnly || row.owed === OWES_ALL;
  if (after !== null && (!isWhole || since === null)) return { since, after };
  return isWhole ? BEGINNING : { since: text(row.mark), after: null };
}

export const storePlace = (
  operations: DatabaseOperations,
  list: string,
  { since, after }: Place,
): Promise<void> =>
  operations.updateEntitiesByQuery(
    statement(
      TABLE,
      sql`INSERT INTO "SyncAgentList" ("modelObjectName", "since", "after", "schemaVersion")
        SELECT ${list}, ${since}, ${after}, "user_version" FROM pragma_user_version WHERE true
        ON CONFLICT DO UPDATE SET
          "since" = excluded."since", "after" = excluded."after", "schemaVersion" = excluded."schemaVersion"`,
    ),
  );

/** The list is complete up to this mark. */
export const storeMark = (operations: DatabaseOperations, list: string, mark: string): Promise<void> =>
  operations.updateEntitiesByQuery(
    statement(
      TABLE,
      sql`INSERT INTO "SyncAgentList" ("modelObjectName", "mark") VALUES (${list}, ${mark})
        ON CONFLICT DO UPDATE SET "mark" = excluded."mark", "since" = NULL, "after" = NULL, "owed" = NULL`,
    ),
  );

/** These lists had no news up to their new marks. One whose place was forgotten meanwhile stays forgotten. */
export const renewMarks = (
  operations: DatabaseOperations,
  marks: ReadonlyMap<string, string>,
): Promise<void> =>
  operations.updateEntitiesByQuery(
    statement(
      TABLE,
      sql`UPDATE "SyncAgentList" SET "mark" = "value", "owed" = NULL
        FROM json_each(${JSON.stringify(Object.fromEntries(marks))}) WHERE "modelObjectName" = "key"`,
    ),
  );
