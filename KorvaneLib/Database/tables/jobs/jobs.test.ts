/*
 * Tests which jobs the lists, the pickers, the dispatch board and the stock check-in find, and how
 * a job gets its number and name. One database is filled before the first test with jobs named
 * after the trait that matters, seen mostly from the employee ann. The tests share it and add to
 * it in turn, so a new job or line item may change lists and counts expected elsewhere, and queued
 * changes and the store's setting last into the tests that follow.
 */
import dayjs from 'dayjs';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { GlobalSettingActionTypes } from '@/app/store/globalSettings';
import { store } from '@/app/store/store';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import { databaseService } from '@/platform/database';
import { sql } from '@/platform/database/sql';
import type { AssignmentRow } from './AssignmentsTable';
import { JobType, type JobRow } from './JobsTable';

const { Jobs } = tables;

/** A local time some days from now. */
const at = (day: number, hour = 8, minute = 0) =>
  serverTime(dayjs().startOf('day').add(day, 'day').hour(hour).minute(minute).toDate());

/**
 * Counts on across calls, so that line items without an id of their own don't replace those of
 * another job.
 */
let items = 0;
/** Rows are named by their ids. Jobs run from yesterday to tomorrow. */
async function addJob(jobID: string, values: Partial<JobRow>, ...lineItems: Partial<AssignmentRow>[]) {
  const dates = { startDate: at(-1), estimatedEndDate: at(1), runOverEndDate: at(1) };
  await Jobs.saveEntityLocally({ jobID, name: jobID, clientID: 'acme', displayID: 7, ...dates, ...values });
  // A line item starts nine days from now unless told otherwise. That is after the usual end of a
  // job and keeps it off the board on the days tested here.
  await tables.Assignments.saveEntitiesLocally(
    lineItems.map((item) => ({ assignmentID: `item ${(items += 1)}`, jobID, start: at(9), ...item })),
  );
}

const names = (rows: readonly { jobID: string | null }[]) => rows.map((row) => row.jobID).sort();

beforeAll(async () => {
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'jobs.db' });
  await tables.Client.saveEntityLocally({ clientID: 'acme', name: 'Acme "100%" & Söhne' });

  await addJob('no items', {});
  await addJob('all cancelled', {}, { cancelled: 1 });
  await addJob('of others', {}, { employeeID: 'bo' });
  await addJob('in my region', { regionID: 'north' }, { employeeID: 'bo', completed: 1 });
  await addJob('in my crew', { assignedCrewIDs: ['bo', 'ann'] }, { employeeID: 'bo' });
  // The open item starts at 23:30 tomorrow, just inside the range of today's list, which lasts
  // until the end of tomorrow.
  await addJob(
    'mine tomorrow',
    { description: 'Dig "deep"' },
    { employeeID: 'ann', start: at(1, 23, 30) },
    { completed: 1 },
  );
  await addJob('mine done', {}, { employeeID: 'ann', completed: 1, start: at(0) }, { cancelled: 1 });
  // No client has this id. The job views join the client and drop such a job, while the board
  // keeps it.
  await addJob('fee', { clientID: 'gone' }, { start: null });
  await addJob('my timer', { jobStatusReferenceNumber: 812 }, { assignmentID: 'timed', employeeID: 'bo' });
  await addJob('cancelled', { cancelled: 1 });
  // Sixty days back is beyond the month for which ended jobs stay visible.
  await addJob('last year', { runOverEndDate: at(-60) });
  await addJob('next week', { startDate: at(7), runOverEndDate: at(9) });
  const moved = { start: at(4), end: at(4, 16) };
  // The job's own dates end tomorrow, so the live item alone puts it on the board of day 4; the
  // cancelled one must not do so for day 5.
  await addJob('moved past its end', {}, moved, { ...moved, start: at(5), end: at(5, 16), cancelled: 1 });
  await addJob('without client', { clientID: 'gone' });

  // The query asks that the link isn't deleted, but doesn't ask that of the timer, so ann still
  // sees the job.
  await tables.Timers.saveEntityLocally({ timerID: 'timer', employeeID: 'ann', deleted: 1 });
  await tables.TimerAssociations.saveEntityLocally({
    timerAssociationID: 'link',
    timerID: 'timer',
    entityTypeID: EntityTypeID.ASSIGNMENTS,
    entityID: 'timed',
  });
});
afterAll(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'jobs.db' });
});

const toAll = ['all cancelled', 'no items'];

