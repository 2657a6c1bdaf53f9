/*
 * Runs the planning code against a test database: a stored line item is read into a plan, edited
 * through a draft, moved along with its job and saved, and the tests then look at the rows and at
 * the queued changes. Most tests start from `storedPlan`, whose references deliberately lead
 * nowhere, so that a lost reference shows. The times rely on the test device being two hours ahead
 * of UTC in May and changing to summer time on 31 March 2024.
 */
import dayjs from 'dayjs';

import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import { DatabaseBase } from '@/KorvaneLib/Database/DatabaseBase';
import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import { withDatabase } from '@/testing/withDatabase';
import { draftOf, makesSeveral, plannedDays, processItem } from './lineItemDraft';
import { WEEKDAYS } from '@/KorvaneLib/Database/tables/jobs/AssignmentCollectionsTable';
import {
  daysOf,
  EMPTY_PLAN,
  groupByPhase,
  type PlannedLineItem,
  totalOf,
  withLineItem,
  WORKING_DAYS,
} from './plan';
import { planFor } from './planFor';
import { newLineItem, readPlan, saveJob } from './storedPlan';

withDatabase();

/**
 * The last argument of `processItem`. The empty job is enough where nobody looks at it; the test
 * that moves jobs puts a real one in its place.
 */
const device = { userID: 'user', timeZone: 'Europe/Paris', job: {} as JobRow };
/**
 * What waits to be sent: the entity types of new records and the change sets of altered ones. Rows
 * written with `saveEntityLocally` don't appear here, which is why the tests use it for everything
 * that is meant to have come from the server.
 */
const queued = async () => ({
  created: (await DatabaseBase.getFilteredData<AnyRow>({ table: tables.POST })).map(
    ({ entityType }) => entityType,
  ),
  changed: (await DatabaseBase.getFilteredData<{ changes: string }>({ table: tables.PATCH })).map(
    ({ changes }) => changes,
  ),
});

/** A job with one line item, whose phase, employee and asset aren't on the device. */
async function storedPlan() {
  // The work runs from Monday 13 to Friday 17 May 2024, at an offset of -06:00 that differs from
  // the device's. A time that is needlessly rewritten would therefore change its zone or its time
  // of day, and the tests would notice.
  await tables.Jobs.saveEntityLocally({ jobID: 'job', name: 'Pump' });
  await tables.AssignmentCollections.saveEntityLocally({
    ...(await tables.AssignmentCollections.getNewRecord()),
    assignmentCollectionID: 'line',
    jobID: 'job',
    billAsTypeID: 'labour',
    jobPhaseID: 'far phase',
    employeeID: 'far employee',
    assetID: 'far asset',
    includeInProductionSchedule: true,
    startDate: '2024-05-13T08:00:00-06:00',
    endDate: '2024-05-17T16:00:00-06:00',
    startTime: '08:00:00',
    rate: 10,
  });
  const job = (await tables.Jobs.getEntity('job'))!;
  const plan = await readPlan('job', EMPTY_PLAN);
  // `item` is the very object in the plan, so a test can compare by it or replace it through
  // `withLineItem`.
  return { job, plan, item: plan.lineItems[0]! };
}

test('a line item that is opened and saved as it was writes nothing', async () => {
  const { job, plan, item } = await storedPlan();
  // `processItem` finds no difference between the item and its unchanged draft and returns the
  // item itself, not marked as edited.
  await saveJob(job, job, withLineItem(plan, processItem(item, draftOf(item, job), device)!));
  expect(await queued()).toEqual({ created: [], changed: [] });
  // The phase has an ID but no row on the device, so the item stands in the group without a phase.
  expect(groupByPhase(plan)).toEqual([{ phase: null, data: [item] }]);
});

