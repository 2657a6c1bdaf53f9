/*
 * Runs a signed-in client against a development server and checks what becomes of a person's
 * changes when the same row was closed or altered at the server in the meantime. The usual path is
 * to download a table, cut the connection, change the row on the device, change it at the server
 * through `company`, connect again and read the question that comes up. The button pressed then
 * decides whether the pending changes are dropped, sent again or kept waiting, which shows in the
 * pending count, the device's tables and the server's rows. Uploads and alerts run on their own,
 * so steps are joined by `until` and `told`; without that wait an assertion could run before its
 * cause.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { MessageTypes } from '@/app/constants/hub';
import { APPROVED, REJECTED, SUBMITTED } from '@/app/constants/timers';
import { store } from '@/app/store/store';
import { tenants } from '@/devserver/people';
import type { Row } from '@/devserver/Company';
import type { DevServer } from '@/devserver/startServer';
import { Database } from '@/KorvaneLib/Database/Database';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import { currentAlert } from '@/platform/alerts';
import { forceReachable } from '@/platform/reachability';
import { newUUID } from '@/platform/uuid';
import { pressOnAlert } from '@/testing/pressOnAlert';
import { closeTestServer, openTestServer, signIn, until } from '@/testing/signedInSession';
import { fetchTables } from './downloads';
import Korvane from './Korvane';
import { finishUploads, sendEverything } from './uploadLoop';

/**
 * `inTransaction` hands its callback tables under the same names. Inside such a callback, `Timers`
 * is the transaction's parameter and hides this constant.
 */
const {
  AssociatedProducts,
  Assignments,
  FieldValues,
  FormItem,
  FormSubmission,
  Identifiers,
  Message,
  Tasks,
  Timers,
} = tables;

// Jest ends a test after five seconds by default. These wait for real uploads, downloads and
// delays, several in a row.
jest.setTimeout(60_000);

/**
 * Set before each test, so it may be read inside a test body but not in the `test.each` tables,
 * which are evaluated while the module loads.
 */
let server: DevServer;

// A test that needs another person or tenant signs in again on top of this.
beforeEach(async () => {
  server = await openTestServer();
  await signIn('admin@sample.test', tenants.plant);
});

afterEach(() => closeTestServer(server));

/**
 * Waits for some alert, not for the matching one, and then checks its text once. An earlier
 * question has to be closed first, or its text would be checked in place of the new one. The
 * patterns use `[^]*` because the messages run over several lines, and a dot would stop at a line
 * break.
 */
const told = async (text: RegExp) => {
  await until(() => currentAlert());
  expect(currentAlert()?.message).toMatch(text);
};

test('a time entry that was approved meanwhile shows what was approved, and the person decides about the own changes', async () => {
  const company = server.company(tenants.plant);
  const [{ timerID, end } = {}] = company.rows('timers').filter(({ status, end }) => end && !status);
  const id = String(timerID);
  await Korvane.getData('timers', false);
  await Korvane.getData('tasks', false);
  // A function, because the device's row is replaced while the test runs and has to be read anew
  // at each check.
  const stored = () => Timers.getEntity(id);

  forceReachable(false);
  await Timers.changeEntity(id, { notes: 'Night shift' });
  // The two edits stay two pending changes, hence the count of 2 below, while the question lists
  // the later notes together with the status.
  await Timers.changeEntity(id, { notes: 'Late shift', status: 1 });
  company.change('timers', id, { status: APPROVED, notes: 'Day shift' });
  forceReachable(true);
  await told(/can no longer be changed[^]*Notes: Late shift\nStatus: submitted/);
  await until(async () => (await stored())?.status === APPROVED);
  // The device already shows what was approved although both own changes are still pending. Until
  // the question is answered, the own notes are found in the pending changes and no longer in the
  // row.
  expect(await stored()).toMatchObject({ notes: 'Day shift', end });
  expect(await Database.countPending()).toBe(2);

  // Undecided, it waits, and nobody is asked again but by an own upload.
  pressOnAlert('Close');
  const { taskID } = company.rows('tasks')[0]!;
  await Tasks.changeEntity(String(taskID), { description: 'Mine' });
  // The task makes three pending changes. Back at two, it has gone up past the undecided ones, so
  // a waiting question must not hold up work on other rows.
  await until(async () => (await Database.countPending()) === 2);
  expect(currentAlert()).toBeNull();
  void sendEverything();
  await told(/Notes: Late shift/);
  expect(await stored()).toMatchObject({ notes: 'Day shift', status: APPROVED });

  // A rejected entry takes changes again. The two pending ones now go up without a new decision,
  // and the later notes are what the server ends up with.
  company.change('timers', id, { status: REJECTED });
  pressOnAlert('Close');
  void sendEverything();
  await until(async () => (await Database.countPending()) === 0);
  expect(company.find('timers', id)).toMatchObject({ notes: 'Late shift' });
  await Korvane.getData('timers', true);
  expect(await stored()).toMatchObject({ notes: 'Late shift' });
});

