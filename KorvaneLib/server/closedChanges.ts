import { showAutoDismissAlert } from '@/app/constants/alerts';
import { Refusal } from '@/app/constants/refusal';
import { UNSUBMITTED } from '@/app/constants/timers';
import { translator } from '@/app/strings/translator';
import { KorvaneNativePost } from '@/KorvaneLib/bridges/KorvaneNativePost';
import { NativeDatabase } from '@/KorvaneLib/bridges/NativeDatabase';
import { type AnyRow, isTrue } from '@/KorvaneLib/Database/conversions';
import { Database } from '@/KorvaneLib/Database/Database';
import { messageOf, reportDatabaseError } from '@/KorvaneLib/Database/failures';
import { inList } from '@/KorvaneLib/Database/fragments';
import { getTableByName, inTransaction, tables } from '@/KorvaneLib/Database/registry';
import { decides, findPassed, replacedBy, type State } from '@/KorvaneLib/Database/states';
import { isChange, type Table } from '@/KorvaneLib/Database/Table';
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

interface Row {
  table: Table;
  id: string;
}

/**
 * The rows themselves have been noted by the upload. What was changed beside them may be others when they have come. Gives
 * whether they have.
 */
async function fetchAnew(rows: readonly Row[]): Promise<boolean> {
  const readBeside = async () =>
    (await Promise.all(rows.map(({ table, id }) => table.changedBeside(id)))).flat();
  const before = await readBeside();
  const haveCome = await fetchTables([...new Set(rows.map(({ table }) => table))]);
  const beside = [...before, ...(await readBeside())];
  await databaseService.transaction(async (operations) => {
    for (const { tableName, id } of beside) await askForRow(operations, tableName, id);
  });
  await fetchTables(beside.flatMap(({ tableName }) => getTableByName(tableName) ?? []));
  return haveCome;
}

const showServerRows = (rows: readonly Row[]): Promise<boolean> =>
  fetchAnew(rows).catch((failure: unknown) => {
    reportDatabaseError(messageOf(failure, 'closedChanges'));
    return false;
  });

/** The changes that the person has been asked about, and may have left as they are for now. */
const asked = new Set<string>();
let isAsking = false;

/** A later edit of the same row is worth another question, and so is a draft that is saved again. */
const questionOf = ({ id, modDate, edits }: ClosedRecord): string => `${id}|${modDate}|${edits}`;

const changesIn = (body: AnyRow): AnyRow =>
  isRecord(body.patch) && isRecord(body.patch.changes) ? body.patch.changes : {};

/** What isn't taken of one row: the refused record, with the later changes that the same refusal awaits. */
interface Refused extends Row {
  record: ClosedRecord;
  /** With what is left of each, where not all of it was refused. None for a new row. */
  patches: { patchID: string; rest: AnyRow | null }[];
  /** What isn't taken of all of them together. */
  changes: AnyRow;
  /** How far the row had come for the person, if that is why. */
  replaces: AnyRow | null;
  /** Who has read why may insist. */
  yields: boolean;
  /** The hours that were split off these: they would stand beside the whole. */
  parts: string[];
}

/** What a record changes beside what these states close; nothing if that is none of it, or all. */
function restOf(body: AnyRow, states: readonly State[]): AnyRow | null {
  const closing = states.filter((state) => decides(state, changesIn(body)));
  const changes = Object.entries(changesIn(body));
  const others = changes.filter(([column]) => !closing.some(({ closes }) => closes.includes(column)));
  const left = Object.fromEntries(others);
  if (others.length === changes.length || !isChange(left)) return null;
  const { replaces: _, ...rest } = body;
  return { ...rest, patch: { ...(body.patch as AnyRow), changes: left } };
}

