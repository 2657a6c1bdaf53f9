import { showAutoDismissAlert } from '@/app/constants/alerts';
import { translator } from '@/app/strings/translator';
import { KorvaneNativePost } from '@/KorvaneLib/bridges/KorvaneNativePost';
import { NativeDatabase } from '@/KorvaneLib/bridges/NativeDatabase';
import { type AnyRow, isTrue } from '@/KorvaneLib/Database/conversions';
import { Database } from '@/KorvaneLib/Database/Database';
import { messageOf, reportDatabaseError } from '@/KorvaneLib/Database/failures';
import { inList } from '@/KorvaneLib/Database/fragments';
import { getTableByName, inTransaction, tables } from '@/KorvaneLib/Database/registry';
import { replacedBy } from '@/KorvaneLib/Database/states';
import type { Table } from '@/KorvaneLib/Database/Table';
import type { AlertButton } from '@/platform/alerts';
import { databaseService } from '@/platform/database';
import { raw, sql, type Sql } from '@/platform/database/sql';
import { isRecord } from '@/platform/isRecord';
import { askForRow } from '@/platform/syncAgent/heldBack';
import { readBody } from '@/platform/transfer/readBody';
import { rowsInBody } from '@/platform/transfer/rowsInBody';
import { statement } from '@/platform/transfer/statement';
import type { ClosedRecord } from '@/platform/uploadAgent';
import { askOwner } from './askOwner';
import { readRemade, settleDeleted } from './deletedMeanwhile';
import { describeChange, titleOf } from './describeChange';
import { fetchTables } from './downloads';
import { sendEverything, uploadEvents } from './uploadLoop';

/** The rows themselves have been noted by the upload. What was changed beside them may be others when they have come. */
async function fetchAnew(table: Table, ids: readonly string[]): Promise<void> {
  const readBeside = async () => (await Promise.all(ids.map((id) => table.changedBeside(id)))).flat();
  const before = await readBeside();
  await fetchTables([table]);
  const rows = [...before, ...(await readBeside())];
  await databaseService.transaction(async (operations) => {
    for (const { tableName, id } of rows) await askForRow(operations, tableName, id);
  });
  await fetchTables(rows.flatMap(({ tableName }) => getTableByName(tableName) ?? []));
}

const showServerRows = (table: Table, ids: readonly string[]): Promise<void> =>
  fetchAnew(table, ids).catch((failure: unknown) => reportDatabaseError(messageOf(failure, 'closedChanges')));

/** The changes that the person has been asked about, and may have left as they are for now. */
const asked = new Set<string>();
let isAsking = false;

/** A later edit of the same row is worth another question, and so is a draft that is saved again. */
const questionOf = ({ id, modDate, edits }: ClosedRecord): string => `${id}|${modDate}|${edits}`;

const changesIn = (body: AnyRow): AnyRow =>
  isRecord(body.patch) && isRecord(body.patch.changes) ? body.patch.changes : {};

/** What isn't taken of one row: the refused change, with the later ones that the same refusal awaits. */
interface Refused {
  record: ClosedRecord;
  table: Table;
  patchIDs: string[];
  /** Of all of them together. */
  changes: AnyRow;
  /** How far the row had come for the person, if that is why. */
  replaces: AnyRow | null;
  /** Who has read why may insist. */
  yields: boolean;
}

/** Null once it is no longer queued. */
async function readRefused(record: ClosedRecord): Promise<Refused | null> {
  const { id: patchID, entityType, entityID } = record;
  const table = getTableByName(entityType);
  const queued = await tables.PATCH.db.getData2<{ patchID: string; changes: string }>(
    'PATCH',
    sql`SELECT patchID, changes FROM PATCH WHERE entityID = ${entityID} AND entityType = ${entityType}
      ORDER BY autoIncrementingRownumber`,
  );
  const first = queued.findIndex((each) => each.patchID === patchID);
  if (!table || first < 0) return null;
  const records = queued.slice(first).map((each) => ({ ...each, body: readBody(each.changes) ?? {} }));
  const { replaces: seen } = records[0]!.body;
  const replaces = isRecord(seen) ? seen : null;
  const row = (await table.getEntity(entityID)) as AnyRow | null;
  // Whoever made the later ones took the row to have come so far by this one, and knew no more of the others than it did.
  const known = { ...row, ...replaces };
  const refused = records.filter(
    ({ body }, index) =>
      index === 0 || !replaces || replacedBy(table.statesOf(known), known, changesIn(body)),
  );
  const yielding = table.statesOf(row ?? {}).filter((state) => state.yields);
  return {
    record,
    table,
    patchIDs: refused.map((each) => each.patchID),
    changes: Object.assign({}, ...refused.map(({ body }) => changesIn(body))) as AnyRow,
    replaces,
    yields: Object.keys(replaces ?? {}).every((name) => yielding.some(({ column }) => column === name)),
  };
}