test('a question about own work goes with its person, comes again with him, and never comes while nobody is signed in', async () => {
  const company = server.company(tenants.plant);
  const [{ timerID } = {}] = company.rows('timers').filter(({ status, end }) => end && !status);
  await Korvane.getData('timers', false);
  forceReachable(false);
  await Timers.changeEntity(String(timerID), { notes: 'Mine' });
  company.change('timers', String(timerID), { status: APPROVED });
  forceReachable(true);
  await told(/Notes: Mine/);
  // Signing out takes the question off the screen but leaves the change pending, so the next
  // sign-in can ask again with the same notes.
  await Korvane.logout();
  expect(currentAlert()).toBeNull();

  await signIn('admin@sample.test', tenants.plant);
  await told(/Notes: Mine/);
  pressOnAlert('Close');
  // What is being sent when somebody leaves is refused only afterwards.
  server.faults.add({ kind: 'delay', path: 'MobileAsync/Data/', milliseconds: 300 });
  const sent = sendEverything();
  // Signing out has to happen while the request is under way. The delay of 300 milliseconds keeps
  // it open long enough for that.
  await until(() => store.getState().globalBannerStateReducer.isPostInProgress);
  await Korvane.logout();
  await sent;
  // That no alert comes cannot be waited for, so a late one gets 100 milliseconds to show up
  // before the check. The pending count of 1 then proves that the change was not lost with the
  // session.
  await new Promise((resolve) => setTimeout(resolve, 100));
  expect(currentAlert()).toBeNull();
  expect(await Database.countPending()).toBe(1);
  await signIn('admin@sample.test', tenants.plant);
});

/** Entries that are open at the office, with their links; their person works on the given line item. */
async function openEntries(count: number): Promise<string[]> {
  const company = server.company(tenants.plant);
  const open = company.rows('timers').filter(({ status, end }) => end && !status);
  const ids = open.slice(0, count).map(({ timerID }) => String(timerID));
  for (const timerID of ids) {
    // The link's key is built from the entry's, so `correct` and the checks at the server can name
    // it without a lookup: entry 7 has the link "of 7".
    const link = { timerAssociationID: `of ${timerID}`, timerID, entityTypeID: EntityTypeID.assets };
    company.put('timerAssociations', { ...link, entityID: 'crane', deleted: false });
  }
  // The link exists at the server only until this download. It has to come before the caller cuts
  // the connection, since `correct` changes the device's copy.
  await fetchTables([Timers, tables.TimerAssociations]);
  return ids;
}

/**
 * Changes the entry, its link and its tags in one transaction. The tests below count on that: one
 * answer decides about the notes and the asset together, so splitting this up could leave half a
 * correction behind.
 */
const correct = (id: string, end: string): Promise<void> =>
  inTransaction(async ({ Timers, TimerAssociations, TimeEntryTimerTags }) => {
    await Timers.changeEntity(id, { end, notes: 'Night shift' });
    await TimerAssociations.changeEntity(`of ${id}`, { entityID: 'truck' });
    await TimeEntryTimerTags.saveTimeEntryTimerTagChanges(id, [], [{ timerTagID: 'night' }]);
  });

test('corrected entries that were approved meanwhile are one question, which offers no second try', async () => {
  const company = server.company(tenants.plant);
  const ids = await openEntries(2);
  forceReachable(false);
  for (const id of ids) await correct(id, '2099-03-02T16:00:00+00:00');
  for (const id of ids) company.change('timers', id, { status: APPROVED });
  forceReachable(true);
  // The group has to match twice within one message, so both entries must stand in the same
  // question. Two questions in a row would fail here.
  await told(/approved time entry[^]*(Notes: Night shift[^]*){2}/);
  // An approved entry offers no "Retry", unlike one that was only submitted, as the next test
  // shows.
  expect(currentAlert()!.buttons.map(({ text }) => text)).toEqual(['Close', 'Discard']);
  pressOnAlert('Discard');
  await until(async () => (await Database.countPending()) === 0);
  expect(currentAlert()).toBeNull();
});

