/*
 * Turns one received message into changes to a company's rows and stores them inside a single
 * transaction. A message of kind 'change' patches one existing row, while the other kinds bring
 * whole rows, each merged onto what is stored under its identifier. Every change is built first as
 * a pair of `before` and `after`, then checked and put in turn, and the effects run over the whole
 * set last. A `Refusal` thrown along the way ends the work. `reviewTimers` takes no message: it
 * goes through the stored time entries and settles those that were submitted.
 */
import { APPROVED, REJECTED, SUBMITTED } from '@/app/constants/timers';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { crossedGroups } from '@/KorvaneLib/Database/groups';
import { findPassed } from '@/KorvaneLib/Database/states';
import { listByTable, lists, type ListName } from './catalogue';
import { listOfBodyKey, type Company, type Row } from './Company';
import { applyEffects } from './effects';
import { now, type Change } from './effects/Change';
import { isRecord } from './http';
import { countedValues, editedLists, laterReadings } from './listEdits';
import { reviewedRows } from './reviewedAssets';
import { isSubmittedTwice } from './submittedTwice';
import type { ReceivedMessage } from './transfers';

/** Why a message can't be taken, in words for the person who sent it. */
export class Refusal extends Error {
  /**
   * `closed` is true where the stored data has moved on (approved, submitted, deleted), and stays
   * false where the message itself is at fault, such as a missing body or an end before the start.
   */
  constructor(
    message: string,
    /** The row takes no changes any more. */
    readonly closed = false,
  ) {
    super(message);
  }
}

/** Applies a message wholly or, throwing a `Refusal`, not at all. */
export function applyMessage(company: Company, message: ReceivedMessage): void {
  // The loop puts rows one by one, so a refusal at the third change comes after two were stored.
  // All or nothing therefore depends on this call.
  company.transaction(() => {
    // Each `before` is read ahead of the first put. Two rows with the same identifier in one
    // message are both merged onto the old state, not onto each other.
    const changes = message.kind === 'change' ? [changeOf(company, message)] : creationsOf(company, message);
    for (const change of changes) {
      // Checking right before each put, rather than all at once, lets the lookups in `check` run
      // after the message's earlier rows were stored.
      check(company, change);
      company.put(change.list, change.after, message.userID);
    }
    applyEffects(company, changes);
  });
}

/**
 * For a file the body is itself the row. Otherwise each key that names a list and holds an array
 * gives its rows, and other keys are passed over: arrays of two rows and one row make three
 * changes.
 */
function creationsOf(company: Company, message: ReceivedMessage): Change[] {
  const { kind, type, body, entityType, entityID, userID } = message;
  if (!isRecord(body)) throw new Refusal('The record has no body.');
  const rows: [ListName, unknown][] =
    kind === 'file'
      ? [['files', body]]
      : Object.entries(body).flatMap(([key, value]) => {
          const list = listOfBodyKey(key);
          return list && Array.isArray(value) ? value.map((row): [ListName, unknown] => [list, row]) : [];
        });
  // Counted before the reviewed rows are added, so those can't carry a message on their own.
  if (rows.length === 0) throw new Refusal(`"${type}" brings no rows.`);
  rows.push(...reviewedRows(body));
  return rows.map(([list, row]) => {
    const id = isRecord(row) ? row[lists[list].key] : null;
    if (!isRecord(row) || typeof id !== 'string' || !id)
      throw new Refusal(`A row of ${list} has no identifier.`);
    const before = company.findToChange(list, id, userID);
    // Only the row that the message is about is refused when somebody has gone further with it.
    // For the rows beside it, `findPassed` below merely keeps the stored state, and the rest of
    // the message still goes through.
    const isOwn = list === listByTable(entityType) && isSameID(id, entityID);
    if (before && isOwn) refusePassed(company, before, body.replaces, row);
    const isMade = before && body.ifMissing === true;
    if (isMade && before.deleted) throw new Refusal('This was deleted in the meantime.', true);
    // Another device has made it already, or somebody has gone further with it: what has become of it stays.
    const isOthers = isMade || (before && findPassed(before, asRecord(body.replaces), row));
    // Keeping the very same object matters, because `check` compares by identity and lets an
    // untouched row pass even under an approved time entry. A merge keeps the columns the message
    // leaves out: stored notes "a" and quantity 2 with a sent quantity 3 give "a" and 3. For a new
    // row `before` adds nothing.
    const after = isOthers ? before : { ...before, ...row };
    return { list, before, after, userID };
  });
}

