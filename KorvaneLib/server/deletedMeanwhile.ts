import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { translator } from '@/app/strings/translator';
import { KorvaneNativePost } from '@/KorvaneLib/bridges/KorvaneNativePost';
import { type AnyRow, isTrue } from '@/KorvaneLib/Database/conversions';
import { inList } from '@/KorvaneLib/Database/fragments';
import { getTableByName, inTransaction, tables } from '@/KorvaneLib/Database/registry';
import type { Table } from '@/KorvaneLib/Database/Table';
import { databaseService } from '@/platform/database';
import { raw, sql } from '@/platform/database/sql';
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

async function readRemade(): Promise<Remade[]> {
  const records = (await KorvaneNativePost.getClosedRecords()).filter(({ kind }) => kind === 'create');
  const remade = records.map(async ({ entityType, entityID }) => {
    const table = getTableByName(entityType)!;
    // What isn't here either is gone for both.
    return { table, id: entityID, row: (await table.getEntity(entityID)) ?? { deleted: 1 } };
  });
  return Promise.all(remade);
}

/** What it is a copy of, and where it stands. */
const sourcesOf = ({ table, row }: Remade): string[] => table.copyOf.map((column) => String(row[column]));

/** Whether a row names one of the others, as a task does its component. */
const isPartOf = ({ id, row }: Remade, others: readonly Remade[]): boolean => {
  const ids = new Set(others.map((other) => other.id.toLowerCase()));
  ids.delete(id.toLowerCase());
  return Object.values(row).some((value) => ids.has(String(value).toLowerCase()));
};

/** Whether there is another copy in its place: who had deleted this one has made it anew. */
async function isReplaced({ table, id, row }: Remade): Promise<boolean> {
  const [part, owner] = table.copyOf;
  if (!part || !owner) return false;
  const other = await table.db.getItemByQuery2(
    table.tableName,
    sql`SELECT 1 FROM ${raw(table.tableName)} WHERE ${raw(part)} = ${row[part]} AND ${raw(owner)} = ${row[owner]}
      AND deleted = 0 AND ${raw(table.type.primaryKey)} <> ${id} LIMIT 1`,
  );
  return other !== null;
}

/** Those of which nothing is left to decide, with all that hangs on them. */
async function findSettled(remade: readonly Remade[]): Promise<Remade[]> {
  const settled: Remade[] = [];
  // What hangs on another row comes after it.
  for (const one of remade)
    if (isTrue(one.row.deleted) || isPartOf(one, settled) || (await isReplaced(one))) settled.push(one);
  return settled;
}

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

async function ask(rows: readonly Remade[]): Promise<typeof bringBack> {
  const message = translator('utils.alerts.messages.madeanddeleted', { rows: await describe(rows) });
  return new Promise((answer) =>
    showAlertWithMultipleActions(translator('utils.alerts.title.deletedmeanwhile'), message, [
      { text: translator('utils.alerts.actions.leavedeleted'), onPress: () => answer(leaveDeleted) },
      { text: translator('utils.alerts.actions.bringback'), onPress: () => answer(bringBack) },
    ]),
  );
}

/**
 * Asks about rows that were made here and deleted elsewhere, once for all that belongs together. False when there are
 * none. It waits until every record has had its turn: others may belong to them.
 */
export async function settleDeleted(): Promise<boolean> {
  const found = await readRemade();
  if (found.length === 0 || (await KorvaneNativePost.getPendingCounts()).waiting > 0) return false;
  await fetchTables(found.map(({ table }) => table));
  // Somebody else may have signed in meanwhile, or while the person reads.
  const { dbFileName } = databaseService;
  const remade = await readRemade();
  const settled = await findSettled(remade);
  await leaveDeleted(settled);
  const open = remade.filter((one) => !settled.includes(one));
  const unasked = open.filter(({ table }) => table.comesBack);
  await bringBack(unasked);
  const group = findGroup(open.filter((one) => !unasked.includes(one)));
  if (group.length === 0) return false;
  const settle = await ask(group);
  if (databaseService.dbFileName !== dbFileName) return false;
  await settle(group);
  if (settle === leaveDeleted) void fetchTables(group.map(({ table }) => table));
  return true;
}
