/*
 * Checks which lists the phone reads again once the server has taken a record, and what its tables
 * hold afterwards. Before each test a server is opened and an administrator signs in; changes made
 * directly at the server stand for colleagues, those made through the tables for this phone. The
 * server's log of requests shows whether a look was made or spared.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { tenants } from '@/devserver/people';
import type { DevServer } from '@/devserver/startServer';
import { downloadsEnded } from '@/KorvaneLib/Database/downloadsUnderWay';
import { tables } from '@/KorvaneLib/Database/registry';
import { currentAlert } from '@/platform/alerts';
import { closeTestServer, openTestServer, signIn, until } from '@/testing/signedInSession';
import Korvane from './Korvane';
import { listsSetOffBy } from './setOff';
import { finishUploads } from './uploadLoop';

const { Asset, Assignments, AssignmentCollections, Timers, WorkOrders } = tables;

let server: DevServer;

beforeEach(async () => {
  server = await openTestServer();
  await signIn('admin@sample.test', tenants.plant);
});

afterEach(() => closeTestServer(server));

/** What is asked of the server until all is quiet, but for the records themselves and the receipt of a download. */
async function requestsOf(work: () => Promise<unknown>): Promise<string[]> {
  // The log already holds the sign-in and earlier downloads, so just the entries from this
  // position on count.
  const { length } = server.requests;
  await work();
  // Uploads first: a list is looked at only after a row was taken, so waiting for downloads before
  // that could miss the last ones.
  await finishUploads();
  await downloadsEnded();
  return server.requests.flatMap(({ path }, at) =>
    at < length || /Async|oken|Confirm/.test(path) ? [] : [path],
  );
}

test('a new work order has its number as soon as the server has it, and an edit costs nothing', async () => {
  await Korvane.getData('workOrders', true);
  const workOrder = { ...(await WorkOrders.getNewRecord()), name: 'Leak' };
  const id = workOrder.workOrderID!;
  const asked = await requestsOf(() => WorkOrders.saveEntity(workOrder));
  expect(asked).toEqual(['Mobile/Data', 'Mobile/Data/workOrders']);
  expect((await WorkOrders.getEntity(id))?.displayID).toBeGreaterThan(0);
  // A patch names just the changed columns. Without `meters`, and with no entry for work orders in
  // `LISTS`, no list follows from it.
  expect(await requestsOf(() => WorkOrders.changeEntity(id, { notes: 'By the gate' }))).toEqual([]);
});

test('a planned line brings its line items; a look that fails asks the person nothing', async () => {
  const plan = async (jobID: string) =>
    AssignmentCollections.saveEntity({ ...(await AssignmentCollections.getNewRecord()), jobID });
  await plan('pump');
  // The phone saved only the plan. The line item is made by the server and arrives with the look
  // at `assignments`, so this has to wait for it.
  await until(async () => (await Assignments.getUnbilled('pump')).length === 1);

  server.faults.add({ kind: 'status', status: 500, path: 'Mobile/Data/assignments', times: 0 });
  await requestsOf(() => plan('crane'));
  expect(await Assignments.getUnbilled('crane')).toEqual([]);
  expect(currentAlert()).toBeFalsy();
});

test('what somebody else has made or read as well shows as he has it', async () => {
  await Korvane.getData('timers', true);
  const timer = await Timers.getNewRecord('ann');
  // The server has the same timer before the phone sends it, with other notes; the phone must end
  // with these and not with its own.
  server.company(tenants.plant).put('timers', { ...timer, notes: 'Weld' });
  await requestsOf(() => Timers.saveNewEntities([timer]));
  expect(await Timers.getEntity(timer.timerID)).toMatchObject({ notes: 'Weld' });

  await Korvane.getData('assets', true);
  const { assetID } = server.company(tenants.plant).rows('assets')[0]!;
  // Changed after the download, so the phone doesn't know of 90000 when it saves 80000. The server
  // keeps the higher reading, and only another look brings it here.
  server.company(tenants.plant).change('assets', assetID, { hours: '90000' });
  await requestsOf(() => Asset.changeEntity(String(assetID), { hours: '80000' }));
  expect(await Asset.getEntity(assetID)).toMatchObject({ hours: '90000' });
});

test('of rows that never come by themselves, the list is asked for that brings them', () => {
  // `ifMissing` makes each row ask for its own list, though `{}` has no number column. The flag
  // itself is no array and adds nothing; `jobsDispatch` leads to no list.
  const body = {
    ifMissing: true,
    fieldValues: [{}],
    productUsages: [{}],
    jobsDispatch: [{}],
    programs: [{}],
  };
  expect(listsSetOffBy(body)).toEqual(['customFields', 'productUsage', 'programs']);
});

test('hours that a colleague has moved to other work stay when their plan is deleted', async () => {
  const company = server.company(tenants.plant);
  company.put('assignmentCollections', { assignmentCollectionID: 'plan', jobID: 'pump', cancelled: false });
  company.put('assignments', { assignmentID: 'weld', assignmentCollectionID: 'plan', cancelled: false });
  company.put('timers', { timerID: 'day', employeeID: 'ann', status: 0, deleted: false });
  const link = { timerID: 'day', entityTypeID: EntityTypeID.ASSIGNMENTS, entityID: 'weld', deleted: false };
  company.put('timerAssociations', { ...link, timerAssociationID: 'link' });
  for (const list of ['assignmentCollections', 'assignments', 'timers', 'timerAssociations'])
    await Korvane.getData(list, true);
  // Moved only after the phone has read all four lists, so its own copy still links the hours to
  // the line item that goes with the plan.
  company.change('timerAssociations', 'link', { entityID: 'paint' });
  await requestsOf(() => AssignmentCollections.deleteAssignmentCollection('plan'));
  // The flags went in as booleans; the phone's tables give them back as 1 and 0.
  expect(await Assignments.getEntity('weld')).toMatchObject({ cancelled: 1 });
  expect(await Timers.getEntity('day')).toMatchObject({ deleted: 0 });
});
