import { databaseService, type DatabaseOperations } from '@/platform/database';
import { sql } from '@/platform/database/sql';
import { statement } from '@/platform/transfer/statement';
import { bringerOf } from './outdated';
import { type HeldBack, type QueuedEdits, WHOLE_ROW } from './QueuedEdits';

/**
 * What downloads have passed over because of a queued record. The list's mark has moved on since, so the server won't
 * send it again by itself: once the record is taken, these rows are asked for by their ids.
 */
const TABLE = 'SyncAgentHeldBack';

/** `list` is the one that was asked for; the rows may be of one that travels with it. */
export const noteHeldBack = (
  operations: DatabaseOperations,
  list: string,
  held: readonly HeldBack[],
): Promise<void> =>
  operations.updateEntitiesByQuery(
    statement(
      TABLE,
      sql`INSERT OR IGNORE INTO "SyncAgentHeldBack"
        SELECT ${list}, "value" ->> 'id', "value" ->> 'tableName', "value" ->> 'column'
        FROM json_each(${JSON.stringify(held)})`,
    ),
  );

/** What is stored of this row may be wrong: the next download of its list brings it, whether it has changed or not. */
export async function askForRow(
  operations: DatabaseOperations,
  tableName: string,
  id: string,
): Promise<void> {
  const list = databaseService.schema.find((table) => table.tableName === tableName)?.modelObject;
  if (!list) return;
  await noteHeldBack(operations, bringerOf(list), [{ tableName, id, column: WHOLE_ROW }]);
}

type Note = HeldBack & { number: number; list: string };

/** The notes that the queue no longer speaks for. */
async function releasedNotes(operations: DatabaseOperations, edits: QueuedEdits): Promise<Note[]> {
  const notes = (await operations.getEntitiesByQuery(
    statement(TABLE, sql`SELECT "rowid" AS "number", * FROM "SyncAgentHeldBack"`),
  )) as unknown as Note[];
  if (notes.length > 0) await edits.refresh(operations);
  return notes.filter((note) => !edits.holdsBack(note));
}

/** By list, the ids of the rows to ask for. */
export async function readReleased(
  operations: DatabaseOperations,
  edits: QueuedEdits,
): Promise<Map<string, Set<string>>> {
  const released = new Map<string, Set<string>>();
  for (const { list, id } of await releasedNotes(operations, edits)) {
    released.set(list, (released.get(list) ?? new Set<string>()).add(id));
  }
  return released;
}

/** These rows have come again. What the queue still holds back of them stays noted. */
export async function forgetHeldBack(
  operations: DatabaseOperations,
  list: string,
  ids: readonly string[],
  edits: QueuedEdits,
): Promise<void> {
  const numbers = (await releasedNotes(operations, edits))
    .filter((note) => note.list === list && ids.includes(note.id))
    .map((note) => note.number);
  await operations.deleteEntitiesByQuery(
    statement(
      TABLE,
      sql`DELETE FROM "SyncAgentHeldBack" WHERE "rowid" IN (SELECT "value" FROM json_each(${JSON.stringify(numbers)}))`,
    ),
  );
}