test('people see the jobs of their region, their crew, their line items and their timers', async () => {
  const mine = ['in my crew', 'mine tomorrow', 'my timer'];
  expect(names(await Jobs.getJobsOpen('ann'))).toEqual([...toAll, ...mine].sort());
  expect(names(await Jobs.getJobsComplete('ann'))).toEqual(['mine done']);
  expect(names(await Jobs.getJobsComplete('ann', 'north'))).toEqual(['in my region', 'mine done']);
  expect(names(await Jobs.getJobsToday('ann', 'north'))).toEqual(['mine tomorrow']);
  // Somebody who is no employee belongs to no crew.
  expect(names(await Jobs.getJobsOpen(undefined))).toEqual(toAll);
});

test('lists are searched, counted and cut', async () => {
  // One word is in the description and the other in the name. Neither the case nor the outer
  // blanks matter.
  expect(names(await Jobs.getJobsOpen('ann', null, ' "DEEP" tomorrow '))).toEqual(['mine tomorrow']);
  // The number that a company may show in place of ours.
  expect(names(await Jobs.getJobsOpen('ann', null, '#812'))).toEqual(['my timer']);
  expect(await Jobs.getSelectionListItems({ employeeID: 'ann', searchString: '812' })).toHaveLength(1);
  // Two jobs open to everyone and three of hers make 5. The limit of 1 cuts rows, not the count.
  expect(await Jobs.getJobsByType(JobType.OPEN_JOBS, 'ann', null, '', true, 1)).toBe(5);
  expect(await Jobs.getJobsByType(JobType.OPEN_JOBS, 'ann', null, '', false, 2)).toHaveLength(2);
  await expect(Jobs.getJobsByType('my jobs' as never, 'ann')).rejects.toThrow('Invalid job type');

  // The selected job comes first and isn't repeated. The other five are the four remaining open
  // ones and mine done, which stands last although it ends at the same time as they do. The filter
  // finds acme by ACME, so the case of an id doesn't matter.
  const [first, ...others] = await Jobs.getSelectionListItems({
    employeeID: 'ann',
    selectedIDs: ['my timer'],
    filters: new Filter('clientID', 'ACME'),
  });
  expect(first).toMatchObject({ jobID: 'my timer', clientName: 'Acme "100%" & Söhne' });
  // Hours are entered after the customer has signed, too.
  expect(others.map(({ jobID }) => jobID).at(-1)).toBe('mine done');
  expect(others).toHaveLength(5);
  expect(await Jobs.getJobView('mine tomorrow')).toMatchObject({
    allAssignmentCount: 2,
    cancelledAssignmentCount: 0,
    unCompletedAssignmentCount: 1,
    completedAssignmentCount: 1,
  });
  expect(await Jobs.getJobView('without client')).toBeNull();
  expect(await Jobs.getJobViews('100% söhne mine')).toHaveLength(2);
  expect(names(await Jobs.getJobViews('cancelled'))).toEqual(['all cancelled']);
});

test('the dispatch board shows the jobs of a day, by what their line items are', async () => {
  const board = async (filters: object, day = 0) => names(await Jobs.getActiveJobs(at(day, 0), filters));
  expect(await board({}, 7)).toEqual(['next week']);
  expect([await board({}, 4), await board({}, 5)]).toEqual([['moved past its end'], []]);
  expect(await board({})).toContain('without client');
  const byAnn = { selectedAssignees: [{ id: 'ann' }] };
  expect(await board(byAnn)).toEqual(['mine done']);
  expect(await board({ ...byAnn, hideComplete: true })).toEqual([]);
  // At 23:30 the item is still before the next midnight. The job in my crew is missing, as the
  // filter by assignee goes by line items and not by the crew.
  expect(await board(byAnn, 1)).toEqual(['mine tomorrow']);
  // Those of others are next week's, and a fee has no day.
  expect(await board({ hideComplete: true })).toEqual(['fee']);

  const request = {
    ...(await tables.ForcedObjects.getNewRecord()),
    objectID: 'no items',
    entityTypeID: '1580',
  };
  // This save also queues the upload, so the request gets a row in POST, where the query looks for
  // its id to set hasPost.
  await tables.ForcedObjects.saveEntity(request);
  const jobs = await Jobs.getActiveJobs(at(0, 0));
  expect(jobs.find((job) => job.jobID === 'no items')).toMatchObject({
    forcedObjectID: request.forcedObjectID,
    hasPost: 1,
  });
  const other = jobs.find((job) => job.jobID === 'without client');
  // The query tests for null first, which gives 0 here; a bare IN on the missing id would give
  // NULL, as POST has a row by now.
  expect(other).toMatchObject({ forcedObjectID: null, hasPost: 0 });
  expect(JSON.parse(other!.Client)).toEqual({ clientID: '', name: '', addressID: '', email: '', phone: '' });
});

