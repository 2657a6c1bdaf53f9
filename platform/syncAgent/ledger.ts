import type { DatabaseOperations, StoredRow } from '@/platform/database';
import { KNOWN_LISTS, OWES_ALL, OWES_CHANGES, oweStatement } from '@/platform/database/ownTables';
import { sql, type Sql } from '@/platform/database/sql';
import { statement } from '@/platform/transfer/statement';

/** From where a list goes on. Both null: from its beginning. */
export interface Place {
  /** The mark of the last complete download: only what changed later is asked for. */
  since: string | null;
  /** The cursor behind the last page that was stored, in a download that isn't complete. */
  after: string | null;
}

/**
 * The ledger: of each list, up to which mark it is here, and what it still owes. Every download brings what is owed or
 * has changed, so whoever needs all data anew says so here, and nowhere else.
 */
const TABLE = 'SyncAgentList';

export const BEGINNING: Place = { since: null, after: null };

const among = (lists: readonly string[]): Sql =>
  sql`"modelObjectName" IN (SELECT "value" FROM json_each(${JSON.stringify(lists)}))`;

/** These lists, or all that are known here, come whole with the next download, however many runs that takes. */
export const oweLists = (operations: DatabaseOperations, lists?: readonly string[]): Promise<void> =>
  operations.updateEntitiesByQuery(
    lists
      ? {
          tableName: TABLE,
          query: oweStatement(`${KNOWN_LISTS} WHERE "modelObjectName" IN (SELECT "value" FROM json_each(?))`),
          values: [JSON.stringify(lists)],
        }
      : { tableName: TABLE, query: oweStatement(KNOWN_LISTS) },
  );

/**
 * News are about to be stored. From then on these lists no longer fit together, until each of them has brought its
 * changes, in this run or in a later one. One that isn't whole yet fits none anyway.
 */
export const oweChanges = (operations: DatabaseOperations, lists: readonly string[]): Promise<void> =>
  operations.updateEntitiesByQuery(
    statement(
      TABLE,
      sql`UPDATE "SyncAgentList" SET "owed" = ifnull("owed", 0) | ${OWES_CHANGES}
        WHERE "mark" IS NOT NULL AND ${among(lists)}`,
    ),
  );

/**
 * One row, whose `state` changes with every download of these lists, and is null while one of them is missing or has
 * come but in part. Those that owe everything still fit together, until it comes.
 */
export const stateOfListsQuery = (lists: readonly string[]): Sql =>
  sql`SELECT CASE WHEN count("mark") = ${lists.length} AND total("owed" & ${OWES_CHANGES}) = 0
      THEN group_concat("mark") END AS "state"
    FROM "SyncAgentList" WHERE ${among(lists)}`;

const count = async (operations: DatabaseOperations, lists: readonly string[], condition: Sql) => {
  const row = await operations.getEntityByQuery(
    statement(
      TABLE,
      sql`SELECT count(*) AS "count" FROM "SyncAgentList" WHERE ${condition} AND ${among(lists)}`,
    ),
  );
  return row?.count;
};

/** Whether each of these lists has been downloaded whole at least once. */
export const areListsHere = async (
  operations: DatabaseOperations,
  lists: readonly string[],
): Promise<boolean> => (await count(operations, lists, sql`"mark" IS NOT NULL`)) === lists.length;

/** The lists of which nothing is missing but what may have changed. */
export async function readWholeLists(operations: DatabaseOperations): Promise<Set<string>> {
  const rows = await operations.getEntitiesByQuery(
    statement(
      TABLE,
      sql`SELECT "modelObjectName" AS "list" FROM "SyncAgentList"
        WHERE "mark" IS NOT NULL AND NOT ifnull("owed" & ${OWES_ALL}, 0)`,
    ),
  );
  return new Set(rows.map(({ list }) => String(list)));
}

/** Whether each of these lists is here, or somebody goes on without it. */
export const wereListsFetched = async (
  operations: DatabaseOperations,
  lists: readonly string[],
): Promise<boolean> =>
  (await count(operations, lists, sql`("mark" IS NOT NULL OR "owed" IS NOT NULL)`)) === lists.length;

/** Somebody goes on without these lists, until a later download brings them; not where nothing is here to go on with. */
export const noteMissing = (operations: DatabaseOperations, lists: readonly string[]): Promise<void> =>
  operations.updateEntitiesByQuery(
    statement(
      TABLE,
      sql`INSERT INTO "SyncAgentList" ("modelObjectName", "owed")
        SELECT "value", ${OWES_ALL} FROM json_each(${JSON.stringify(lists)})
        WHERE EXISTS (SELECT 1 FROM "SyncAgentList" WHERE "mark" IS NOT NULL)
        ON CONFLICT DO UPDATE SET "owed" = ifnull("owed", ${OWES_ALL}) WHERE "mark" IS NULL`,
    ),
  );

/** Where each list goes on. What was broken off is taken up again, unless all is owed since. */
export async function readPlaces(operations: DatabaseOperations): Promise<Map<string, Place>> {
  const rows = await operations.getEntitiesByQuery(statement(TABLE, sql`SELECT * FROM "SyncAgentList"`));
  return new Map(rows.map((row) => [String(row.modelObjectName), placeOf(row)]));
}

function placeOf({ mark, since, after, owed }: StoredRow): Place {
  const text = (value: unknown) => (typeof value === 'string' ? value : null);
  const owesAll = (Number(owed) & OWES_ALL) !== 0;
  // A page of changes may have been on its way when all of the list was owed.
  if (after !== null && !(owesAll && since !== null)) return { since: text(since), after: text(after) };
  return { since: owesAll ? null : text(mark), after: null };
}

export const storePlace = (
  operations: DatabaseOperations,
  list: string,
  { since, after }: Place,
): Promise<void> =>
  operations.updateEntitiesByQuery(
    statement(
      TABLE,
      sql`INSERT INTO "SyncAgentList" ("modelObjectName", "since", "after") VALUES (${list}, ${since}, ${after})
        ON CONFLICT DO UPDATE SET "since" = excluded."since", "after" = excluded."after"`,
    ),
  );

/** Changes alone don't pay for a list of which everything is owed. */
const owedAfter = (isWhole: boolean): Sql => (isWhole ? sql`NULL` : sql`nullif("owed" & ${OWES_ALL}, 0)`);

/** The list is complete up to this mark. `isWhole`: it has come from its beginning. */
export const storeMark = (
  operations: DatabaseOperations,
  list: string,
  mark: string,
  isWhole = true,
): Promise<void> =>
  operations.updateEntitiesByQuery(
    statement(
      TABLE,
      sql`INSERT INTO "SyncAgentList" ("modelObjectName", "mark") VALUES (${list}, ${mark})
        ON CONFLICT DO UPDATE SET "mark" = excluded."mark", "since" = NULL, "after" = NULL,
          "owed" = ${owedAfter(isWhole)}`,
    ),
  );

/** These lists had no news up to their new marks. */
export const renewMarks = (
  operations: DatabaseOperations,
  marks: ReadonlyMap<string, string>,
): Promise<void> =>
  operations.updateEntitiesByQuery(
    statement(
      TABLE,
      sql`UPDATE "SyncAgentList" SET "mark" = "value", "owed" = ${owedAfter(false)}
        FROM json_each(${JSON.stringify(Object.fromEntries(marks))}) WHERE "modelObjectName" = "key"`,
    ),
  );