test('a new rate outlives a step back, and changes neither missing references nor what was downloaded meanwhile', async () => {
  const { job, plan, item } = await storedPlan();
  // `12.` is what the input holds halfway through typing; it counts as an amount and becomes 12.
  // The draft has null for phase, employee and asset, just as the item has, so `referencesOf`
  // leaves their IDs alone.
  const left = withLineItem(plan, processItem(item, { ...draftOf(item, job), rate: '12.' }, device)!);
  // Arrives after the edit was made. The edited item still holds the old quantity, so the 7
  // survives only if saving writes the changed columns and not the whole row.
  await tables.AssignmentCollections.saveEntityLocally({ ...item.stored, quantity: 7 });
  await tables.Jobs.saveEntityLocally({ ...job, notes: 'From the office' });

  // The edited plan is laid over a fresh read, as on a second visit. For the job, the first
  // argument is the row from which the form began: `notes` is equal in both arguments, so the
  // newer text in the database has to stay.
  await saveJob(job, { ...job, privateNotes: 'Mine' }, await readPlan('job', left));

  expect(await tables.Jobs.getEntity('job')).toMatchObject({
    notes: 'From the office',
    privateNotes: 'Mine',
  });
  expect(await tables.AssignmentCollections.getEntity('line')).toMatchObject({
    rate: 12,
    quantity: 7,
    jobPhaseID: 'far phase',
    employeeID: 'far employee',
    assetID: 'far asset',
    startTime: '08:00:00',
  });
});

test('a line item that the office has cancelled meanwhile keeps no other from being saved', async () => {
  const { job, plan, item } = await storedPlan();
  const changed = withLineItem(plan, processItem(item, { ...draftOf(item, job), rate: '12' }, device)!);
  const added = await newLineItem(job, 'user');
  // Cancelled after the plan was read, so the plan itself doesn't know of it and saving has to
  // look at the stored row.
  await tables.AssignmentCollections.saveEntityLocally({ ...item.stored, cancelled: true });

  const { refused } = await saveJob(job, { ...job, notes: 'Gate 4' }, withLineItem(changed, added));
  // One message for the one refused line item. The job's note and the added line item are stored
  // all the same, and the cancelled one keeps its rate of 10.
  expect(refused).toEqual([expect.stringContaining('cancelled')]);
  expect(await tables.Jobs.getEntity('job')).toMatchObject({ notes: 'Gate 4' });
  expect(await tables.AssignmentCollections.getEntity(added.assignmentCollectionID)).toBeTruthy();
  expect(await tables.AssignmentCollections.getEntity('line')).toMatchObject({ rate: 10 });
});