/** Null once it is no longer queued. */
async function readRefused(record: ClosedRecord): Promise<Refused | null> {
  const { kind, entityType, entityID: id } = record;
  const table = getTableByName(entityType);
  if (!table) return null;
  if (kind !== 'change') {
    const isQueued = await tables.POST.getEntity(record.id);
    return (
      isQueued && { record, table, id, patches: [], changes: {}, replaces: null, yields: false, parts: [] }
    );
  }
  const queued = await tables.PATCH.db.getData2<{ patchID: string; changes: string }>(
    'PATCH',
    sql`SELECT patchID, changes FROM PATCH WHERE entityID = ${id} AND entityType = ${entityType}
      ORDER BY autoIncrementingRownumber`,
  );
  const first = queued.findIndex(({ patchID }) => patchID === record.id);
  if (first < 0) return null;
  const records = queued
    .slice(first)
    .map(({ patchID, changes }) => ({ patchID, body: readBody(changes) ?? {} }));
  const { replaces: seen } = records[0]!.body;
  const replaces = isRecord(seen) ? seen : null;
  // Whoever made the later ones took the row to have come so far by this one, and knew no more of the others than it did.
  const known: AnyRow = { ...((await table.getEntity(id)) as AnyRow | null), ...replaces };
  const states = table.statesOf(known);
  const ownChanges = changesIn(records[0]!.body);
  const buildsOnIt = ({ replaces: own }: AnyRow) =>
    isRecord(own) && Object.keys(own).some((column) => column in ownChanges);
  const refused = records.filter(
    ({ body }, index) =>
      index === 0 || !replaces || replacedBy(states, known, changesIn(body)) || buildsOnIt(body),
  );
  const reached = states.filter(({ column }) => replaces && column in replaces);
  const yields = Object.keys(replaces ?? {}).every((name) =>
    reached.some((state) => state.yields && state.column === name),
  );
  // What somebody else has decided is all that goes where there is nothing left to decide.
  const decided = yields ? [] : reached;
  const patches = refused.map(({ patchID, body }) => ({ patchID, body, rest: restOf(body, decided) }));
  const changes: AnyRow = {};
  for (const { body, rest } of patches)
    for (const [column, value] of Object.entries(changesIn(body)))
      if (!rest || !(column in changesIn(rest))) changes[column] = value;
  const parts = refused.flatMap(({ body }) => (Array.isArray(body.parts) ? body.parts.map(String) : []));
  return { record, table, id, patches, changes, replaces, yields, parts };
}

