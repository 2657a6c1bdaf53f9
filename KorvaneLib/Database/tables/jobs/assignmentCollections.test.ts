/*
 * Tests planned lines, the assignment collections, against a real database: when worked hours
 * forbid a change, what a deletion takes along, when line items are still awaited, and what the
 * list of a job contains. Each test starts with the same two collections in a new database and
 * adds line items and timers through one helper. Rows are mostly stored with the local save
 * methods, so that the messages waiting for the server come only from the calls under test.
 */
import dayjs from 'dayjs';

import { APPROVED, SUBMITTED, UNSUBMITTED } from '@/app/constants/timers';
import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { TimerRow } from '@/KorvaneLib/Database/tables/time/TimersTable';
import { databaseService } from '@/platform/database';
import type { AssignmentRow } from './AssignmentsTable';

const { AssignmentCollections, Assignments, Timers } = tables;

beforeEach(async () => {
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'collections.db' });
  // 'dig' is the live plan; 'gone' is cancelled and must never show up in the job's list. 'Old
  // name' is there to prove that the list doesn't show the stored display name.
  await AssignmentCollections.saveEntitiesLocally([
    { assignmentCollectionID: 'dig', jobID: 'job', employeeID: 'bo', billAsTypeDisplay: 'Old name' },
    { assignmentCollectionID: 'gone', jobID: 'job', cancelled: 1 },
  ]);
});
afterEach(async () => {
  // The connection is closed before its file is deleted, and the next test creates the database
  // again.
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'collections.db' });
});

/** A line item of the collection, with a timer when one is given. */
async function addLineItem(assignmentID: string, values: Partial<AssignmentRow>, timer?: Partial<TimerRow>) {
  // `values` comes last, so a test can move the line item to another collection, as 'fee' does
  // below.
  await Assignments.saveEntityLocally({ assignmentID, assignmentCollectionID: 'dig', ...values });
  if (!timer) return;
  // Timer, association and line item share one id, so a test can look up the timer by the name of
  // its line item.
  await Timers.saveEntityLocally({ timerID: assignmentID, ...timer });
  await tables.TimerAssociations.saveEntityLocally({
    timerAssociationID: assignmentID,
    timerID: assignmentID,
    entityID: assignmentID,
  });
}

test('no plan loses line items that people have worked on, whatever is changed of it', async () => {
  // Builds a local time in May 2024, where the 13th is a Monday. The day goes into the date string
  // as it is, so it needs two digits.
  const at = (day: number, hour = 8) => serverTime(dayjs(`2024-05-${day}T00:00`).hour(hour).toDate());
  // From Monday to Friday, through the nights.
  const plan = {
    ...(await AssignmentCollections.getNewRecord()),
    assignmentCollectionID: 'dig',
    billAsTypeDisplay: 'Digger',
    startDate: at(13, 20),
    endDate: at(18, 4),
    includeInProductionSchedule: 1,
  };
  // Neither of these holds the plan: the first timer is unsubmitted and has no start, the second
  // is approved but deleted.
  await addLineItem('plain', { start: at(13, 20) }, { status: UNSUBMITTED });
  await addLineItem('deleted', { start: at(14, 20) }, { status: APPROVED, deleted: 1 });
  expect(await AssignmentCollections.whyNeeded(plan, null)).toBeNull();
  // Three different reasons to keep a line item: a timer with a start, a timer that was handed in,
  // and a service ticket without any timer. They lie on the nights of the 15th, 16th and 17th.
  await addLineItem('entered', { start: at(15, 20) }, { start: at(15, 19) });
  await addLineItem('handed in', { start: at(16, 20) }, { status: SUBMITTED });
  await addLineItem('signed', { start: at(17, 20), serviceTicketID: 'ticket' });

  // Takes the days out of the message, so 'May 15' gives '15'. It is undefined when nothing stands
  // in the way, because `whyNeeded` then returns null.
  const kept = async (changes: Partial<typeof plan>, before = plan) =>
    (await AssignmentCollections.whyNeeded(before, { ...before, ...changes }))?.message.match(
      /(?<=May )\d+/g,
    );
  // The shorter plan still covers the three worked nights, and the rate has no bearing on them.
  expect(await kept({ rate: 9, startDate: at(15, 6), endDate: at(17, 23) })).toBeUndefined();
  // Starting on the 16th leaves out only the night of the 15th.
  expect(await kept({ startDate: at(16, 20) })).toEqual(['15']);
  // The morning of the 17th is the end of the night before.
  expect(await kept({ endDate: at(17, 4) })).toEqual(['17']);
  // The 15th is a Wednesday and the 16th a Thursday; Friday the 17th is still planned.
  expect(await kept({ wednesday: 0, thursday: 0 })).toEqual(['15', '16']);
  // Without a schedule no day is planned any more, so all three nights are named.
  expect(await kept({ includeInProductionSchedule: 0 })).toEqual(['15', '16', '17']);
  // What has been left out already, before the hours came, holds nothing up.
  expect(await kept({ endDate: at(14, 4) }, { ...plan, endDate: at(15, 4) })).toBeUndefined();
  // Deleting is held to the same rule as changing, and the refusal leaves the collection
  // uncancelled.
  await expect(AssignmentCollections.deleteAssignmentCollection('dig')).rejects.toThrow('Wed, May 15');
  expect(await AssignmentCollections.getEntity('dig')).toMatchObject({ cancelled: 0 });

  // A completed item without a start has no date to name, so the message falls back on the plan's
  // type. Turning the unscheduled plan into a scheduled one is refused, while a new rate is
  // allowed.
  await addLineItem('fee', { assignmentCollectionID: 'fee', completed: 1 });
  const fee = { ...plan, assignmentCollectionID: 'fee', includeInProductionSchedule: 0 };
  expect((await AssignmentCollections.whyNeeded(fee, plan))?.message).toContain('Digger');
  expect(await AssignmentCollections.whyNeeded(fee, { ...fee, rate: 9 })).toBeNull();
});