test("a new plan follows the job's start and its client's prices, but for what was typed", async () => {
  // As one that only templates bring, it has no assignment type.
  await tables.BillAsTypes.saveEntityLocally({ billAsTypeID: 'crane', isActive: 1 });
  await tables.BillingUnitsOfMeasure.saveEntityLocally({ billingUnitOfMeasureID: 'hour', active: 1 });
  const rateOf = { billAsTypeRateID: 'rate', billAsTypeID: 'crane', billingUnitOfMeasureID: 'hour' };
  // The general rate is 200, and the client `mills` pays 150 for the same work.
  await tables.BillAsTypeRates.saveEntityLocally({ ...rateOf, rate: 200 });
  await tables.ClientBillAsTypeRates.saveEntityLocally({
    clientBillAsTypeRateID: 'less',
    billAsTypeRateID: 'rate',
    clientID: 'mills',
    rate: 150,
  });
  const at = (day: number, time: string) => dayjs(`2024-03-${day}T${time}`);
  const { job, item: stored } = await storedPlan();
  const end = { estimatedEndDate: serverTime(at(31, '18:00').toDate()) };
  // The job starts on 29 March at 08:00 for one client, and then on 31 March at 10:30 for another.
  // Its end stays the same, so it is the start alone that moves the work.
  const before = { ...job, ...end, clientID: 'port', startDate: serverTime(at(29, '08:00').toDate()) };
  // Summer time begins in between.
  const after = { ...job, ...end, clientID: 'mills', startDate: serverTime(at(31, '10:30').toDate()) };
  const planned = async (rate: number, start: string) => ({
    ...(await newLineItem(job, 'user')),
    ...rateOf,
    rate,
    startDate: serverTime(at(29, start).toDate()),
    endDate: serverTime(at(29, '16:00').toDate()),
  });
  // The first has the job's own start and the general rate, so both should follow. The second has
  // a start and a rate of its own. The third is already stored and lies in May.
  const lineItems = [await planned(200, '08:00'), await planned(180, '13:00'), stored];
  const moved = await planFor({ lineItems, newPhases: [] }, before, before, after, 'user');
  // The first takes the new start and the client's 150, and keeps its eight hours: 10:30 to 18:30.
  // The second keeps 180 and its time of day. Counting 48 elapsed hours from 13:00 on the 29th
  // would give 14:00, because an hour is skipped in between. The stored one stays as it was.
  expect(moved.lineItems.map(({ rate, startTime, endTime }) => [rate, startTime, endTime])).toEqual([
    [150, '10:30:00', '18:30:00'],
    [180, '13:00:00', '16:00:00'],
    [10, '08:00:00', stored.endTime],
  ]);
  expect(moved.lineItems.map(({ startDate }) => dayjs(startDate).date())).toEqual([31, 31, 13]);
});

test('stored line items move with the whole job, as if they had been edited, until somebody has begun with them', async () => {
  const { job, plan } = await storedPlan();
  const from = (startDate: string, estimatedEndDate: string) => ({ ...job, startDate, estimatedEndDate });
  const before = from('2024-05-13T08:00:00-06:00', '2024-05-18T16:00:00-06:00');
  // A week later and an hour earlier, at both ends. In `longer` only the end differs, which is no
  // move, so the plan has to come back equal.
  const weekLater = from('2024-05-20T07:00:00-06:00', '2024-05-25T15:00:00-06:00');
  const longer = from('2024-05-13T08:00:00-06:00', '2024-05-19T16:00:00-06:00');
  expect(await planFor(plan, before, before, longer, 'user')).toEqual(plan);

  await saveJob(job, weekLater, await planFor(plan, before, before, weekLater, 'user'));
  const moved = (await tables.AssignmentCollections.getEntity('line'))!;
  // The line item began at 14:00 UTC on the 13th and ended at 22:00 UTC on the 17th. Seven days
  // less one hour gives 13:00 on the 20th and 21:00 on the 24th.
  expect([moved.startDate, moved.endDate].map((time) => dayjs(time).toISOString())).toEqual([
    '2024-05-20T13:00:00.000Z',
    '2024-05-24T21:00:00.000Z',
  ]);
  // 13:00 UTC is 15:00 on the device: a moved start takes the device's time of day, as after an
  // edit by hand.
  expect(moved).toMatchObject({ startTime: '15:00:00', updatedByID: 'user', rate: 10 });

  const parts = { associatedProductID: 'belt', associationID: 'job', assignmentCollectionID: 'line' };
  // Two taken and one checked in leaves one still out, which counts as begun work and holds the
  // line item where it is.
  await tables.AssociatedProducts.saveEntityLocally({ ...parts, taken: 2, checkedIn: 1 });
  expect(await planFor(plan, before, before, weekLater, 'user')).toEqual(plan);
  // With both back, the products no longer hold the line item, so the last expectation rests on
  // the completed assignment alone.
  await tables.AssociatedProducts.saveEntityLocally({ ...parts, taken: 2, checkedIn: 2 });
  await tables.Assignments.saveEntityLocally({
    assignmentID: 'a',
    assignmentCollectionID: 'line',
    completed: 1,
  });
  expect(await planFor(plan, before, before, weekLater, 'user')).toEqual(plan);
});