/** With all that came of them elsewhere. Other changes of these rows have their own turn. */
const letChangesGo = (refused: readonly Refused[]): Promise<void> =>
  inTransaction(async (within) => {
    const patchIDs = inList(refused.flatMap((each) => each.patchIDs));
    await within.PATCH.db.updateEntities('PATCH', sql`DELETE FROM PATCH WHERE patchID IN (${patchIDs})`);
    for (const { table, record, changes } of refused)
      await table.within(within).afterRefusal(record.entityID, changes);
  });

/** With all that it brings, such as the answers of a form: these rows come as the office has them, or not at all. */
async function letCreationGo(postID: string, entityID: string, body: unknown): Promise<void> {
  const rows = rowsInBody(body, databaseService.schema);
  await databaseService.transaction(async (operations) => {
    const remove = (tableName: string, condition: Sql) =>
      operations.deleteEntitiesByQuery(
        statement(tableName, sql`DELETE FROM ${raw(tableName)} WHERE ${condition}`),
      );
    await remove('POST', sql`postID = ${postID}`);
    await remove('PATCH', sql`entityID = ${entityID}`);
    for (const { table, id } of rows) {
      await remove(table.tableName, sql`${raw(table.primaryKey)} = ${id}`);
      await askForRow(operations, table.tableName, id);
    }
  });
  const changed = new Set([
    tables.POST,
    ...rows.flatMap(({ table }) => getTableByName(table.tableName) ?? []),
  ]);
  for (const table of changed) table.publish();
  await fetchTables([...changed]);
}

/** The person has read what is there now, and replaces that. */
const dropReplaces = (refused: readonly Refused[]): Promise<void> =>
  NativeDatabase.updateEntitiesByQuery(
    'PATCH',
    sql`UPDATE PATCH SET changes = json_remove(changes, '$.replaces')
      WHERE patchID IN (${inList(refused.flatMap(({ patchIDs }) => patchIDs))})`,
  );

async function sendAgain(table: Table, ids: readonly string[]): Promise<void> {
  await sendEverything();
  // Taken now, it still has to show.
  void showServerRows(table, ids);
}

/** What has happened, and what isn't taken for it. */
function wordsFor(
  replaces: AnyRow | null,
  yields: boolean,
  reason: string,
  changes: readonly string[],
): string {
  const words = !replaces ? 'closed' : yields ? 'taken' : 'passed';
  return translator(`utils.alerts.messages.${words}meanwhile`, { reason, change: changes.join('\n\n') });
}

/**
 * Settles when the person has answered, and what was chosen is done; with false when he has left instead. Where nothing is
 * left to decide, he only reads it: what waits for his word holds back all that he does with the row afterwards.
 */
async function ask(
  message: string,
  letGo: () => Promise<void>,
  { mayWait = true, retry }: { mayWait?: boolean; retry?: (() => Promise<void>) | undefined } = {},
): Promise<boolean> {
  const action = (name: 'close' | 'discard' | 'retry') => translator(`utils.alerts.actions.${name}`);
  const close = { text: action('close') };
  const remove: AlertButton = mayWait
    ? { text: action('discard'), style: 'destructive' }
    : { text: translator('global.ok') };
  const again = { text: action('retry') };
  const buttons = [...(mayWait ? [close] : []), remove, ...(retry ? [again] : [])];
  const pressed = await askOwner(translator('utils.alerts.title.posterror'), message, buttons);
  if (pressed === remove) await discard(letGo);
  if (pressed === again) await retry?.();
  return pressed !== null;
}

/** A ticket that is still to be sent tells of them itself (`tellSignedElsewhere`). */
async function areOnOwnTicket(refused: readonly Refused[]): Promise<boolean> {
  const rows = await Promise.all(refused.map(({ table, record }) => table.getEntity(record.entityID)));
  const tickets = rows.map((row) => tables.POST.getEntity((row as AnyRow | null)?.serviceTicketID));
  return (await Promise.all(tickets)).every(Boolean);
}

