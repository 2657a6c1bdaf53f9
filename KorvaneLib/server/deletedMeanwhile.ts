import { Refusal } from '@/app/constants/refusal';
import { translator } from '@/app/strings/translator';
import { KorvaneNativePost } from '@/KorvaneLib/bridges/KorvaneNativePost';
import { type AnyRow, isTrue } from '@/KorvaneLib/Database/conversions';
import { inList } from '@/KorvaneLib/Database/fragments';
import { getTableByName, inTransaction, type Tables, tables } from '@/KorvaneLib/Database/registry';
import type { Table } from '@/KorvaneLib/Database/Table';
import { databaseService } from '@/platform/database';
import { raw, sql } from '@/platform/database/sql';
import { isRecord } from '@/platform/isRecord';
import { readBody } from '@/platform/transfer/readBody';
import { askOwner } from './askOwner';
import { fetchTables } from './downloads';

/**
 * A row that was made here while somebody else deleted it: whoever makes the same thing makes the same row. Until the
 * person has decided, it stays as it is here.
 */
interface Remade {
  table: Table;
  id: string;
  row: AnyRow;
}

export async function readRemade(): Promise<Remade[]> {
  const remade: Remade[] = [];
  for (const { kind, id: postID, entityType, entityID: id } of await KorvaneNativePost.getClosedRecords()) {
    const post = kind === 'create' ? await tables.POST.getEntity(postID) : null;
    // Others are refused because of what somebody has done to a row that is there.
    if (readBody(post?.postBody)?.ifMissing !== true) continue;
    const table = getTableByName(entityType)!;
    // What isn't here either is gone for both.
    remade.push({ table, id, row: (await table.getEntity(id)) ?? { deleted: 1 } });
  }
  return remade;
}

/** What it is a copy of, and where it stands. */
const sourcesOf = ({ table, row }: Remade): string[] => table.copyOf.map((column) => String(row[column]));

/** Whether a row names one of the others, as a task does its component. */
const isPartOf = ({ id, row }: Remade, others: readonly Remade[]): boolean => {
  const ids = new Set(others.map((other) => other.id.toLowerCase()));
  ids.delete(id.toLowerCase());
  return Object.values(row).some((value) => ids.has(String(value).toLowerCase()));
};

/** The copies that stand in the place of others, by the ids of these: who had deleted those has made them anew. */
type Successors = Map<string, string>;

const successorOf = (id: unknown, successors: Successors) => successors.get(String(id).toLowerCase());

async function findSuccessor({ table, id, row }: Remade, successors: Successors): Promise<string | null> {
  const [part, owner] = table.copyOf;
  if (!part || !owner) return null;
  const key = raw(table.type.primaryKey);
  const other = await table.db.getItemByQuery2<{ id: string }>(
    table.tableName,
    sql`SELECT ${key} AS id FROM ${raw(table.tableName)} WHERE ${raw(part)} = ${row[part]}
      AND ${raw(owner)} = ${successorOf(row[owner], successors) ?? row[owner]} AND deleted = 0 AND ${key} <> ${id} LIMIT 1`,
  );
  return other && other.id;
}

/** The columns that queued changes of a row set, with those that hold only together with them. */
async function editedColumns({ PATCH }: Tables, id: string): Promise<string[]> {
  const edits = await PATCH.db.getData2<{ changes: string }>(
    'PATCH',
    sql`SELECT changes FROM PATCH WHERE entityID = ${id}`,
  );
  return edits.flatMap(({ changes }) => {
    const { patch, together } = readBody(changes) ?? {};
    const values = [isRecord(patch) && patch.changes, isRecord(together) && together.seen];
    return values.flatMap((value) => Object.keys(value || {}));
  });
}

/** Those of which nothing is left to decide, with all that hangs on them. */
async function findSettled(
  remade: readonly Remade[],
): Promise<{ settled: Remade[]; successors: Successors }> {
  const settled: Remade[] = [];
  const successors: Successors = new Map();
  // What hangs on another row comes after it.
  for (const one of remade) {
    const { table, id, row } = one;
    const isGone =
      isTrue(row.deleted) || (table.comesAlong && (await editedColumns(tables, id)).length === 0);
    const successor = isGone ? null : await findSuccessor(one, successors);
    if (successor) successors.set(id.toLowerCase(), successor);
    if (isGone || successor || isPartOf(one, settled)) settled.push(one);
  }
  return { settled, successors };
}