/**
 * Start and end as day and hour in May 2024, in the device's time. In each row below, the line
 * item ends up four hours long, like this one, and starts where the job of the last step starts,
 * whatever lay in between.
 */
const morning = '13T08 13T12';
/** Each step is a visit to the job's form, or to its line item, which lasts as long as the job at first. */
test.each([
  ['to the afternoon, its start first', ['13T13 13T14', '13T13 13T17'], '13T13 13T17'],
  ['to the afternoon, its end first', ['13T08 13T17', '13T13 13T17'], '13T13 13T17'],
  ['by a day, its end first', ['13T08 14T12', '14T08 15T12'], '14T08 14T12'],
  ['by a day, its end first and corrected', ['13T08 14T12', '14T08 15T12', '14T08 14T12'], '14T08 14T12'],
  ['by a day, after its line item', ['13T08 14T12', 'item 14T08 14T12', '14T08 14T12'], '14T08 14T12'],
  ['twice', ['14T08 14T12', '15T08 15T12'], '15T08 15T12'],
  ['twice in two steps', ['13T13 13T14', '13T13 13T17', '13T15 13T17', '13T15 13T19'], '13T15 13T19'],
  ['there and back', ['13T13 13T14', '13T13 13T17', '13T08 13T17', morning], morning],
  ['nowhere, but gets longer', ['13T08 13T15', '13T08 13T17'], morning],
])('a job moves %s', async (_, steps, expected) => {
  const stored = await storedPlan();
  const timesOf = (span: string) => span.split(' ').map((time) => `2024-05-${time}:00:00`);
  const jobAt = (span: string): JobRow => {
    const [startDate, estimatedEndDate] = timesOf(span);
    return { ...stored.job, startDate: startDate!, estimatedEndDate: estimatedEndDate! };
  };
  const [startDate, endDate] = timesOf(morning);
  let item: PlannedLineItem = { ...stored.item, startDate: startDate!, endDate: endDate! };
  let job = jobAt(morning);
  for (const step of steps) {
    if (step.startsWith('item')) {
      const [start, end] = timesOf(step.slice(5)).map((time) => dayjs(time));
      // Stands for an edit in the line item editor: only the dates differ from what the item
      // already has.
      const draft = { ...draftOf(item, job), dates: { start: start!, end: end! } };
      // The job of this moment replaces the empty one of `device`, because `scheduleOf` records it
      // in `datedFor` when the dates change. In the row "after its line item" the item is already
      // on the 14th when the job follows, and must not be moved a second time.
      item = processItem(item, draft, { ...device, job })!;
    } else {
      const before = { ...stored.plan, lineItems: [item] };
      // The second argument stays the job as it was at first, while the third is the job as the
      // last step left it. `job` may therefore be replaced only after this call.
      const plan = await planFor(before, jobAt(morning), job, jobAt(step), 'user');
      job = jobAt(step);
      item = plan.lineItems[0]!;
    }
  }
  // Formatted like the spans in the table, so that a failure reads as one of them.
  expect([item.startDate, item.endDate].map((time) => dayjs(time).format('DDTHH')).join(' ')).toBe(expected);
});

test('a job whose line item fails is not stored by half, and can be saved again', async () => {
  const job = { ...(await tables.Jobs.getNewRecord()), name: 'New' };
  const item = await newLineItem(job, 'user');
  // Claims to be stored, although no such row exists, and has another rate to write. That makes
  // saving fail on the line item and not on the job.
  const missing = { ...item, stored: item, rate: 3 };
  await expect(saveJob(undefined, job, withLineItem(EMPTY_PLAN, missing))).rejects.toThrow();
  // The job must not remain after the failure, or the second attempt would meet half of the first.
  expect(await tables.Jobs.getEntity(job.jobID)).toBeNull();

  await saveJob(undefined, job, withLineItem(EMPTY_PLAN, item));
  // Just one record of each kind, so the failed attempt has left nothing in the queue. Sorted
  // because the order of sending isn't tested here.
  expect((await queued()).created.sort()).toEqual(['AssignmentCollections', 'Jobs']);
});

