/*
 * Checks what is left of a person's hours when the device and somebody else have entered, changed,
 * submitted or deleted them independently. The other side's work is put straight into the rows of
 * the test server or entered from an emptied device, while the own edits go through
 * `tables.Timers`, in several tests offline so that they queue up. The tests then wait for an
 * alert, for an empty queue or for a row on the server, because sending goes on in the background.
 * What counts in the end is mainly the server's rows, read by `hoursOf`.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { SUBMITTED, UNSUBMITTED } from '@/app/constants/timers';
import { getTimerData, splitEntry } from '@/app/time/editor/timerEditorEntry';
import { saveTimerEntries } from '@/app/time/editor/saveTimerEntries';
import { tenants } from '@/devserver/people';
import type { DevServer } from '@/devserver/startServer';
import { Database } from '@/KorvaneLib/Database/Database';
import { tables } from '@/KorvaneLib/Database/registry';
import type { TimerRow } from '@/KorvaneLib/Database/tables/time/TimersTable';
import { fetchTables } from '@/KorvaneLib/server/downloads';
import { sql } from '@/platform/database/sql';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { forceReachable } from '@/platform/reachability';
import { at } from '@/testing/jobWork';
import { pressOnAlert } from '@/testing/pressOnAlert';
import { closeTestServer, openTestServer, signIn, until } from '@/testing/signedInSession';
import { timersForPeople } from './timerEdits';

let server: DevServer;

// Each test gets a server of its own, and signing in needs it open. The tenant is the one whose
// rows `hoursOf` reads.
beforeEach(async () => {
  server = await openTestServer();
  await signIn('admin@sample.test', tenants.plant);
});

afterEach(() => closeTestServer(server));

const lineItem = { assignmentID: 'weld', jobID: 'job', start: at(8), end: at(16) };
const day = { timerID: 'day', employeeID: 'ann', start: at(8), end: at(16), status: 0, deleted: 0 };
const link = { timerID: 'day', entityTypeID: EntityTypeID.ASSIGNMENTS, entityID: 'weld', deleted: 0 };

/** Puts people on a line item, from 8 to the given hour. */
async function addPeople(end: number): Promise<void> {
  // Every call makes timers with new IDs, so two calls give Bob two separate timers on the same
  // line item.
  const added = await timersForPeople(lineItem, [{ employeeID: 'bob' }, { employeeID: 'cy' }]);
  await tables.Timers.saveTimerEmployeeAssociationViews(added.map((timer) => ({ ...timer, end: at(end) })));
}

/** Splits an entry in its own editor. */
async function splitDay(cut: number): Promise<void> {
  // The first part keeps the ID `day`, the second gets a new one. Both are set to the same cut, so
  // they meet without a gap: a cut at 12 makes 8-12 and 12-16 of 8-16.
  const [first, second] = await splitEntry(await getTimerData({ timerID: 'day' }, { employeeID: 'ann' }));
  first.timerObject.end = at(cut);
  second.timerObject.start = at(cut);
  await saveTimerEntries(first, [second], { userID: 'user', autosave: true });
}

/** The live hours of a person, as the server has them. */
const hoursOf = (person: string, timers = server.company(tenants.plant).rows('timers')) =>
  timers
    .filter(({ employeeID, deleted }) => employeeID === person && !deleted)
    .map(({ start, end }) => [start, end].map((time) => new Date(String(time)).getHours()).join('-'))
    .sort();