test('a deleted collection takes its line items and their timers along, all or none, and is sent alone', async () => {
  await addLineItem('live', {}, { status: UNSUBMITTED });
  // The office has taken it out already, and its hours hold nothing up.
  await addLineItem('cancelled', { cancelled: 1 }, { status: SUBMITTED });
  // In order: the collection, its live line item, that item's timer, and the timer of the item
  // that was cancelled before.
  const state = async () => [
    (await AssignmentCollections.getEntity('dig'))!.cancelled,
    (await Assignments.getEntity('live'))!.cancelled,
    (await Timers.getEntity('live'))!.deleted,
    (await Timers.getEntity('cancelled'))!.deleted,
  ];
  // Storing the patch fails, which must undo the changes to all the tables. The mock is restored
  // before the second attempt, which has to succeed.
  const save = jest.spyOn(tables.PATCH, 'saveEntityLocally').mockRejectedValue(new Error('disk full'));
  await expect(AssignmentCollections.deleteAssignmentCollection('dig')).rejects.toThrow('disk full');
  save.mockRestore();
  expect(await state()).toEqual([0, 0, 0, 0]);

  await AssignmentCollections.deleteAssignmentCollection('dig');
  // An unknown id is no error and leaves no patch behind.
  await AssignmentCollections.deleteAssignmentCollection('unknown');
  // The last 0 shows that the timer of an already cancelled line item isn't touched.
  expect(await state()).toEqual([1, 1, 1, 0]);
  const { posts, patches } = await databaseService.getPostables();
  expect(posts).toEqual([]);
  // One patch for the collection is all that waits to be sent; the line item and the timer were
  // changed only locally.
  expect(patches.map((patch) => [patch.entityID, JSON.parse(String(patch.changes)).patch.changes])).toEqual([
    ['dig', { cancelled: true }],
  ]);
  expect(await AssignmentCollections.getAssignmentCollectionsByJob('job')).toEqual([]);
});

test('line items are awaited until the office has made them of a planned line', async () => {
  const isAwaited = (isScheduled: boolean) => AssignmentCollections.isAwaited('job', isScheduled);
  // 'dig' has no line items either, yet nothing is awaited before a line goes through
  // `saveEntity`.
  expect(await isAwaited(false)).toBe(false);
  const line = { ...(await AssignmentCollections.getNewRecord()), jobID: 'job' };
  await AssignmentCollections.saveEntity(line);
  // A new record isn't scheduled, so it is awaited among the unscheduled lines only.
  expect(await Promise.all([isAwaited(false), isAwaited(true)])).toEqual([true, false]);
  // A single line item that points to the collection ends the waiting.
  await addLineItem('made', { assignmentCollectionID: line.assignmentCollectionID });
  expect(await isAwaited(false)).toBe(false);
});

test('a planned line comes with what it points to', async () => {
  // The quotation marks in the name check that it is escaped properly inside the JSON text.
  await tables.Employee.saveEntityLocally({ employeeID: 'bo', firstName: 'Bo "B"', lastName: 'Ek' });
  const [row, ...others] = await AssignmentCollections.getAssignmentCollectionsByJob('job');
  expect(others).toEqual([]);
  // No bill-as type is stored, so the joined name is null and replaces 'Old name'. A missing asset
  // is null as a whole, but a missing phase is an object whose fields are null, so callers can
  // parse `phase` without a check.
  expect(row).toMatchObject({ billAsTypeDisplay: null, edited: 0, asset: null });
  expect(JSON.parse(row!.phase)).toEqual({ id: null, name: null, desc: null });
  expect(JSON.parse(row!.employee!)).toEqual({ id: 'bo', name: 'Bo "B" Ek' });
});