test.each([
  ['Discard', 'crane', null],
  ['Retry', 'truck', 'Night shift'],
])(
  'of an entry that was submitted meanwhile, "%s" takes the whole correction',
  async (answer, asset, notes) => {
    // Each case names the button, then the asset and the notes expected at the server. "Discard"
    // leaves crane and null as they were; "Retry" brings truck and "Night shift". The status stays
    // submitted either way.
    const company = server.company(tenants.plant);
    const [id] = await openEntries(1);
    // Empties the notes at the server, so that null after "Discard" proves that nothing of the
    // correction was written.
    company.change('timers', id!, { notes: null });
    forceReachable(false);
    await correct(id!, '2099-03-02T16:00:00+00:00');
    company.change('timers', id!, { status: SUBMITTED, updatedOn: new Date().toISOString() });
    forceReachable(true);
    await told(/submitted in the meantime[^]*End:/);
    pressOnAlert(answer);
    await until(async () => (await Database.countPending()) === 0);
    expect(currentAlert()).toBeNull();
    expect(company.find('timers', id!)).toMatchObject({ status: SUBMITTED, notes });
    expect(company.find('timerAssociations', `of ${id}`)).toMatchObject({ entityID: asset });
  },
);

test('who clocks out of hours that somebody has stopped already keeps the own notes', async () => {
  const company = server.company(tenants.plant);
  const [id] = await openEntries(1);
  const start = '2030-03-02T08:00:00+00:00';
  // Turns a finished entry into a running one, and the download after it lets the device know it
  // as running. Only then is the own end a clock-out and not a correction.
  company.change('timers', id!, { start, end: null });
  await Korvane.getData('timers', true);
  forceReachable(false);
  // End and notes are saved in one change, but only the end clashes. The server keeps 16:00, the
  // own 17:00 is dropped, and the notes still go up.
  await Timers.changeEntity(id!, { end: '2030-03-02T17:00:00+00:00', notes: 'Belt replaced' });
  const end = '2030-03-02T16:00:00+00:00';
  company.change('timers', id!, { end });
  forceReachable(true);
  await told(/entered another end/);
  // The message lists what is not taken. The notes are taken, so naming them would mislead.
  expect(currentAlert()!.message).not.toContain('Belt');
  pressOnAlert('OK');
  await until(async () => (await Database.countPending()) === 0);
  expect(company.find('timers', id!)).toMatchObject({ end, notes: 'Belt replaced' });
  await until(async () => (await Timers.getEntity(id))?.notes === 'Belt replaced');
});

test('an edit of an entry that the office has opened again goes up, with the undecided one before it', async () => {
  const company = server.company(tenants.plant);
  const [{ timerID } = {}] = company.rows('timers').filter(({ status, end }) => end && !status);
  const id = String(timerID);
  await Korvane.getData('timers', false);

  forceReachable(false);
  await Timers.changeEntity(id, { notes: 'Night shift' });
  company.change('timers', id, { status: APPROVED });
  forceReachable(true);
  await told(/Notes: Night shift/);
  pressOnAlert('Close');
  // Open for a moment only: what was saved then is told of too.
  await Timers.saveEntityLocally({ ...(await Timers.getEntity(id))!, status: REJECTED });
  // The line above sets the status on this device, while the server still has the entry approved.
  // This edit is therefore made on a row that looks open and still ends in a question.
  await Timers.changeEntity(id, { notes: 'Late shift' });
  await told(/Notes: Late shift/);
  pressOnAlert('Close');
  company.change('timers', id, { status: REJECTED });
  await Korvane.getData('timers', true);
  // The notes have now been edited three times. Sent in the order they were made, Night shift,
  // Late shift, Early shift, they leave the last one at the server; any other order would leave an
  // older text.
  await Timers.changeEntity(id, { notes: 'Early shift' });
  await until(async () => (await Database.countPending()) === 0);
  expect(company.find('timers', id)).toMatchObject({ notes: 'Early shift' });
});

