/**
 * What the device notes for itself in each user's database, mostly the two agents, so that notes and rows move in one
 * transaction. These tables are made with the others, whenever a database opens, and need no data of the server.
 */
export const OWN_TABLES = [
  // The ledger of what is still to be downloaded.
  `"SyncAgentList" ("modelObjectName" TEXT PRIMARY KEY, "mark" TEXT, "since" TEXT, "after" TEXT, "owed" INTEGER)`,
  `"SyncAgentHeldBack" (
    "list" TEXT, "id" TEXT, "tableName" TEXT, "column" TEXT, PRIMARY KEY ("list", "id", "tableName", "column"))`,
  `"SyncAgentOutdated" (
    "tableName" TEXT, "id" TEXT COLLATE NOCASE, PRIMARY KEY ("tableName", "id")) WITHOUT ROWID`,
  `"SyncAgentConfirmation" ("confirmationID" TEXT PRIMARY KEY, "body" TEXT)`,
  `"PostAgentAttempt" (
    "number" INTEGER PRIMARY KEY, "modDate" TEXT, "retryCount" INTEGER, "lastAttempt" INTEGER, "contentSent" INTEGER)`,
  `"PostAgentClosedChange" ("number" INTEGER PRIMARY KEY)`,
  `"KeptInput" ("id" TEXT COLLATE NOCASE PRIMARY KEY, "input" TEXT)`,
].map((table) => `CREATE TABLE IF NOT EXISTS ${table}`);

/** What a list may still owe, as flags: all of its rows, and what has changed since those of other lists came. */
export const OWES_ALL = 1;
export const OWES_CHANGES = 2;

/**
 * All these lists have to come from their beginning. `names` is a query that gives theirs. One that has never been here
 * whole does so anyway, and a debt would say that somebody goes on without it.
 */
export const oweStatement = (names: string): string =>
  `INSERT INTO "SyncAgentList" ("modelObjectName", "owed") SELECT "value", ${OWES_ALL} FROM (${names}) WHERE true
    ON CONFLICT DO UPDATE SET "since" = NULL, "after" = NULL,
      "owed" = CASE WHEN "mark" IS NULL THEN "owed" ELSE ifnull("owed", 0) | ${OWES_ALL} END`;

export const KNOWN_LISTS = 'SELECT "modelObjectName" AS "value" FROM "SyncAgentList"';
