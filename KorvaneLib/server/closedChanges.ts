import dayjs from 'dayjs';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { APPROVED, REJECTED, SUBMITTED, UNSUBMITTED } from '@/app/constants/timers';
import { translator, type TextKey } from '@/app/strings/translator';
import { KorvaneNativePost } from '@/KorvaneLib/bridges/KorvaneNativePost';
import { NativeDatabase } from '@/KorvaneLib/bridges/NativeDatabase';
import { type AnyRow, isTrue } from '@/KorvaneLib/Database/conversions';
import type { ColumnDefinition } from '@/KorvaneLib/Database/columns';
import { Database } from '@/KorvaneLib/Database/Database';
import { messageOf, reportDatabaseError } from '@/KorvaneLib/Database/failures';
import {
  getTableByEntityTypeID,
  getTableByName,
  inTransaction,
  tables,
} from '@/KorvaneLib/Database/registry';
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
import { fetchTables } from './downloads';
import { sendEverything, uploadEvents } from './uploadLoop';

const labels: Readonly<Record<string, TextKey>> = {
  start: 'scenes.reliability.workordersfilters.start',
  end: 'scenes.reliability.workordersfilters.end',
  notes: 'scenes.time.notes',
  status: 'utils.filters.status',
  description: 'utils.taskdetailformatter.description',
  instructions: 'utils.taskdetailformatter.instructions',
  quantity: 'utils.taskdetailformatter.quantity',
  deleted: 'utils.alerts.messages.deletion',
  entityID: 'scenes.common.addasset.linkto',
};

const timerStatuses: Readonly<Record<number, TextKey>> = {
  [UNSUBMITTED]: 'scenes.time.status.pending',
  [SUBMITTED]: 'scenes.time.status.submitted',
  [APPROVED]: 'scenes.time.status.approved',
  [REJECTED]: 'scenes.time.status.rejected',
};

/** What nobody has typed or chosen. */
const UNTYPED = ['updatedOn', 'updatedByID', 'createdOn', 'entityTypeID', 'identifierTypeID'];

/** "specialInstructions": "Special instructions". Most columns are called what their fields are. */
const inWords = (column: string) =>
  column
    .replace(/ID$/, '')
    .replace(/([a-z])([A-Z])/g, (_, end: string, start: string) => `${end} ${start.toLowerCase()}`)
    .replace(/^./, (first) => first.toUpperCase());

const nameIn = (row: AnyRow | null): string | null => {
  const name = row && (row.name ?? row.description);
  return typeof name === 'string' && name ? name : null;
};

/** "completedByEmployeeID" names an employee. */
const namesRowOf = (columnName: string, { type, modelObject }: Table): boolean =>
  Boolean(modelObject) && columnName.toLowerCase().endsWith(type.primaryKey.toLowerCase());

const shownTime = (time: unknown, format = 'MM/DD/YYYY h:mm A') => dayjs(time as string).format(format);

/** By which the person knows the row again. */
function titleOf({ tableName }: Table, row: AnyRow | null): string | null {
  if (tableName !== 'Timers' || !row?.start) return nameIn(row);
  return `${shownTime(row.start)} – ${row.end ? shownTime(row.end, 'h:mm A') : ''}`;
}

/** The table of the rows that a column names. */
const ownerOf = (columnName: string, row: AnyRow): Table | undefined =>
  columnName === 'entityID'
    ? getTableByEntityTypeID(Number(row.entityTypeID))
    : (Object.values(tables) as Table[])
        .filter((table) => namesRowOf(columnName, table))
        .sort((one, other) => other.type.primaryKey.length - one.type.primaryKey.length)[0];

async function nameOf(owner: Table | undefined, id: string): Promise<string | null | undefined> {
  const row = (await owner?.getEntity(id)) as AnyRow | null | undefined;
  return row && (nameIn(row) ?? owner!.getDisplayName(row));
}

async function valueText(table: Table, column: ColumnDefinition, row: AnyRow): Promise<string> {
  const value = row[column.columnName];
  if (value === null || value === undefined || value === '') return '–';
  if (table.tableName === 'Timers' && column.columnName === 'status') {
    const status = timerStatuses[Number(value)];
    if (status) return translator(status);
  }
  switch (column.columnType[0]) {
    case 'BOOLEAN':
      return translator(isTrue(value) ? 'global.yes' : 'global.no');
    case 'DATETIME':
      return shownTime(value);
    case 'UNIQUEIDENTIFIER':
      return (await nameOf(ownerOf(column.columnName, row), String(value))) || '…';
    case 'ARRAY':
      return Array.isArray(value) ? String(value.length) : '…';
    default:
      return String(value);
  }
}

/** A line for each value that the person has changed, under the name of what it belongs to. */
async function describeChange(table: Table, id: string, changes: AnyRow): Promise<string> {
  const stored = (await table.getEntity(id)) as AnyRow | null;
  const lines = table.columnDefinitions
    .filter(({ columnName }) => columnName in changes && !UNTYPED.includes(columnName))
    .filter(({ columnName }) => !columnName.endsWith('IANA'))
    .map(async (column) => {
      const { columnName } = column;
      const label = labels[columnName];
      const name = label ? translator(label) : inWords(columnName);
      return `${name}: ${await valueText(table, column, { ...stored, ...changes })}`;
    });
  const title = titleOf(table, stored);
  return [...(title ? [title] : []), ...(await Promise.all(lines))].join('\n');
}

/** The row itself has been noted by the upload. What was changed beside it may be another when it has come. */
async function fetchAnew(table: Table, id: string): Promise<void> {
  const before = await table.changedBeside(id);
  await fetchTables([table]);
  const rows = [...before, ...(await table.changedBeside(id))];
  await databaseService.transaction(async (operations) => {
    for (const { tableName, id: rowID } of rows) await askForRow(operations, tableName, rowID);
  });
  await fetchTables(rows.flatMap(({ tableName }) => getTableByName(tableName) ?? []));
}

