import { APPROVED, REJECTED, SUBMITTED, UNSUBMITTED } from '@/app/constants/timers';
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';
import type { AssignmentRow } from './AssignmentsTable';

const { AssignmentCollections, Assignments, Timers } = tables;

beforeEach(async () => {
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'collections.db' });
  await AssignmentCollections.saveEntitiesLocally([
    { assignmentCollectionID: 'dig', jobID: 'job', employeeID: 'bo', billAsTypeDisplay: 'Old name' },
    { assignmentCollectionID: 'gone', jobID: 'job', cancelled: 1 },
  ]);
});
afterEach(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'collections.db' });
});

/** A line item of the collection, with a timer when a status is given. */
async function addLineItem(
  assignmentID: string,
  values: Partial<AssignmentRow>,
  status?: number,
  deleted = 0,
) {
  await Assignments.saveEntityLocally({ assignmentID, assignmentCollectionID: 'dig', ...values });
  if (status === undefined) return;
  await Timers.saveEntityLocally({ timerID: assignmentID, status, deleted });
  await tables.TimerAssociations.saveEntityLocally({
    timerAssociationID: assignmentID,
    timerID: assignmentID,
    entityID: assignmentID,
  });
}

test('signed-off line items and submitted time keep a collection from being deleted', async () => {
  const check = () => AssignmentCollections.canDeleteAssignmentCollection('dig');
  await addLineItem('plain', {});
  await addLineItem('open', {}, UNSUBMITTED);
  await addLineItem('rejected', {}, REJECTED);
  await addLineItem('other', {}, 4);
  await addLineItem('deleted', {}, APPROVED, 1);
  expect(await check()).toEqual({ canDelete: true });
  await addLineItem('submitted', {}, SUBMITTED);
  expect(await check()).toEqual({ canDelete: false, hasServiceTicket: false, hasSubmittedTimer: true });
  await addLineItem('signed', { serviceTicketID: 'ticket', cancelled: 1 });
  expect(await check()).toEqual({ canDelete: false, hasServiceTicket: true, hasSubmittedTimer: false });
});

test('a deleted collection takes its line items and their timers along, all or none, and is sent alone', async () => {
  await addLineItem('live', {}, UNSUBMITTED);
  await addLineItem('cancelled', { cancelled: 1 }, UNSUBMITTED);
  const state = async () => [
    (await AssignmentCollections.getEntity('dig'))!.cancelled,
    (await Assignments.getEntity('live'))!.cancelled,
    (await Timers.getEntity('live'))!.deleted,
    (await Timers.getEntity('cancelled'))!.deleted,
  ];
  const save = jest.spyOn(tables.PATCH, 'saveEntityLocally').mockRejectedValue(new Error('disk full'));
  await expect(AssignmentCollections.deleteAssignmentCollection('dig')).rejects.toThrow('disk full');
  save.mockRestore();
  expect(await state()).toEqual([0, 0, 0, 0]);

  await AssignmentCollections.deleteAssignmentCollection('dig');
  await AssignmentCollections.deleteAssignmentCollection('unknown');
  expect(await state()).toEqual([1, 1, 1, 0]);
  const { posts, patches } = await databaseService.getPostables();
  expect(posts).toEqual([]);
  expect(patches.map((patch) => [patch.entityID, JSON.parse(String(patch.changes)).patch.changes])).toEqual([
    ['dig', { cancelled: true }],
  ]);
  expect(await AssignmentCollections.getAssignmentCollectionsByJob('job')).toEqual([]);
});

test('a planned line comes with what it points to', async () => {
  await tables.Employee.saveEntityLocally({ employeeID: 'bo', firstName: 'Bo "B"', lastName: 'Ek' });
  const [row, ...others] = await AssignmentCollections.getAssignmentCollectionsByJob('job');
  expect(others).toEqual([]);
  expect(row).toMatchObject({ billAsTypeDisplay: null, edited: 0, asset: null });
  expect(JSON.parse(row!.phase)).toEqual({ id: null, name: null, desc: null });
  expect(JSON.parse(row!.employee!)).toEqual({ id: 'bo', name: 'Bo "B" Ek' });
});