test('what two have entered for the same person stays, is marked, and is submitted once', async () => {
  forceReachable(false);
  await addPeople(12);
  // Empties only the device's table. The first entries are still queued, so the second `addPeople`
  // acts like another person who hasn't seen them.
  await tables.Timers.db.updateEntities('Timers', sql`DELETE FROM Timers`);
  await addPeople(10);
  forceReachable(true);
  await until(async () => (await Database.countPending()) === 0);
  expect(hoursOf('bob')).toEqual(['8-10', '8-12']);
  // Brings the timers that were wiped from the device back, so that both of Bob's are there to be
  // compared.
  await fetchTables([tables.Timers]);
  const { Timers } = tables;
  // Only Bob gets an employee row. The crew read next therefore has his two timers and not Cy's.
  await tables.Employee.saveEntityLocally({ employeeID: 'bob' });
  const crew = await Timers.getTimerEmployeeAssociationViewsByAssignment('weld');
  expect(crew.map((timer) => Timers.isConflictingTimer(timer, crew))).toEqual([true, true]);
  const reason = 'Conflicting Timer';
  // Submitting the crew together holds back both timers, each with its reason. The loop below
  // submits them singly, without that check across the crew.
  expect(await Timers.submitUnsubmittedTimers(crew)).toMatchObject([{ reason }, { reason }]);
  // One has heard of neither.
  for (const timer of crew) await Timers.submitTimer(timer);
  await until(() => currentAlert());
  expect(currentAlert()!.message).toMatch(/submitted already/);
});

test('a boundary that is moved too late leaves both parts of a day', async () => {
  const company = server.company(tenants.plant);
  company.put('timers', day);
  await tables.Timers.saveEntityLocally(day);
  await splitDay(12);
  // Both parts must have arrived before one of them is submitted on the server; otherwise the
  // split itself would be what comes too late.
  await until(async () => (await Database.countPending()) === 0);
  company.change('timers', 'day', { status: SUBMITTED, updatedOn: new Date().toISOString() });
  forceReachable(false);
  const { Timers } = tables;
  // Looked up by person, since the ID of the second part was made during the split.
  const afternoon = company.rows('timers').find((row) => row.employeeID === 'ann' && row.timerID !== 'day')!;
  // Moving the boundary from 12 to 11 takes two separate changes. The one to `day` meets a
  // submitted row and is discarded; the one to the afternoon goes through.
  await Timers.changeEntity('day', { end: at(11) });
  await Timers.changeEntity(String(afternoon.timerID), { start: at(11) });
  forceReachable(true);
  await until(() => currentAlert());
  pressOnAlert('Discard');
  await until(async () => (await Database.countPending()) === 0);
  // The morning keeps its end at 12 although the afternoon now begins at 11. The order is that of
  // text, where "11-16" comes before "8-12".
  expect(hoursOf('ann')).toEqual(['11-16', '8-12']);
});

test.each([
  ['before they have left were never there', false],
  ['once they may have arrived are deleted there', true],
])('hours that somebody deletes %s', async (_, hasLeft) => {
  const company = server.company(tenants.plant);
  forceReachable(false);
  const [added] = await timersForPeople(lineItem, [{ employeeID: 'bob' }]);
  const { timerID } = added!;
  await tables.Timers.saveTimerEmployeeAssociationView({ ...added!, end: at(12) });
  if (hasLeft) {
    // The row reaches the server, but the device doesn't learn of it and must reckon with both
    // outcomes.
    server.faults.add({ kind: 'drop-after', path: 'MobileAsync/Data', times: 0 });
    forceReachable(true);
    await until(() => Boolean(company.find('timers', timerID!)));
    // Offline again before the fault is lifted, so that no repeated request can succeed in
    // between.
    forceReachable(false);
    server.faults.clear();
  }
  await tables.Timers.deleteTimer(added!);
  forceReachable(true);
  await until(async () => (await Database.countPending()) === 0);
  // Where the timer never left, the server has no row at all and `find` gives undefined, not a row
  // with `deleted` unset.
  expect(company.find('timers', timerID!)?.deleted).toBe(hasLeft || undefined);
  expect(company.rows('timerAssociations').some((link) => link.timerID === timerID)).toBe(hasLeft);
});

/**
 * The same eight hours as `day`, but only as a plan: nobody has entered a start or an end yet.
 */
const planned = { ...day, start: null, end: null, plannedStart: at(8), plannedEnd: at(16) };

/**
 * The new timer has an ID of its own, so it doesn't depend on what becomes of `day`.
 */
async function replaceAnn(): Promise<void> {
  await tables.Timers.deleteTimer(day);
  const [again] = await timersForPeople(lineItem, [{ employeeID: 'ann' }]);
  await tables.Timers.saveTimerEmployeeAssociationView({ ...again!, end: at(12) });
}