function changeOf(company: Company, { entityType, entityID, body, userID }: ReceivedMessage): Change {
  const {
    patchEntityKey,
    patch,
    lists: edits,
    counts,
    together,
    replaces,
    meters,
  } = isRecord(body) ? body : {};
  const list = listOfBodyKey(String(patchEntityKey)) ?? listByTable(entityType);
  if (!list || !isRecord(patch) || !isRecord(patch.changes)) throw new Refusal('The change has no content.');
  const id = patch.id ?? entityID;
  const before = company.findToChange(list, String(id), userID);
  if (!before) throw new Refusal(`There is no row ${String(id)} in ${list}.`);
  // A link or a tag has come as far as its hours.
  refusePassed(company, timerOf(company, list, before) ?? before, replaces, patch.changes);
  const { key } = lists[list];
  // Only rows that already have the column get the time, so other lists don't gain a column they
  // lack.
  const stamp = 'updatedOn' in before ? { updatedOn: now() } : {};
  // Later spreads win over the raw patch. Each helper works from the stored row and the patch as
  // sent, not from the result of the one before it.
  const changes = {
    ...patch.changes,
    ...editedLists(before, patch.changes, edits),
    ...asSeen(before, patch.changes, together),
    ...countedValues(before, patch.changes, counts),
    ...laterReadings(before, patch.changes, meters),
  };
  // The order counts: the server's time replaces any `updatedOn` in the patch, and the key comes
  // last so that a patch can't give the row another identifier.
  return { list, before, after: { ...before, ...changes, ...stamp, [key]: before[key] }, userID };
}

/** The groups of which somebody else has changed another column than the sender, as the sender saw them. */
function asSeen(before: Row, changes: Row, together: unknown): Row {
  const { groups, seen } = isRecord(together) ? together : {};
  if (!Array.isArray(groups) || !isRecord(seen)) return {};
  const isTheirs = (column: string) => column in seen && !isSameID(seen[column], before[column]);
  const whole = crossedGroups(groups, Object.keys(changes), isTheirs);
  // The sender's new values lie over what they saw, and only columns of the crossed groups remain.
  // Seen start 8 and end 10, a sent end 11 and a stored start 9 give start 8 and end 11, if
  // `crossedGroups` returns both columns.
  return Object.fromEntries(Object.entries({ ...seen, ...changes }).filter(([column]) => whole.has(column)));
}

const APPROVED_TIME = 'An approved time entry can no longer be changed.';

/** What somebody has done, in words for whoever didn't know. */
const passed: Readonly<Record<string, (company: Company, row: Row) => string>> = {
  // An employee who isn't found leaves both names undefined. The filter drops them, and also
  // spares a stray space when just one name is known.
  completedOn: (company, { completedByEmployeeID }) => {
    const { firstName, lastName } = company.find('employees', completedByEmployeeID) ?? {};
    const name = [firstName, lastName].filter(Boolean).join(' ') || 'Somebody else';
    return `${name} has completed this in the meantime.`;
  },
  deleted: (_, { timerID }) =>
    timerID
      ? 'These hours were deleted in the meantime. If they were worked, enter them anew.'
      : 'This was deleted in the meantime.',
  start: () => 'Somebody has changed these hours in the meantime.',
  end: () => 'Somebody else has entered another end in the meantime.',
  entityID: () => 'Somebody has linked this to something else.',
  isSubmitted: () => 'This form was submitted in the meantime.',
  serviceTicketID: () => 'A customer has signed for this in the meantime.',
  status: (_, { status }) =>
    status === APPROVED ? APPROVED_TIME : 'These hours were submitted in the meantime.',
};

const asRecord = (value: unknown): Row | null => (isRecord(value) ? value : null);

/**
 * `findPassed` names the column that stands in the way, and the sentence is made from the stored
 * row. A column without a sentence of its own gets the general one.
 */
function refusePassed(company: Company, before: Row, replaces: unknown, changes: Row): void {
  const column = findPassed(before, asRecord(replaces), changes);
  if (column)
    throw new Refusal(passed[column]?.(company, before) ?? 'This was changed in the meantime.', true);
}

/** The time entry that a row is, or is a part of. */
const timerOf = (company: Company, list: ListName, row: Row): Row | undefined => {
  if (list === 'timers' || list === 'timerAssociations') return company.find('timers', row.timerID);
  return list === 'timeEntryTimerTags' ? company.find('timers', row.timeEntryID) : undefined;
};

function check(company: Company, { list, before, after }: Change): void {
  // For a time entry this reads the status as stored, not as sent, so the message that sets the
  // approval isn't itself stopped. A new entry isn't found and passes.
  if (after !== before && timerOf(company, list, after)?.status === APPROVED)
    throw new Refusal(APPROVED_TIME, true);
  // Only a new answer is held back. One that exists already can still be changed after its parent
  // was deleted.
  if (list === 'messages' && !before && company.find('messages', after.parentMessageID)?.deleted)
    throw new Refusal('The post that you answer was deleted in the meantime.', true);
  if (list !== 'timers') return;
  if (isSubmittedTwice(company, before, after))
    throw new Refusal('Some of this time was submitted already.', true);
  // Compared only when both are set, and an entry may end at the moment it starts.
  if (after.start && after.end && Date.parse(String(after.end)) < Date.parse(String(after.start))) {
    throw new Refusal('A time entry cannot end before it starts.');
  }
}

/** The office looks through submitted time entries: it approves them, unless the note says "reject". */
export function reviewTimers(company: Company, submittedBefore: number): void {
  for (const timer of company.rows('timers') as Row[]) {
    // `submittedBefore` is in milliseconds, like `Date.parse`. An entry updated after that moment
    // is left for a later call.
    if (timer.status !== SUBMITTED || Date.parse(String(timer.updatedOn)) > submittedBefore) continue;
    const status = /reject/i.test(String(timer.notes ?? '')) ? REJECTED : APPROVED;
    company.change('timers', timer.timerID, { status, updatedOn: now() });
  }
}
