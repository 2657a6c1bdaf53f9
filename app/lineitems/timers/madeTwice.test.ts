import { EntityTypeID } from '@/app/constants/entityTypes';
import { SUBMITTED, UNSUBMITTED } from '@/app/constants/timers';
import { getTimerData, splitEntry, type TimerEditorEntry } from '@/app/time/editor/timerEditorEntry';
import { saveTimerEntries } from '@/app/time/editor/saveTimerEntries';
import { tenants } from '@/devserver/people';
import type { DevServer } from '@/devserver/startServer';
import { Database } from '@/KorvaneLib/Database/Database';
import { tables } from '@/KorvaneLib/Database/registry';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import { sql } from '@/platform/database/sql';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { forceReachable } from '@/platform/reachability';
import { at } from '@/testing/jobWork';
import { closeTestServer, openTestServer, signIn, until } from '@/testing/signedInSession';
import { createNewTimers, readCrew } from './crewPlan';
import { asEdited, firstSegment, prepareTimer, timersForPeople } from './timerEdits';

let server: DevServer;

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
  const added = await timersForPeople(lineItem, [{ employeeID: 'bob' }, { employeeID: 'cy' }]);
  await tables.Timers.saveTimerEmployeeAssociationViews(added.map((timer) => ({ ...timer, end: at(end) })));
}

/** Puts them there with the line item's hours, as they are proposed. */
const addPeopleAsProposed = () => addPeople(16);

/** Gives the crew two entries, cut at the given hour. */
async function splitCrew(cut: number, held?: EditedTimer[]): Promise<void> {
  const timers = held ?? [await prepareTimer(asEdited((await tables.Timers.getEntity('day'))!), lineItem)];
  const { originalTimer, newTimer } = await tables.Timers.splitTimer(await firstSegment(lineItem));
  const segments = [
    { ...originalTimer, end: at(cut) },
    { ...newTimer, start: at(cut) },
  ];
  const planned = await createNewTimers(timers, await readCrew(timers, lineItem), segments, lineItem);
  await tables.Timers.saveTimerEmployeeAssociationViews(planned);
}

/** Splits an entry in its own editor. */
async function splitOwn(cut: number, held?: TimerEditorEntry): Promise<void> {
  const entry = held ?? (await getTimerData({ timerID: 'day' }, { employeeID: 'ann' }));
  const [first, second] = await splitEntry(entry);
  first.timerObject.end = at(cut);
  second.timerObject.start = at(cut);
  await saveTimerEntries(first, [second], { userID: 'user', autosave: true });
}

test.each([
  ['two add the same people', [addPeople, addPeople], ['8-10', '8-10', '8-16']],
  [
    'one adds them with other hours than proposed',
    [addPeople, addPeopleAsProposed],
    ['8-12', '8-12', '8-16'],
  ],
  ['two split the hours of a crew', [splitCrew, splitCrew], ['10-16', '8-10']],
  ['one splits them there, the other her own', [splitCrew, splitOwn], ['10-16', '8-10']],
])(
  '%s, neither knowing of the other: their hours count once, as the later one has them',
  async (_, makers, hours) => {
    const company = server.company(tenants.plant);
    company.put('timers', day);
    company.put('timerAssociations', { ...link, timerAssociationID: 'link' });
    for (const [phone, make] of makers.entries()) {
      forceReachable(false);
      // The second has heard nothing of the first.
      await tables.Timers.db.updateEntities('Timers', sql`DELETE FROM Timers`);
      await tables.Timers.db.updateEntities('TimerAssociations', sql`DELETE FROM TimerAssociations`);
      await tables.Timers.saveEntityLocally(day);
      await tables.TimerAssociations.saveEntityLocally({ ...link, timerAssociationID: 'link' });
      await make(phone === 0 ? 12 : 10);
      forceReachable(true);
      await until(async () => (await Database.countPending()) === 0);
    }
    const crew = company
      .rows('timers')
      .filter(({ employeeID }) => ['ann', 'bob', 'cy'].includes(String(employeeID)));
    const hourOf = (time: unknown) => new Date(String(time)).getHours();
    expect(crew.map(({ start, end }) => `${hourOf(start)}-${hourOf(end)}`).sort()).toEqual(hours);
    const linked = company
      .rows('timerAssociations')
      .filter(({ entityID, deleted }) => entityID === 'weld' && !deleted);
    expect(linked).toHaveLength(crew.length);
  },
);

/** What an editor holds that was opened before a colleague saves. */
const openers = {
  add: async () => () => addPeople(10),
  splitCrew: async () => {
    const timers = [await prepareTimer(asEdited((await tables.Timers.getEntity('day'))!), lineItem)];
    return () => splitCrew(10, timers);
  },
  splitOwn: async () => {
    const entry = await getTimerData({ timerID: 'day' }, { employeeID: 'ann' });
    return () => splitOwn(10, entry);
  },
};

test.each([
  ['adds the same people', 'add', addPeople, ['8-10', '8-10', '8-16']],
  ['splits the same hours of a crew', 'splitCrew', splitOwn, ['10-16', '8-10']],
  ['splits the same hours in their editor', 'splitOwn', splitCrew, ['10-16', '8-10']],
] as const)(
  'who %s as a colleague has done since the editor opened has them once',
  async (_, editor, theirs, hours) => {
    await tables.Timers.saveEntityLocally(day);
    await tables.TimerAssociations.saveEntityLocally({ ...link, timerAssociationID: 'link' });
    const save = await openers[editor]();
    await theirs(12);
    await save();
    const crew = await tables.Timers.db.getData2<{ start: string; end: string }>(
      'Timers',
      sql`SELECT * FROM Timers WHERE employeeID IN ('ann', 'bob', 'cy') AND deleted = 0`,
    );
    const hourOf = (time: string) => new Date(time).getHours();
    expect(crew.map(({ start, end }) => `${hourOf(start)}-${hourOf(end)}`).sort()).toEqual(hours);
  },
);