test('a label that a colleague has linked meanwhile is told of, and keeps what the office has set', async () => {
  const company = server.company(tenants.plant);
  const identifierID = newUUID();
  const code = `https://app.test/r2/${identifierID}`;
  const [mine, theirs] = company.rows('assets').map(({ assetID }) => String(assetID));
  await Korvane.getData('assets', false);
  const printed = { identifierID, code, entityID: null, isPublic: true, lastPrintedOn: '2026-01-01' };
  const atServer = () => company.find('identifiers', identifierID);

  forceReachable(false);
  company.put('identifiers', printed);
  // The label was put at the server after the connection was cut, under a new key, so the device
  // links a code whose row it has never downloaded.
  await Identifiers.linkCode(code, mine!, EntityTypeID.assets);
  company.change('identifiers', identifierID, { entityID: theirs, entityTypeID: EntityTypeID.assets });
  forceReachable(true);
  await told(/linked this to something else[^]*Link To: \S/);
  // `toEqual` also notices fields that should not be there. The refused link must have changed
  // nothing, neither the print date nor whether the label is public.
  expect(atServer()).toEqual({ ...printed, entityID: theirs, entityTypeID: EntityTypeID.assets });
  await until(async () => (await Identifiers.getEntity(identifierID))?.entityID === theirs);

  pressOnAlert('Retry');
  await until(async () => (await Database.countPending()) === 0);
  // Sent again, the own link wins, but what was set when the label was printed has to survive,
  // although the device did not have that row when it made the link.
  expect(atServer()).toMatchObject({ ...printed, entityID: mine });
  await until(async () => (await Identifiers.getEntity(identifierID))?.entityID === mine);

  // Who unlinks what a colleague has linked elsewhere has nothing to decide.
  forceReachable(false);
  await Identifiers.unlinkCode(identifierID, mine!);
  company.change('identifiers', identifierID, { entityID: theirs, entityTypeID: EntityTypeID.assets });
  forceReachable(true);
  // The unlinking was meant for the own asset, and the label no longer points there. The change is
  // dropped without a word and the colleague's link stays.
  await until(async () => (await Identifiers.getEntity(identifierID))?.entityID === theirs);
  await until(async () => (await Database.countPending()) === 0);
  expect(currentAlert()).toBeNull();
  company.change('identifiers', identifierID, { entityID: mine });
  await Korvane.getData('identifiers', true);

  // Once a colleague has taken it off the machine, it is free.
  forceReachable(false);
  await Identifiers.changeEntity(identifierID, { entityID: theirs, entityTypeID: EntityTypeID.assets });
  company.change('identifiers', identifierID, { entityID: null, entityTypeID: null });
  forceReachable(true);
  // Three values meet here: the device last knew `mine`, the server now has null, and the own
  // change asks for `theirs`. Null competes with nothing, so the change goes up without a
  // question.
  await until(async () => (await Database.countPending()) === 0);
  expect(atServer()).toMatchObject({ ...printed, entityID: theirs });
});

test('whoever answers a post that was deleted meanwhile reads so', async () => {
  const company = server.company(tenants.plant);
  const post = String(
    company.rows('messages').find((row) => !row.parentMessageID && !row.deleted)!.messageID,
  );
  await Korvane.getData('messages', false);
  forceReachable(false);
  const { COMMENT } = MessageTypes;
  // A mention is written as an id in brackets followed by a label in brackets. The question must
  // show the label without the id: `A [y_70][P-1]` reads "A P-1".
  const text = '@[x_2630][Jo] and A [y_70][P-1] are ready';
  const reply = await Message.createMessageAndTags('me', text, COMMENT.messageTypeID, null, null, post);
  company.change('messages', post, { deleted: true });
  forceReachable(true);
  await told(/deleted in the meantime[^]*Jo and A P-1 are ready/);
  pressOnAlert('Discard');
  await until(async () => (await Database.countPending()) === 0);
  // The reply never reached the server, so discarding it has to remove the row from the device and
  // not merely bring back an older state.
  expect(await Message.getEntity(reply.messageID)).toBeNull();
});

/**
 * Used for both sides in the second case below. Two completions with the same value still count as
 * a clash, so comparing the values alone would miss it.
 */
const completedOn = '2026-03-02T10:00:00+00:00';