/** Of changes that are refused for the same reason. */
async function askAboutChanges(refused: readonly Refused[]): Promise<boolean> {
  if (refused.length === 0) return true;
  const [{ record, table, changes, replaces, yields }] = refused as [Refused];
  const ids = refused.map((each) => each.record.entityID);
  const { dbFileName } = databaseService;
  // What came of the changes elsewhere follows from what the office has instead.
  await showServerRows(table, ids);
  // Somebody else may have signed in meanwhile.
  if (databaseService.dbFileName !== dbFileName) return false;
  const letGo = () => letChangesGo(refused);
  // Who only wanted it to lead there no longer has that.
  if (replaces && (changes.entityID === null || (await areOnOwnTicket(refused)))) {
    await discard(letGo);
    return true;
  }
  const described = await Promise.all(
    refused.map((each) => describeChange(table, each.record.entityID, each.changes)),
  );
  const insist = async () => {
    await dropReplaces(refused);
    await sendAgain(table, ids);
  };
  const message = wordsFor(replaces, yields, record.message, described);
  return ask(message, letGo, yields ? { retry: insist } : { mayWait: false });
}

/** Of a row that was saved whole, such as a draft. */
async function askAboutCreation({ id, entityType, entityID, message }: ClosedRecord): Promise<boolean> {
  const table = getTableByName(entityType);
  const text = (await tables.POST.getEntity(id))?.postBody;
  if (!text || !table) return true;
  void showServerRows(table, [entityID]);
  const body = readBody(text) ?? {};
  const replaces = isRecord(body.replaces) ? body.replaces : null;
  const row = (await table.getEntity(entityID)) as AnyRow | null;
  const state = table.states.find(({ column }) => replaces && column in replaces);
  const reason = state?.forAll ? translator(state.forAll) : message;
  const letGo = () => letCreationGo(id, entityID, body);
  // Who has deleted his draft has nothing that he could submit.
  if (replaces && isTrue(row?.deleted)) {
    const deletion = await describeChange(table, entityID, { deleted: 1 });
    return ask(wordsFor(replaces, false, message, [deletion]), letGo, { mayWait: false });
  }
  return ask([await titleOf(table, row), reason].filter(Boolean).join('\n\n'), letGo, {
    retry: replaces ? undefined : () => sendAgain(table, [entityID]),
  });
}

async function discard(letGo: () => Promise<void>): Promise<void> {
  try {
    await letGo();
    tables.PATCH.publish();
  } catch (failure) {
    reportDatabaseError(`A change could not be let go: ${messageOf(failure, 'PATCH')}`);
    showAutoDismissAlert(translator('global.error'), translator('utils.alerts.messages.savefailed'));
  }
}

/** The first with those that stay refused for the same reason, whatever the person says: he has read it of all at once. */
async function readAlike(first: ClosedRecord, records: readonly ClosedRecord[]): Promise<Refused[]> {
  const refused = await readRefused(first);
  if (!refused || refused.yields) return refused ? [refused] : [];
  const others = await Promise.all(
    records
      .filter((one) => one !== first && one.kind === 'change')
      .filter(({ entityType, message }) => entityType === first.entityType && message === first.message)
      .map(readRefused),
  );
  return [refused, ...others.filter((other) => other !== null && !other.yields)] as Refused[];
}

/**
 * What people have saved of rows that others have closed meanwhile: the rows show what the server has, and the person reads what
 * each change was, and decides what becomes of it. Until then it stays queued. One question at a time: an answer may
 * have the others sent again, and taken.
 */
async function askAboutClosedChanges(): Promise<void> {
  if (isAsking) return;
  isAsking = true;
  try {
    for (;;) {
      const remade = (await readRemade()).map(({ id }) => id);
      const open = (await KorvaneNativePost.getClosedRecords()).filter(
        (record) =>
          !asked.has(questionOf(record)) && (record.kind === 'change' || !remade.includes(record.entityID)),
      );
      const [next] = open;
      if (!next) {
        if (await settleDeleted()) continue;
        return;
      }
      const refused = next.kind === 'change' ? await readAlike(next, open) : [];
      const questions = [next, ...refused.map(({ record }) => record)].map(questionOf);
      for (const question of questions) asked.add(question);
      if (await (next.kind === 'change' ? askAboutChanges(refused) : askAboutCreation(next))) continue;
      // It comes again with the person.
      for (const question of questions) asked.delete(question);
      return;
    }
  } finally {
    isAsking = false;
  }
}

/** From now on the person is asked after each upload that needs it. */
export function followRefusals(): void {
  uploadEvents.addListener('refused', () => {
    askAboutClosedChanges().catch((failure: unknown) => {
      // Else the person has just left.
      if (Database.isReady()) reportDatabaseError(messageOf(failure, 'closedChanges'));
    });
  });
  // Whoever asks for an upload hears of all of them again.
  uploadEvents.addListener('wanted', () => asked.clear());
}