test('hours that were moved to another line item stay there when their person is added again', async () => {
  const [first] = await timersForPeople(lineItem, [{ employeeID: 'bob' }]);
  const elsewhere = first!.newTimerAssociations!.map((row) => ({ ...row, entityID: 'paint' }));
  await tables.Timers.saveTimerEmployeeAssociationView({ ...first!, newTimerAssociations: elsewhere });
  const [second] = await timersForPeople(lineItem, [{ employeeID: 'bob' }]);
  expect(second!.timerID).not.toBe(first!.timerID);
});

test('a colleague who splits the same hours, too, leaves the status that their person has given the new part', async () => {
  const company = server.company(tenants.plant);
  company.put('timers', { ...day, status: SUBMITTED });
  await tables.Timers.saveEntityLocally({ ...day, status: SUBMITTED });
  const [first, second] = await splitEntry(await getTimerData({ timerID: 'day' }, { employeeID: 'ann' }));
  // She has taken them back.
  company.put('timers', { ...day, timerID: second.timerObject.timerID, start: at(12) });
  await saveTimerEntries(first, [second], { userID: 'user', autosave: true });
  await until(async () => (await Database.countPending()) === 0);
  expect(company.find('timers', second.timerObject.timerID!)).toMatchObject({ status: UNSUBMITTED });
  expect(company.find('timers', 'day')).toMatchObject({ status: SUBMITTED });
});

test.each([
  ['before they have left take nothing from a colleague who has entered them, too', false],
  ['once they may have arrived are deleted there', true],
])('hours that somebody deletes %s', async (_, hasLeft) => {
  const company = server.company(tenants.plant);
  company.put('timers', day);
  forceReachable(false);
  const [added] = await timersForPeople(lineItem, [{ employeeID: 'bob' }]);
  const { timerID } = added!;
  await tables.Timers.saveTimerEmployeeAssociationView({ ...added!, end: at(12) });
  if (hasLeft) {
    server.faults.add({ kind: 'drop-after', path: 'MobileAsync/Data', times: 0 });
    forceReachable(true);
    await until(() => Boolean(company.find('timers', timerID!)));
    forceReachable(false);
    server.faults.clear();
  } else {
    company.put('timers', { ...day, timerID, employeeID: 'bob' });
  }
  await tables.Timers.deleteTimer(added!);
  forceReachable(true);
  await until(async () => (await Database.countPending()) === 0);
  expect(Boolean(company.find('timers', timerID!)!.deleted)).toBe(hasLeft);
  expect(company.rows('timerAssociations').some((link) => link.timerID === timerID)).toBe(hasLeft);
});

const planned = { ...day, start: null, end: null, plannedStart: at(8), plannedEnd: at(16) };

async function replaceAnn(): Promise<void> {
  await tables.Timers.deleteTimer(day);
  const [again] = await timersForPeople(lineItem, [{ employeeID: 'ann' }]);
  await tables.Timers.saveTimerEmployeeAssociationView({ ...again!, end: at(12) });
}

test.each([
  ['split', day, () => splitOwn(12), /End: [^:]*12:00 PM$/m],
  ['split, as planned,', planned, () => splitOwn(12), /End: [^:]*12:00 PM$/m],
  ['deleted and entered anew', day, replaceAnn, /Deleted: Yes$/m],
])(
  'who has %s the hours that were submitted meanwhile reads of it, and they stay as they are',
  async (_, entry, edit, change) => {
    const company = server.company(tenants.plant);
    const submitted = { ...entry, status: SUBMITTED, updatedOn: new Date().toISOString() };
    company.put('timers', submitted);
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
    answerAlert(
      currentAlert()!,
      currentAlert()!.buttons.find(({ text }) => text === 'Discard')!,
    );
    const ofAnn = () =>
      company.rows('timers').filter(({ employeeID, deleted }) => employeeID === 'ann' && !deleted);
    await until(() => ofAnn().length === 1);
    expect(ofAnn()).toEqual([submitted]);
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
    company.put('timers', { ...seen, ...theirs, updatedOn: new Date().toISOString() });
    await tables.Timers.submitTimer(seen);
    await until(() => currentAlert());
    expect(currentAlert()!.message).toMatch(/in the meantime[^]*Status: submitted/);
    answerAlert(currentAlert()!, currentAlert()!.buttons[0]!);
    await until(async () => (await tables.Timers.getEntity('day'))?.status === UNSUBMITTED);
    expect(company.find('timers', 'day')).toMatchObject({ ...theirs, status: UNSUBMITTED });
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
  expect(company.find('timers', 'day')).toMatchObject(day);
  answerAlert(
    currentAlert()!,
    currentAlert()!.buttons.find(({ text }) => text === 'Retry')!,
  );
  await until(() => Boolean(company.find('timers', 'day')!.deleted));
});

test('who adds somebody that has handed in the same hours since is told so', async () => {
  const [added] = await timersForPeople(lineItem, [{ employeeID: 'bob' }]);
  const { timerID } = added!;
  await tables.Timers.saveEntityLocally({ ...day, timerID, employeeID: 'bob', status: SUBMITTED });
  const save = (changes: object) => tables.Timers.saveTimerEmployeeAssociationView({ ...added!, ...changes });
  await expect(save({ end: at(12) })).rejects.toThrow('submitted');
  await save({});
  expect(await tables.Timers.getEntity(timerID)).toMatchObject({ status: SUBMITTED, end: at(16) });
});
