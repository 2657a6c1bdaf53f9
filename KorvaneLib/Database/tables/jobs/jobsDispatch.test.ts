/*
 * Checks how long lent jobs and the requests to keep them last on the device, and by which number
 * such a job is known. Each test gets a fresh database file, since the cases of the second reuse
 * one id and count the whole queue of patches.
 */
import dayjs from 'dayjs';

import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import { databaseService } from '@/platform/database';

const { ForcedObjects, JobsDispatch } = tables;

const daysAgo = (days: number) => serverTime(dayjs().subtract(days, 'day').toDate());

beforeEach(() => databaseService.createDatabaseIfNotExists({ dbFileName: 'dispatch.db' }));
afterEach(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'dispatch.db' });
});

test('a fetched job is on the board of its days, and stays for a week after its last fetch', async () => {
  const job = { name: 'Crane', startDate: daysAgo(1), runOverEndDate: daysAgo(-1), displayID: 7 };
  // The number "theirs" is replaced on saving: by 12, or by the displayID 7 where there is no
  // reference number. The last job starts exactly when today ends, which the board's strict
  // comparison leaves out.
  await JobsDispatch.saveEntitiesLocally([
    { jobID: 'numbered', ...job, jobStatusReferenceNumber: 12, jobNumber: 'theirs' },
    { jobID: 'plain', ...job, jobNumber: 'theirs', expirationDate: daysAgo(3) },
    { jobID: 'tomorrow', ...job, startDate: dayjs().add(1, 'day').startOf('day').toISOString() },
  ]);
  const today = dayjs().startOf('day').toISOString();
  const active = await JobsDispatch.getActiveJobs(today);
  expect(active.map(({ jobID, jobNumber }) => [jobID, jobNumber])).toEqual([
    ['numbered', '12'],
    ['plain', '7'],
  ]);
  const days = (await JobsDispatch.getOnlineJobs()).map((row) =>
    dayjs(row.expirationDate).diff(dayjs(), 'day', true),
  );
  // Slightly less than 7 by the time of the read, hence the rounding. The past expiration given
  // for plain was replaced too.
  expect(days.map(Math.round)).toEqual([7, 7, 7]);
});

test.each([
  ['six days ago', daysAgo(6), 0],
  ['eight days ago', daysAgo(8), 1],
  ['never', null, 0],
])('an asked-for job that was renewed %s', async (_, updatedOn, queued) => {
  await ForcedObjects.saveEntityLocally({ forcedObjectID: 'f', objectID: 'Job-1', updatedOn });
  // The request is found although the id is written in another case.
  await ForcedObjects.updateForcedObjectForJob('JOB-1');
  await ForcedObjects.updateForcedObjectForJob('other');
  const { patches } = await databaseService.getPostables();
  expect(patches).toHaveLength(queued);
  for (const { changes } of patches) {
    const { patch } = JSON.parse(String(changes));
    expect(patch).toMatchObject({ type: 'update-forcedobject', id: 'f' });
    expect(dayjs().diff(patch.changes.updatedOn, 'minute')).toBe(0);
  }
});