// Each row has the stored entry, the edit, the line expected in the alert, and Ann's hours on the
// server apart from `day`. The second half of a split goes with the discarded edit; a timer
// entered anew stays.
test.each([
  ['split', day, () => splitDay(12), /End: [^:]*12:00 PM$/m, []],
  ['split, as planned,', planned, () => splitDay(12), /End: [^:]*12:00 PM$/m, []],
  ['deleted and entered anew', day, replaceAnn, /Deleted: Yes$/m, ['8-12']],
])(
  'who has %s the hours that were submitted meanwhile reads of it, and they stay, with what was saved for itself',
  async (_, entry, edit, change, added) => {
    const company = server.company(tenants.plant);
    const submitted = { ...entry, status: SUBMITTED, updatedOn: new Date().toISOString() };
    company.put('timers', submitted);
    // Offline before the edit, so that it is queued without knowledge of the submitted row.
    forceReachable(false);
    await tables.Employee.saveEntityLocally({ employeeID: 'ann', firstName: 'Ann', lastName: 'Lee' });
    await tables.Timers.saveEntityLocally(entry);
    await tables.TimerAssociations.saveEntityLocally({ ...link, timerAssociationID: 'link' });
    await edit();
    server.faults.add({ kind: 'delay', path: 'Mobile/Data/timers', milliseconds: 300 });
    forceReachable(true);
    await until(() => currentAlert());
    // Whose they are, and what was typed.
    expect(currentAlert()!.message).toMatch(/were submitted in the meantime[^]*Ann Lee/);
    expect(currentAlert()!.message).toMatch(change);
    pressOnAlert('Discard');
    await until(async () => (await Database.countPending()) === 0);
    // Compares the whole row: no field of the discarded edit may have got through.
    expect(company.find('timers', 'day')).toEqual(submitted);
    const others = company.rows('timers').filter(({ timerID }) => timerID !== 'day');
    expect(hoursOf('ann', others)).toEqual(added);
  },
);

test.each([
  ['changed', day, { end: at(10) }],
  ['entered', planned, day],
])(
  'who submits hours that a colleague has %s meanwhile reads of it, and submits what he sees then',
  async (_, seen, theirs) => {
    const company = server.company(tenants.plant);
    await tables.Timers.saveEntityLocally(seen);
    // In the second case the spread keeps the planned times and adds the colleague's real ones.
    company.put('timers', { ...seen, ...theirs, updatedOn: new Date().toISOString() });
    await tables.Timers.submitTimer(seen);
    await until(() => currentAlert());
    expect(currentAlert()!.message).toMatch(/in the meantime[^]*Status: submitted/);
    answerAlert(currentAlert()!, currentAlert()!.buttons[0]!);
    await until(async () => (await tables.Timers.getEntity('day'))?.status === UNSUBMITTED);
    expect(company.find('timers', 'day')).toMatchObject({ ...theirs, status: UNSUBMITTED });
    // Read again instead of passing `seen`: after the answer the device holds the colleague's
    // hours, and those are to be submitted.
    await tables.Timers.submitTimer((await tables.Timers.getEntity('day'))!);
    await until(async () => (await Database.countPending()) === 0);
    expect(company.find('timers', 'day')).toMatchObject({ ...theirs, status: SUBMITTED });
  },
);

test('planned hours that their person has entered meanwhile are only deleted by who knows of it', async () => {
  const company = server.company(tenants.plant);
  company.put('timers', day);
  await tables.Timers.saveEntityLocally(planned);
  await tables.Timers.deleteTimer(planned);
  await until(() => currentAlert());
  expect(currentAlert()!.message).toMatch(/in the meantime[^]*Deleted: Yes/);
  // While the question is open the server's row must be untouched; only Retry below deletes it.
  expect(company.find('timers', 'day')).toMatchObject(day);
  pressOnAlert('Retry');
  await until(() => Boolean(company.find('timers', 'day')!.deleted));
});