test('weekdays are asked for where work begins on several days, and a point is no amount', async () => {
  const { job, item } = await storedPlan();
  const start = dayjs('2024-05-13T08:00');
  // The dates begin on a Monday at 08:00, and no days are chosen, so `plannedDays` has to fall
  // back on something.
  const until = (end: string) => ({ ...draftOf(item, job), days: [], dates: { start, end: dayjs(end) } });

  // A shift over midnight is one line item.
  expect(daysOf(processItem(item, until('2024-05-14T06:00'), device)!)).toEqual(WEEKDAYS);
  expect(makesSeveral(until('2024-05-14T06:00'))).toBe(false);
  // At 09:00 on Tuesday a second start, at 08:00, has been passed. Monday and Tuesday are both
  // working days, so this gives several line items, while an end at 06:00 covers one start and
  // marks all weekdays.
  expect(daysOf(processItem(item, until('2024-05-14T09:00'), device)!)).toEqual(WORKING_DAYS);
  expect(makesSeveral(until('2024-05-14T09:00'))).toBe(true);
  expect(processItem(item, { ...draftOf(item, job), quantity: '.' }, device)).toBeNull();

  // What is planned for working days and then moved to a Saturday must not be left without a day.
  const week = processItem(item, until('2024-05-17T16:00'), device)!;
  const [saturday, evening] = [dayjs('2024-05-18T08:00'), dayjs('2024-05-18T16:00')];
  // Keeps the working days that `draftOf` read from the week. A single day isn't multi-day work,
  // so `scheduleOf` ignores them and sets every weekday.
  const moved = { ...draftOf(week, job), dates: { start: saturday, end: evening } };
  expect(daysOf(week)).toEqual(WORKING_DAYS);
  expect(daysOf(processItem(week, moved, device)!)).toEqual(WEEKDAYS);
  const weekend = { start: saturday, end: evening.add(1, 'day') };
  // Neither the chosen days nor the working days include a start of this weekend, so `plannedDays`
  // takes the starts themselves.
  expect(plannedDays({ ...moved, dates: weekend })).toEqual(['saturday', 'sunday']);
  // Until the new end is picked, they cover a single day.
  expect(plannedDays({ ...moved, dates: { start, end: start.add(4, 'day') } })).toEqual(WORKING_DAYS);
});

test('line items stand under their phases, newest first, and add up without noise', async () => {
  const { item } = await storedPlan();
  const phase = (name: string) => ({ id: name, name, desc: null });
  // The seconds of `createdOn` set the order: `Welder` is the newest at 1, the others share 0.
  const line = (billAsTypeDisplay: string, second: number, phaseName?: string) => ({
    ...item,
    billAsTypeDisplay,
    createdOn: `2024-05-13T08:00:0${second}Z`,
    phase: phaseName ? phase(phaseName) : null,
  });
  const lineItems = [line('in main', 0, 'Main'), line('Crane', 0), line('boat', 0), line('Welder', 1)];

  // `boat` comes before `Crane`, so items of the same time are sorted by name regardless of
  // capitals. The new phase has a group although nothing is planned in it.
  const groups = groupByPhase({ lineItems, newPhases: [phase('empty')] });
  expect(
    groups.map((group) => [group.phase?.name, ...group.data.map((one) => one.billAsTypeDisplay)]),
  ).toEqual([[undefined, 'Welder', 'boat', 'Crane'], ['empty'], ['Main', 'in main']]);
  // 12.34 times 3 is 37.02, and a line item without a quantity adds nothing.
  expect(
    totalOf([
      { rate: 12.34, quantity: 3 },
      { rate: 5, quantity: null },
    ]),
  ).toBe('37.02');
});