/** What somebody does on this phone without a signal, while a colleague does something else to the same row. */
test.each([
  [
    'tasks',
    Tasks,
    { completedOn: '2026-03-02T12:00:00+00:00' },
    { completedOn },
    /Zoë Brannigan has completed this/,
  ],
  // In the same minute.
  ['tasks', Tasks, { completedOn }, { completedOn }, /Zoë Brannigan has completed this/],
  ['tasks', Tasks, { deleted: true }, { completedOn }, /Zoë Brannigan has completed this[^]*Deleted: Yes/],
  ['workOrders', tables.WorkOrders, { closed: true }, { completedOn }, /has completed this[^]*Closed: Yes/],
  [
    'assignments',
    Assignments,
    { quantity: 20 },
    { serviceTicketID: newUUID() },
    /signed for this[^]*:\n\w.*\nQuantity: 20$/,
  ],
  [
    'timers',
    Timers,
    { end: '2030-03-02T12:00:00+00:00' },
    { end: '2030-03-02T11:00:00+00:00' },
    /entered another end/,
  ],
] as const)(
  'of %s, what is done stays as it is, and who did not know reads so',
  async (list, table, own, theirs, words) => {
    const company = server.company(tenants.main);
    await signIn('lead@sample.test', tenants.main);
    const key = table.type.primaryKey;
    // The first key of `theirs` is the column that closes the row: `completedOn`,
    // `serviceTicketID` or `end`. The search takes a row where it is still empty, and the wait
    // further down ends once it is filled, so this key has to stay first in each case.
    const [column] = Object.keys(theirs);
    const open = company
      .rows(list)
      .find((row) => !row[column!] && !row.deleted && !row.cancelled && !row.status)!;
    const id = String(open[key]);
    // Both ends, 11:00 and 12:00, need a start before them on the same day. It is set before the
    // download so that the device has it too.
    if (list === 'timers') company.change(list, id, { start: '2030-03-02T08:00:00+00:00' });
    await Korvane.getData(list, false);

    forceReachable(false);
    await table.changeEntity(id, own);
    // The task cases expect the colleague's name in the message, so the task has to carry the
    // employee's key. The work order gets none, and its pattern asks for no name.
    const zoe = company.rows('employees').find(({ firstName }) => firstName === 'Zoë');
    company.change(list, id, {
      ...theirs,
      ...(list === 'tasks' && { completedByEmployeeID: zoe?.employeeID }),
    });
    forceReachable(true);
    await told(words);
    // There is nothing to decide, and nothing of what he does next has to wait.
    expect(currentAlert()!.buttons).toHaveLength(1);
    expect(company.find(list, id)).toMatchObject(theirs);
    pressOnAlert('OK');
    await until(async () => (await Database.countPending()) === 0);
    // The device must have the closing value before the next edit. Whether a change counts as made
    // unknowingly depends on what the device showed at that time.
    await until(async () => Boolean(((await table.getEntity(id)) as Row)[column!]));
    // From now on he knows.
    await table.changeEntity(
      id,
      list === 'tasks' ? { deleted: true } : list === 'assignments' ? { completed: true } : own,
    );
    // This change was made on a row already seen as closed. It goes up and nobody is asked,
    // although a like change raised the alert before.
    await until(async () => (await Database.countPending()) === 0);
    expect(currentAlert()).toBeNull();
  },
);

test('a completion that is not taken is told of once, with all its tasks and what was typed before and after it', async () => {
  const company = server.company(tenants.plant);
  const open = company.rows('tasks').filter((task) => !task.completedOn && !task.deleted);
  const ids = open.slice(0, 2).map(({ taskID }) => String(taskID));
  const theirs = { actualTaskDurationMinutes: 20, signatureFileID: newUUID() };
  await Korvane.getData('tasks', false);
  forceReachable(false);
  for (const [index, id] of ids.entries()) {
    // Each task gets four changes: 45 minutes, the completion, then 60 or 61 minutes, then a
    // description. The durations belong to the refused completion, both before and after it, and
    // fall with it; the description stands on its own.
    await Tasks.changeEntity(id, { actualTaskDurationMinutes: 45 });
    await Tasks.changeEntity(id, {
      ...{ completedOn: '2026-03-02T12:00:00+00:00', signatureFileID: newUUID() },
      ...{ boardID: newUUID(), boardColumnID: newUUID() },
    });
    await Tasks.changeEntity(id, { actualTaskDurationMinutes: 60 + index });
    await Tasks.changeEntity(id, { description: `Done ${index}` });
    company.change('tasks', id, { completedOn, ...theirs });
  }
  forceReachable(true);
  await told(/has completed this[^]*duration minutes: 60[^]*duration minutes: 61/);
  // Signature and board were changed along with the completion, but they are keys that would tell
  // the reader nothing, so the message leaves them out.
  expect(currentAlert()?.message).not.toMatch(/signature|board/i);
  pressOnAlert('OK');
  await until(async () => (await Database.countPending()) === 0);
  expect(currentAlert()).toBeNull();
  // The server keeps its own 20 minutes and signature and still takes "Done 0" and "Done 1".
  // Dropping the completion must not drop the unrelated edit queued behind it.
  for (const [index, id] of ids.entries())
    expect(company.find('tasks', id)).toMatchObject({ completedOn, ...theirs, description: `Done ${index}` });
  await until(async () => (await Tasks.getEntity(ids[1]))?.signatureFileID === theirs.signatureFileID);
});

test('whoever completes a task that was deleted meanwhile reads so', async () => {
  const company = server.company(tenants.plant);
  const taskID = String(company.rows('tasks').find((task) => !task.completedOn && !task.deleted)!.taskID);
  await Korvane.getData('tasks', false);
  // The connection stays up here. The device merely has not downloaded the deletion when the task
  // is completed.
  company.change('tasks', taskID, { deleted: true });
  await Tasks.changeEntity(taskID, { completedOn, actualTaskDurationMinutes: 60 });
  await told(/This was deleted in the meantime[^]*duration minutes: 60/);
  pressOnAlert('OK');
  await until(async () => (await Database.countPending()) === 0);
  // Flags read from the device are 1 or 0, whereas the server's rows hold true or false. The own
  // completion is undone as well, hence the null.
  expect(await Tasks.getEntity(taskID)).toMatchObject({ deleted: 1, completedOn: null });
});