/** What was changed here of a copy since it was made is changed of the one that stands in its place. */
const handOver = (rows: readonly Remade[], successors: Successors): Promise<void> =>
  inTransaction(async (within) => {
    for (const { table: outside, id, row } of rows) {
      const table = outside.within(within);
      const successor = await table.getEntity(successorOf(id, successors));
      if (!successor) continue;
      const base: AnyRow = { ...successor };
      const edited: AnyRow = { ...successor };
      const lists = new Set(
        table.columnDefinitions
          .filter(({ columnType }) => columnType[0] === 'ARRAY')
          .map(({ columnName }) => columnName),
      );
      for (const column of await editedColumns(within, id)) {
        edited[column] = successorOf(row[column], successors) ?? row[column];
        // Of a list, what others have added stays.
        if (lists.has(column)) base[column] = null;
      }
      await table.saveEdited(base, edited).catch((failure: unknown) => {
        // It moved to a section that is gone, too.
        if (!(failure instanceof Refusal)) throw failure;
      });
    }
  });

/** The first with all that belongs together with it: what has a source in common, or is one. */
function findGroup(remade: readonly Remade[]): Remade[] {
  const names = new Set<string>();
  const group = new Set(remade.slice(0, 1));
  for (const one of group) {
    for (const name of [one.id, ...sourcesOf(one)]) names.add(name.toLowerCase());
    for (const other of remade)
      if ([other.id, ...sourcesOf(other)].some((name) => names.has(name.toLowerCase()))) group.add(other);
  }
  return remade.filter((one) => group.has(one));
}

/** They go here, too. The next download brings them as the office has them. */
async function leaveDeleted(rows: readonly Remade[]): Promise<void> {
  if (rows.length === 0) return;
  await inTransaction(async (within) => {
    const ids = inList(rows.map(({ id }) => id));
    await within.POST.db.updateEntities('POST', sql`DELETE FROM POST WHERE entityID IN (${ids})`);
    await within.PATCH.db.updateEntities('PATCH', sql`DELETE FROM PATCH WHERE entityID IN (${ids})`);
    for (const { table, row } of rows) {
      if (!isTrue(row.deleted)) await table.within(within).saveEntityLocally({ ...row, deleted: 1 });
    }
  });
  tables.POST.publish();
  tables.PATCH.publish();
}

/** Saved as new, they are at the office as they are here. */
const bringBack = (rows: readonly Remade[]): Promise<void> =>
  inTransaction(async (within) => {
    for (const { table, row } of rows) await table.within(within).saveEntity({ ...row }, undefined, true);
  });

const LONGEST = 12;

async function describe(rows: readonly Remade[]): Promise<string> {
  const shown = rows.filter((one) => !isPartOf(one, rows));
  const names = await Promise.all(shown.slice(0, LONGEST).map(({ table, row }) => table.describe(row)));
  return [...new Set(names.filter(Boolean)), ...(shown.length > LONGEST ? ['…'] : [])].join('\n');
}

/** Gives nothing when the person has left instead of answering. */
async function ask(rows: readonly Remade[]): Promise<typeof bringBack | null> {
  const leave = { text: translator('utils.alerts.actions.leavedeleted') };
  const pressed = await askOwner(
    translator('utils.alerts.title.deletedmeanwhile'),
    translator('utils.alerts.messages.madeanddeleted', { rows: await describe(rows) }),
    [leave, { text: translator('utils.alerts.actions.bringback') }],
  );
  return pressed && (pressed === leave ? leaveDeleted : bringBack);
}

/**
 * Asks about rows that were made here and deleted elsewhere, once for all that belongs together. False when there are
 * none. It waits until every record has had its turn: others may belong to them.
 */
export async function settleDeleted(): Promise<boolean> {
  const found = await readRemade();
  if (found.length === 0 || (await KorvaneNativePost.getPendingCounts()).waiting > 0) return false;
  await fetchTables(found.map(({ table }) => table));
  // Somebody else may have signed in meanwhile.
  const { dbFileName } = databaseService;
  const remade = await readRemade();
  const { settled, successors } = await findSettled(remade);
  await handOver(settled, successors);
  await leaveDeleted(settled);
  const open = remade.filter((one) => !settled.includes(one));
  const unasked = open.filter(({ table }) => table.comesAlong);
  await bringBack(unasked);
  const group = findGroup(open.filter((one) => !unasked.includes(one)));
  if (group.length === 0) return false;
  const settle = await ask(group);
  if (!settle || databaseService.dbFileName !== dbFileName) return false;
  await settle(group);
  if (settle === leaveDeleted) void fetchTables(group.map(({ table }) => table));
  return true;
}