const showServerRows = (table: Table, id: string): Promise<void> =>
  fetchAnew(table, id).catch((failure: unknown) => reportDatabaseError(messageOf(failure, 'closedChanges')));

/** The changes that the person has been asked about, and may have left as they are for now. */
const asked = new Set<string>();
let isAsking = false;

/** A later edit of the same row is worth another question, and so is a draft that is saved again. */
const questionOf = ({ id, modDate, edits }: ClosedRecord): string => `${id}|${modDate}|${edits}`;

const changesIn = (body: AnyRow): AnyRow =>
  isRecord(body.patch) && isRecord(body.patch.changes) ? body.patch.changes : {};

/**
 * It alone: later changes of the same row have their own turn, and other rows aren't concerned. But whoever made them took
 * the row to have come so far by this one, and knew no more of the others than it did.
 */
async function letChangeGo(
  table: Table,
  { id: patchID, entityID }: ClosedRecord,
  replaces: AnyRow | null,
): Promise<void> {
  const known = { ...((await table.getEntity(entityID)) as AnyRow | null), ...replaces };
  await inTransaction(async ({ PATCH }) => {
    await PATCH.db.updateEntities('PATCH', sql`DELETE FROM PATCH WHERE patchID = ${patchID}`);
    if (!replaces) return;
    const later = await PATCH.db.getData2<{ patchID: string; changes: string }>(
      'PATCH',
      sql`SELECT patchID, changes FROM PATCH WHERE entityID = ${entityID}`,
    );
    for (const record of later) {
      const replaced = replacedBy(table.statesOf(known), known, changesIn(readBody(record.changes) ?? {}));
      if (replaced)
        await PATCH.db.updateEntities(
          'PATCH',
          sql`UPDATE PATCH SET changes = json_set(changes, '$.replaces', json(${JSON.stringify(replaced)}))
            WHERE patchID = ${record.patchID}`,
        );
    }
  });
}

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
const insist = (patchID: string): Promise<void> =>
  NativeDatabase.updateEntitiesByQuery(
    'PATCH',
    sql`UPDATE PATCH SET changes = json_remove(changes, '$.replaces') WHERE patchID = ${patchID}`,
  );

/** What the person reads: what has happened, and what isn't taken for it. */
async function wordsFor(
  table: Table,
  { kind, entityID, message: reason }: ClosedRecord,
  row: AnyRow | null,
  { replaces, changes, yields }: { replaces: AnyRow | null; changes: AnyRow; yields: boolean },
): Promise<string> {
  // Who has deleted his draft has nothing that he could submit.
  if (kind === 'change' || isTrue(row?.deleted)) {
    const words = !replaces ? 'closed' : yields ? 'taken' : 'passed';
    const change = await describeChange(table, entityID, kind === 'change' ? changes : { deleted: 1 });
    return translator(`utils.alerts.messages.${words}meanwhile`, { reason, change });
  }
  const state = table.states.find(({ column }) => replaces && column in replaces);
  const name = row && (nameIn(row) ?? (await table.describe(row)));
  return [name, state?.forAll ? translator(state.forAll) : reason].filter(Boolean).join('\n\n');
}

/** Settles when the person has answered, and what was chosen is done; with false when he has left instead. */
async function ask(closed: ClosedRecord): Promise<boolean> {
  const { kind, id, entityID } = closed;
  const isChange = kind === 'change';
  const table = getTableByName(closed.entityType);
  const text = isChange
    ? (await tables.PATCH.getEntity(id))?.changes
    : (await tables.POST.getEntity(id))?.postBody;
  if (!text || !table) return true;
  // Nobody waits for it: an upload goes before each download, and this may be that one.
  void showServerRows(table, entityID);
  const body = readBody(text) ?? {};
  const changes = changesIn(body);
  const replaces = isRecord(body.replaces) ? body.replaces : null;
  const letGo = async () => {
    if (!isChange) return letCreationGo(id, entityID, body);
    await letChangeGo(table, closed, replaces);
    await table.takeBack(entityID, changes);
  };
  // Who only wanted it to lead there no longer has that.
  if (replaces && changes.entityID === null) {
    await discard(letGo);
    return true;
  }
  const [close, remove, retry] = (['close', 'discard', 'retry'] as const).map((action): AlertButton => ({
    text: translator(`utils.alerts.actions.${action}`),
    ...(action === 'discard' && { style: 'destructive' }),
  }));
  const row = (await table.getEntity(entityID)) as AnyRow | null;
  const yielding = table.statesOf(row ?? {}).filter((state) => state.yields);
  const yields = Object.keys(replaces ?? {}).every((name) => yielding.some(({ column }) => column === name));
  const pressed = await askOwner(
    translator('utils.alerts.title.posterror'),
    await wordsFor(table, closed, row, { replaces, changes, yields }),
    [close!, remove!, ...(yields ? [retry!] : [])],
  );
  if (pressed === remove) await discard(letGo);
  if (pressed === retry) {
    if (isChange) await insist(id);
    await sendEverything();
    // Taken now, it still has to show.
    void showServerRows(table, entityID);
  }
  return pressed !== null;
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
      const records = await KorvaneNativePost.getClosedRecords();
      const next = records.find(
        (record) =>
          !asked.has(questionOf(record)) && (record.kind === 'change' || !remade.includes(record.entityID)),
      );
      if (next) {
        asked.add(questionOf(next));
        if (await ask(next)) continue;
        // It comes again with the person.
        asked.delete(questionOf(next));
        return;
      } else if (!(await settleDeleted())) return;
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