test('parts that were used for a completion that is not taken are out again', async () => {
  const company = server.company(tenants.plant);
  // Tasks that already have parts checked out are left aside, so the amounts checked below come
  // from this test alone.
  const taken = new Set(company.rows('associatedProducts').map(({ associationID }) => associationID));
  const isOpen = (taskID: unknown) => {
    const task = company.find('tasks', taskID);
    return task && !task.completedOn && !task.deleted && !taken.has(taskID);
  };
  const plan = company.rows('productUsage').find(({ taskID }) => isOpen(taskID))!;
  const [taskID, productID, planned] = [
    String(plan.taskID),
    String(plan.productID),
    Number(plan.totalVolumeUsed),
  ];
  const news = () => fetchTables([Tasks, tables.ProductUsage, AssociatedProducts]);
  await news();
  const checkOut = { associationID: taskID, type: EntityTypeID.TASKS, productID, taken: planned };
  const own = { ...(await AssociatedProducts.getNewRecord()), ...checkOut };
  const id = String(own.associatedProductID);

  forceReachable(false);
  await AssociatedProducts.saveEntity(own);
  await Tasks.changeEntity(taskID, { actualTaskDurationMinutes: 60, completedOn });
  // Works out on the device what the completion has used up: the whole planned amount. This
  // follows from the completion, so it has to be taken back if that is refused.
  await AssociatedProducts.updateConsumedValue([{ taskID }]);
  expect(await AssociatedProducts.getEntity(id)).toMatchObject({ consumed: planned });
  company.put('associatedProducts', {
    ...{ associatedProductID: 'theirs', ...checkOut, consumed: planned, checkedIn: 0, billed: 0 },
    deleted: false,
  });
  company.change('tasks', taskID, {
    actualTaskDurationMinutes: 20,
    completedOn: '2026-03-02T09:00:00+00:00',
  });
  forceReachable(true);
  await told(/has completed this/);
  pressOnAlert('OK');
  await until(() => company.find('associatedProducts', id)?.consumed === 0);
  await news();
  await until(async () => (await Database.countPending()) === 0);
  // The parts are still taken but no longer consumed. The colleague's check-out already counts the
  // planned amount, and leaving the own one as it was would count it twice.
  expect(company.find('associatedProducts', id)).toMatchObject({ taken: planned, consumed: 0 });
  expect(company.find('tasks', taskID)).toMatchObject({ actualTaskDurationMinutes: 20 });
});

test.each([
  ['each from an own check-out', false],
  ['from what was taken for all', true],
])('parts that two customers have signed for, %s, are billed once', async (_, isPooled) => {
  const company = server.company(tenants.plant);
  const jobID = String(company.rows('jobs')[0]!.jobID);
  const mine = {
    ...(await Assignments.getNewRecord()),
    jobID,
    assignmentCollectionID: newUUID(),
    start: '2026-03-02T12:00:00Z',
    ...{ billAsTypeID: newUUID(), billingUnitOfMeasureID: newUUID(), quantity: 3 },
  };
  const { assignmentID: id, billAsTypeID, billingUnitOfMeasureID } = mine;
  await Assignments.saveEntity(mine);
  const productID = newUUID();
  await tables.Products.saveEntityLocally({ productID, active: 1 });
  // The assignment names no product. The rate joins its billing type and unit to one, and so leads
  // from the quantity signed for to the check-out that is billed.
  const rate = { billAsTypeRateID: newUUID(), billAsTypeID, billingUnitOfMeasureID, productID };
  await tables.BillAsTypeRates.saveEntityLocally(rate);
  const own = {
    ...(await AssociatedProducts.getNewRecord()),
    assignmentCollectionID: isPooled ? null : mine.assignmentCollectionID,
    ...{ associationID: jobID, type: EntityTypeID.JOBS, productID, taken: 10 },
  };
  const ownID = own.associatedProductID!;
  await AssociatedProducts.saveEntity(own);
  await finishUploads();

  forceReachable(false);
  await Assignments.changeEntity(id!, { quantity: 4 });
  const ticket = { ...(await tables.ServiceTickets.getNewRecord()), jobID };
  await Assignments.saveEntityLocally({ ...mine, quantity: 4, serviceTicketID: ticket.serviceTicketID });
  await tables.ServiceTickets.saveEntity(ticket);
  await AssociatedProducts.updateBilledValue([{ ...mine, productID, quantity: 4 }]);
  company.change('assignments', id, { serviceTicketID: 'theirs' });
  const theirs = { ...company.find('associatedProducts', ownID), billed: 3 };
  // Pooled, the colleague has billed 3 on the very same row. Otherwise the 3 stand on a second
  // check-out with its own key, and the own row is untouched at the server.
  company.put('associatedProducts', isPooled ? theirs : { ...theirs, associatedProductID: newUUID() });
  // The line breaks as soon as the ticket has left, and the phone ends the app.
  server.faults.add({ kind: 'drop-before', path: 'Mobile/Data/assignments', times: 0 });
  forceReachable(true);
  await until(() => company.find('serviceTickets', ticket.serviceTicketID));
  await until(async () => (await Database.countPending()) === 0);
  // Nothing is pending any more, yet the person still has to be told. What the alert says must
  // therefore outlast the end of the session and come up after the next sign-in.
  await Korvane.logout();
  server.faults.clear();
  await signIn('admin@sample.test', tenants.plant);
  await told(/already signed for this[^]*Mar 2,/);
  pressOnAlert('OK');
  expect(await Assignments.getEntity(id)).toMatchObject({ serviceTicketID: 'theirs', quantity: 3 });
  // Taking back the own billing must not reset the row blindly. Pooled, it has to end at the
  // colleague's 3; on a separate check-out it ends at 0. Either way the sum is 3: one row with 3,
  // or 0 + 3.
  await until(() => company.find('associatedProducts', ownID)?.billed === (isPooled ? 3 : 0));
  await until(async () => (await Database.countPending()) === 0);
  const billed = company.rows('associatedProducts').filter((row) => row.productID === productID);
  expect(billed.reduce((sum, row) => sum + Number(row.billed), 0)).toBe(3);
});