test.each([
  ['corrects', () => tables.Timers.changeEntity('day', { end: at(17) }), /End: /],
  ['submits', () => tables.Timers.submitTimer(day), /Status: submitted/],
])('who %s hours that somebody has deleted meanwhile reads of it', async (_, edit, change) => {
  const company = server.company(tenants.plant);
  await tables.Timers.saveEntityLocally(day);
  company.put('timers', { ...day, deleted: true, updatedOn: new Date().toISOString() });
  await edit();
  await until(() => currentAlert());
  expect(currentAlert()!.message).toMatch(/deleted in the meantime/);
  expect(currentAlert()!.message).toMatch(change);
  // An array has to match in length too, so this also proves that no Retry is offered for deleted
  // hours.
  expect(currentAlert()!.buttons).toMatchObject([{ text: 'OK' }]);
  answerAlert(currentAlert()!, currentAlert()!.buttons[0]!);
  await until(async () => (await Database.countPending()) === 0);
  expect((await tables.Timers.getEntity('day'))!.deleted).toBe(1);
});

describe('planned hours that a colleague has entered meanwhile', () => {
  const enter = (start: number, end: number) =>
    tables.Timers.changeEntity('day', { start: at(start), end: at(end) });

  // Runs after the outer `beforeEach`, so the server is there. It has Ann's hours as 8-12, while
  // the device knows only the plan.
  beforeEach(async () => {
    const theirs = { ...day, end: at(12), updatedOn: new Date().toISOString() };
    server.company(tenants.plant).put('timers', theirs);
    await tables.Timers.saveEntityLocally(planned);
  });

  // One case differs in its start, the other has the same start and differs only in its end;
  // either must be enough for a question.
  test.each([
    ['begin at another time', 14, 17],
    ['end at another time', 8, 13],
  ])('stay where the own ones %s, and who insists replaces them', async (_, start, end) => {
    await enter(start, end);
    await until(() => currentAlert());
    expect(currentAlert()!.message).toMatch(/in the meantime[^]*Start: /);
    expect(hoursOf('ann')).toEqual(['8-12']);
    pressOnAlert('Retry');
    await until(async () => (await Database.countPending()) === 0);
    expect(hoursOf('ann')).toEqual([`${start}-${end}`]);
  });

  test('are one question to whoever has submitted the own ones', async () => {
    forceReachable(false);
    await splitDay(10);
    // Takes all timers on the device, because the second half has an ID that the test doesn't
    // know.
    for (const timer of await tables.Timers.db.getData2<TimerRow>('Timers', sql`SELECT * FROM Timers`))
      await tables.Timers.submitTimer(timer);
    forceReachable(true);
    await until(() => currentAlert());
    pressOnAlert('Discard');
    await until(async () => (await Database.countPending()) === 0);
    // Both halves, 8-10 and 10-16, overlap the colleague's 8-12. One answer has to settle them
    // together, with no second alert after it.
    expect(currentAlert()).toBeNull();
    expect(hoursOf('ann')).toEqual(['8-12']);
  });

  test('stay, and so does the other half of the own ones where it is none of theirs', async () => {
    // A further plan of the same person, stored only on the device. It overlaps the half from 13
    // to 16, which must stay nevertheless.
    const next = { ...planned, timerID: 'next', plannedStart: at(15), plannedEnd: at(20) };
    await tables.Timers.saveEntityLocally(next);
    await splitDay(13);
    await until(() => currentAlert());
    pressOnAlert('Discard');
    await until(async () => (await Database.countPending()) === 0);
    // Of the halves 8-13 and 13-16 only the first overlaps 8-12 and is discarded; the second
    // merely follows an hour later.
    expect(hoursOf('ann')).toEqual(['13-16', '8-12']);
  });

  test('are no question where the own ones have come to be the same', async () => {
    forceReachable(false);
    // This state alone would differ from the server's 8-12. The next change makes the hours equal
    // before anything is sent, so only the final state may count.
    await enter(8, 11);
    await enter(8, 12);
    forceReachable(true);
    await until(async () => (await Database.countPending()) === 0);
    expect(currentAlert()).toBeNull();
    expect(hoursOf('ann')).toEqual(['8-12']);
  });
});