/** With all that it brings, such as the answers of a form: these rows come as the office has them, or not at all. */
async function letCreationGo({ id: postID, entityID }: ClosedRecord): Promise<void> {
  const text = (await tables.POST.getEntity(postID))?.postBody;
  const rows = rowsInBody(readBody(text), databaseService.schema);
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

/**
 * With all that came of them elsewhere, and those of these parts that would stand beside the others' hours. Other changes of
 * these rows have their own turn.
 */
async function letGo(
  refused: readonly Refused[],
  parts = refused.flatMap((one) => one.parts),
): Promise<void> {
  await inTransaction(async (within) => {
    for (const { table, id, patches, changes } of refused) {
      for (const { patchID, rest } of patches)
        await within.PATCH.db.updateEntities(
          'PATCH',
          rest
            ? sql`UPDATE PATCH SET changes = ${JSON.stringify(rest)} WHERE patchID = ${patchID}`
            : sql`DELETE FROM PATCH WHERE patchID = ${patchID}`,
        );
      await table.within(within).afterRefusal(id, changes);
    }
    const { Timers } = within;
    for (const timerID of parts) {
      const part = await Timers.getEntity(timerID);
      // Also where it was submitted with the whole. What is only planned takes nobody's hours.
      const standsBeside =
        part &&
        (await Timers.overlapsStored(
          { ...part, status: UNSUBMITTED },
          ({ start, status }) => Boolean(start) || status !== UNSUBMITTED,
        ));
      if (standsBeside && !(await Timers.whyClosed(timerID))) await Timers.deleteTimer(part);
    }
  });
  for (const { record } of refused) if (record.kind !== 'change') await letCreationGo(record);
  if (refused.some(({ patches }) => patches.some(({ rest }) => rest))) void sendAgain(refused);
}

/** The person has read what is there now, and replaces that. */
const dropReplaces = (refused: readonly Refused[]): Promise<void> =>
  NativeDatabase.updateEntitiesByQuery(
    'PATCH',
    sql`UPDATE PATCH SET changes = json_remove(changes, '$.replaces')
      WHERE patchID IN (${inList(refused.flatMap(({ patches }) => patches.map(({ patchID }) => patchID)))})`,
  );

async function sendAgain(rows: readonly Row[]): Promise<void> {
  await sendEverything();
  // Taken now, it still has to show.
  void showServerRows(rows);
}

/** Whether the row takes the change from nobody, whatever he knows. */
async function isClosed({ table, id, changes, replaces }: Refused): Promise<boolean> {
  if (!replaces) return true;
  try {
    await table.refuseIfClosed(id, changes);
    return false;
  } catch (failure) {
    if (failure instanceof Refusal) return true;
    throw failure;
  }
}

/**
 * Settles when the person has answered, and what was chosen is done; with false when he has left instead. Where nothing is
 * left to decide, he only reads it: what waits for his word holds back all that he does with the row afterwards.
 */
async function ask(
  message: string,
  discard: () => Promise<void>,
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
  if (pressed === remove) await settle(discard);
  if (pressed === again) await retry?.();
  return pressed !== null;
}

/**
 * Who only wanted it to lead there no longer has that, and who has done the same as the other one has nothing to decide. A
 * ticket that is still to be sent tells itself (`settleSigned`).
 */
async function isSettled({ table, id, changes, replaces }: Refused, isFresh: boolean): Promise<boolean> {
  if (!replaces) return false;
  if (changes.entityID === null) return true;
  const row = (await table.getEntity(id)) as AnyRow | null;
  const isSame = row && !findPassed(row, replaces, changes);
  if (isFresh && isSame && !isChange(table.changesOf(row, { ...row, ...changes }))) return true;
  return Boolean(await tables.POST.getEntity(row?.serviceTicketID as string));
}

const wasDeleted = async ({ table, id, changes }: Refused): Promise<boolean> =>
  !('deleted' in changes) && isTrue(((await table.getEntity(id)) as AnyRow | null)?.deleted);

const describe = async ({ table, id, record, changes }: Refused): Promise<string | null> =>
  record.kind === 'change'
    ? describeChange(table, id, changes)
    : titleOf(table, (await table.getEntity(id)) as AnyRow | null);

/** About all that is refused for one reason. */
async function askAboutRefused(records: readonly ClosedRecord[]): Promise<boolean> {
  const read = (await Promise.all(records.map(readRefused))).filter((one) => one !== null);
  if (read.length === 0) return true;
  const { dbFileName } = databaseService;
  // What came of the changes elsewhere follows from what the office has instead.
  const isFresh = await showServerRows(read);
  // Somebody else may have signed in meanwhile.
  if (databaseService.dbFileName !== dbFileName) return false;
  const settled = await Promise.all(read.map((one) => isSettled(one, isFresh)));
  if (settled.some(Boolean)) await settle(() => letGo(read.filter((_, index) => settled[index])));
  const refused = read.filter((_, index) => !settled[index]);
  if (refused.length === 0) return true;
  const insist = async () => {
    await dropReplaces(refused);
    await sendAgain(refused);
  };
  // Of what somebody else has deleted there is nothing that the office could allow.
  const isGone = (await Promise.all(refused.map(wasDeleted))).every(Boolean);
  const mayInsist = !isGone && refused.every(({ yields }) => yields);
  const mayWait = mayInsist || (!isGone && refused.some(({ replaces }) => !replaces));
  const closed = mayWait && (await Promise.all(refused.map(isClosed))).some(Boolean);
  const words = closed ? 'closed' : mayInsist ? 'taken' : 'passed';
  const described = (await Promise.all(refused.map(describe))).filter((one) => one !== null);
  // A new tag says no more than whose it is, and so does the change beside it.
  const told = described.filter((one) => !described.some((other) => other !== one && other.startsWith(one)));
  const message = translator(`utils.alerts.messages.${words}meanwhile`, {
    reason: records[0]!.message,
    change: told.join('\n\n'),
  });
  return ask(message, () => letGo(refused, isGone ? [] : undefined), {
    mayWait,
    retry: words === 'taken' ? insist : undefined,
  });
}

/** Of a draft that somebody has submitted meanwhile. */
async function askAboutDraft(record: ClosedRecord): Promise<boolean> {
  const id = record.entityID;
  const table = getTableByName(record.entityType)!;
  void showServerRows([{ table, id }]);
  const row = (await table.getEntity(id)) as AnyRow | null;
  const discard = () => letCreationGo(record);
  // Who has deleted his draft has nothing that he could submit.
  if (isTrue(row?.deleted)) {
    const change = await describeChange(table, id, { deleted: 1 });
    const words = { reason: record.message, change };
    return ask(translator('utils.alerts.messages.passedmeanwhile', words), discard, { mayWait: false });
  }
  const forAll = table.states.find((state) => state.forAll)?.forAll;
  const reason = forAll ? translator(forAll) : record.message;
  return ask([await titleOf(table, row), reason].filter(Boolean).join('\n\n'), discard);
}

async function settle(discard: () => Promise<void>): Promise<void> {
  try {
    await discard();
    tables.PATCH.publish();
  } catch (failure) {
    reportDatabaseError(`A change could not be let go: ${messageOf(failure, 'PATCH')}`);
    showAutoDismissAlert(translator('global.error'), translator('utils.alerts.messages.savefailed'));
  }
}

async function isDraft({ id, kind }: ClosedRecord): Promise<boolean> {
  const text = kind === 'change' ? null : (await tables.POST.getEntity(id))?.postBody;
  return isRecord(readBody(text)?.replaces);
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
      const drafts = await Promise.all(open.map(isDraft));
      // An entry with its links, or the hours of a crew: the person reads it of all at once.
      const alike = open.filter(({ message }, index) => message === next.message && !drafts[index]);
      const records = drafts[0] ? [next] : alike;
      const questions = records.map(questionOf);
      for (const question of questions) asked.add(question);
      if (await (drafts[0] ? askAboutDraft(next) : askAboutRefused(records))) continue;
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