test('a draft that a colleague has submitted meanwhile waits to be submitted or discarded', async () => {
  const company = server.company(tenants.plant);
  const form = { ...(await FormSubmission.getNewRecord()), name: 'Truck', formTemplateID: newUUID() };
  const id = form.formSubmissionID!;
  const answer = (formItemID: string, value: string) => ({ formItemID, formSubmissionID: id, value });
  const save = async (value: string, state: { isSubmitted?: boolean; deleted?: boolean } = {}) => {
    // The answers are stored on the device before the submission is saved, because they reach the
    // server along with it: "Worn" arrives there though only the submission is saved for upload.
    await FormItem.saveEntitiesLocally([answer('brakes', value), answer('mine', 'Note')]);
    await FormSubmission.saveEntity({ ...form, ...state }, undefined, true);
  };
  await save('');
  await finishUploads();
  const submit = () => {
    company.put('formItems', answer('brakes', 'Fail'));
    company.change('formSubmissions', id, { isSubmitted: true });
  };

  forceReachable(false);
  await save('Pass');
  submit();
  forceReachable(true);
  await told(/Truck[^]*no longer a draft/);
  expect(company.find('formSubmissions', id)).toMatchObject({ isSubmitted: true });
  pressOnAlert('Close');
  // Unlike a time entry, a draft keeps the own answers on the device while it is undecided, so
  // that the person can go on and submit them.
  expect(await FormItem.getEntity('brakes')).toMatchObject({ value: 'Pass' });
  // Submitting is itself the decision. "Worn" replaces the colleague's "Fail" without another
  // question.
  await save('Worn', { isSubmitted: true });
  await until(async () => (await Database.countPending()) === 0);
  expect(company.find('formItems', 'brakes')).toMatchObject({ value: 'Worn' });

  // Makes it a draft again on both sides, so that the same clash can be set up a second time and
  // end in a deletion.
  company.change('formSubmissions', id, { isSubmitted: false });
  await Korvane.getData('formSubmissions', true);
  forceReachable(false);
  await save('Pass');
  submit();
  forceReachable(true);
  await told(/no longer a draft/);
  pressOnAlert('Close');
  // Deleted after all, it has nothing more to submit.
  await save('Pass', { deleted: true });
  await told(/stays as it is[^]*Truck\nDeleted: Yes/);
  pressOnAlert('OK');
  // The deletion is refused, so the own "Pass" has no further use. The server's "Fail" takes its
  // place and nothing stays pending.
  await until(async () => (await FormItem.getEntity('brakes'))?.value === 'Fail');
  expect(await FormSubmission.getEntity(id)).toMatchObject({ isSubmitted: 1 });
  expect(await Database.countPending()).toBe(0);
});