test('jobs are found by the parts they hold, by an asset, and in the order they were seen', async () => {
  const part = { taken: 3, billed: 0, consumed: 0, checkedIn: 0 };
  // Of 3 taken, the belt has 1 left after 2 billed and the fuse all 3, so their job holds parts
  // twice and must be listed once. The last row comes to 3 - 2 - 1 = 0 and holds nothing.
  await tables.AssociatedProducts.saveEntitiesLocally([
    { ...part, associatedProductID: '1', associationID: 'no items', productID: 'belt', billed: 2 },
    { ...part, associatedProductID: '2', associationID: 'no items', productID: 'fuse' },
    { ...part, associatedProductID: '3', associationID: 'my timer', consumed: 2, checkedIn: 1 },
  ]);
  expect(names(await Jobs.getJobsForInventoryCheckIn())).toEqual(['no items']);
  expect(names(await Jobs.getJobsForInventoryCheckIn('oil'))).toEqual([]);

  await tables.Assignments.saveEntityLocally({ assignmentID: 'x', jobID: 'last year', assetID: 'crane' });
  expect(names(await Jobs.getJobsAssociatedWithAsset('crane'))).toEqual(['last year']);

  const seen = ['without client', 'last year'];
  const place = sql`CASE jobID WHEN ${seen[0]} THEN 1 WHEN ${seen[1]} THEN 2 END`;
  const recent = await Jobs.getRecentJobs(new Filter('jobID', seen), place);
  expect(recent.map((job) => [job.jobID, job.clientName])).toEqual([
    ['without client', null],
    ['last year', 'Acme "100%" & Söhne'],
  ]);
});

test('a job saved here gets a number to be shown by, and keeps its forms to itself', async () => {
  const job = { ...(await Jobs.getNewRecord()), name: 'New', jobStatusReferenceNumber: 41, displayID: 3 };
  await Jobs.saveEntity(job);
  const saved = (await Jobs.getEntity(job.jobID))!;
  expect(saved.jobNumber).toBe('41');
  // The title follows the setting at each call: 41 while it is on, 3 once it is off. It stays off
  // afterwards.
  const titles = [true, false].map((value) => {
    const type = GlobalSettingActionTypes.SET_USE_JOB_STATUS_REFERENCE_NUMBER_ACTION;
    store.dispatch({ type, payload: { value } });
    return Jobs.getSelectionListItemTitle(saved);
  });
  expect(titles).toEqual(['#41 New', '#3 New']);
  await Jobs.saveEdited(saved, { ...saved, name: 'Newer', formSubmissionIDs: ['form'] });
  // Takes the first patch of the queue, so a test before this one must not leave another there.
  const [change] = (await databaseService.getPostables()).patches;
  expect(JSON.parse(String(change!.changes)).patch.changes).toEqual({ name: 'Newer' });
});

test('a job is called after its client and its description', async () => {
  await tables.Client.saveEntitiesLocally([
    { clientID: 'mills', name: 'Delta Mills' },
    { clientID: 'port', name: 'Port' },
  ]);
  const change = async (job: Partial<JobRow>) => (await Jobs.changeEntity('job', job)).name;
  const made = await Jobs.getNewRecord();
  await Jobs.saveEdited(null, { ...made, jobID: 'job', clientID: 'mills', description: 'Dig' });
  expect((await Jobs.getEntity('job'))?.name).toBe('Delta Mills-Dig');
  expect(await change({ description: 'Fill' })).toBe('Delta Mills-Fill');
  expect(await change({ clientID: 'port', description: null })).toBe('Port-');
  // Somebody has given it another name, or it tells of a client who isn't on this device.
  await Jobs.saveEntityLocally({ jobID: 'job', name: 'New Mills-Dig', clientID: 'elsewhere' });
  expect(await change({ description: 'Fill' })).toBe('New Mills-Dig');
  // A client who is known here renames the job even so, with the description Fill from the step
  // before.
  expect(await change({ clientID: 'mills' })).toBe('Delta Mills-Fill');
});