test('approved time is moved to no other job', async () => {
  const company = server.company(tenants.plant);
  const approved = new Set(
    company.rows('timers').flatMap(({ timerID, status }) => (status === APPROVED ? [timerID] : [])),
  );
  const link = company.rows('timerAssociations').find(({ timerID }) => approved.has(timerID))!;
  // The link alone is not enough: the status that closes it is on the entry, and the name expected
  // in the question comes from the employee.
  for (const list of ['timerAssociations', 'timers', 'employees'] as const)
    await Korvane.getData(list, false);
  const { employeeID } = company.find('timers', link.timerID)!;
  const name = String(company.find('employees', employeeID)!.lastName);
  await tables.TimerAssociations.changeEntity(String(link.timerAssociationID), { entityID: newUUID() });
  await told(new RegExp(`approved time entry[^]*${name}`));
  pressOnAlert('Discard');
  const tag = { ...(await tables.TimeEntryTimerTags.getNewRecord()), timeEntryID: String(link.timerID) };
  await tables.TimeEntryTimerTags.saveEntity(tag);
  await told(new RegExp(`approved time entry[^]*${name}`));
  // Without a connection too, it goes from the screen.
  const heard = jest.fn();
  // Subscribed before the answer is given, so that the news of the removal cannot be missed.
  // Screens that listen would otherwise go on showing the tag.
  const news = tables.TimeEntryTimerTags.type.changes.subscribe(heard);
  forceReachable(false);
  pressOnAlert('Discard');
  await until(async () => (await Database.countPending()) === 0);
  expect(await tables.TimeEntryTimerTags.getEntity(tag.timeEntryTimerTagID)).toBeNull();
  await until(() => heard.mock.calls.length > 0);
  news.unsubscribe();
  // The whole link is compared, so the discarded move must have left no trace at the server.
  expect(company.find('timerAssociations', link.timerAssociationID)).toEqual(link);
});

test('a closed value that only travels with another list shows what the server has, too', async () => {
  const company = server.company(tenants.plant);
  const [{ fieldValueID, value } = {}] = company.rows('fieldValues');
  const id = String(fieldValueID);
  // The field values arrive with the custom fields here and are not asked for by a list of their
  // own. Restoring the server's value has to work for such a table as well.
  await Korvane.getData('customFields', false);
  server.faults.add({ kind: 'refuse', entityType: 'FieldValues', closed: true });
  await FieldValues.changeEntity(id, { value: 'Mine' });
  await told(/Value: Mine/);
  // The old value is back before any button is pressed. "Discard" then only clears the pending
  // change.
  await until(async () => (await FieldValues.getEntity(id))?.value === value);
  pressOnAlert('Discard');
  await until(async () => (await Database.countPending()) === 0);
  expect(currentAlert()).toBeNull();
});

test('what an edit has changed beside its own row comes back with it', async () => {
  const company = server.company(tenants.plant);
  const planned = company
    .rows('assignments')
    .find(
      ({ cancelled, completed, assignmentCollectionID }) =>
        assignmentCollectionID && !cancelled && !completed,
    );
  const [assignmentID, collectionID] = [planned!.assignmentID, planned!.assignmentCollectionID].map(String);
  const [place] = company.rows('stockroomParts');
  await Korvane.getData(['assignmentCollections', 'assignments', 'jobs', 'stockroomParts'], false);

  server.faults.add({ kind: 'refuse', entityType: 'AssignmentCollections', closed: true });
  await tables.AssignmentCollections.deleteAssignmentCollection(collectionID!);
  // Deleting the collection has also cancelled its assignment on the device. The refusal names
  // only the collection, so the assignment has to be brought back along with it.
  expect(await tables.Assignments.getEntity(assignmentID!)).toMatchObject({ cancelled: 1 });
  await until(currentAlert);
  pressOnAlert('Discard');
  await until(async () => !(await tables.Assignments.getEntity(assignmentID!))?.cancelled);
  expect(await tables.AssignmentCollections.getEntity(collectionID!)).toMatchObject({ cancelled: 0 });

  const stockroomPartID = String(place!.stockroomPartID);
  const checkOut = await tables.AssociatedProducts.getNewRecord();
  await tables.AssociatedProducts.saveEntity({ ...checkOut, stockroomPartID, taken: 2 });
  await finishUploads();
  server.faults.add({ kind: 'refuse', entityType: 'AssociatedProducts', closed: true });
  await inTransaction(async ({ AssociatedProducts, StockroomPartTable }) => {
    // Taken goes from 2 to 5, and the stock is told of the difference, 3. Only the check-out is
    // refused, yet both belong to one edit, so the stock must return to what the server holds.
    await AssociatedProducts.changeEntity(checkOut.associatedProductID!, { taken: 5 });
    await StockroomPartTable.adjustStock(stockroomPartID, { reserved: 3 });
  });
  await until(currentAlert);
  pressOnAlert('Discard');
  const { reserved } = company.find('stockroomParts', stockroomPartID)!;
  await until(
    async () => (await tables.StockroomPartTable.getEntity(stockroomPartID))?.reserved === reserved,
  );
});
