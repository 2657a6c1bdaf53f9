/*
 * Tests the board's job functions and the recent jobs against a test database. They cover how the
 * device's jobs and the lent ones are merged and sorted, how downloads are requested, and how
 * recent jobs are remembered for each person.
 */
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { store } from '@/app/store/store';
import { getRecentJobs, markRecentJobViewed } from '@/app/widgets/jobs/recentJobs';
import { DatabaseBase } from '@/KorvaneLib/Database/DatabaseBase';
import { tables } from '@/KorvaneLib/Database/registry';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import { currentSessionSubject, type Session } from '@/KorvaneLib/Database/currentSession';
import { keyValueStore } from '@/platform/keyValueStore';
import { withDatabase } from '@/testing/withDatabase';
import { canBeRequested, getActiveJobsFromDatabase, saveForcedObjectsForJobs } from './dispatchJobs';

withDatabase();

const DAY = '2024-05-14T00:00:00Z';
/**
 * Falls within DAY unless `more` says otherwise.
 */
const job = (jobID: string, name: string, more: Partial<JobRow> = {}) => ({
  jobID,
  name,
  cancelled: false,
  startDate: '2024-05-14T08:00:00Z',
  estimatedEndDate: '2024-05-14T16:00:00Z',
  ...more,
});
/**
 * Reads the filter at the time of the call.
 */
const jobsOfDay = () => getActiveJobsFromDatabase(DAY, store.getState().dispatchJobFilter);

test("the device's own row of a job wins over the lent one, wherever it has moved", async () => {
  await tables.Jobs.saveEntitiesLocally([
    job('both', 'Mine'),
    job('moved', 'Moved', { startDate: '2024-06-01T08:00:00Z' }),
    job('ten', 'dig', { jobNumber: '10' }),
    job('nine', 'dig', { jobNumber: '9' }),
  ]);
  // "MOVED" differs from the device's "moved" only in case and must still count as the same job.
  // "early" starts at 09:00 at +02:00, which is 07:00 UTC, so it comes before those of 08:00.
  await tables.JobsDispatch.saveEntitiesLocally([
    job('both', 'Stale'),
    job('MOVED', 'Stale'),
    job('early', 'Zinc', { startDate: '2024-05-14T09:00:00+02:00' }),
  ]);
  const jobs = await jobsOfDay();
  // Equal starts fall back to the name, and the two named "dig" to the number: 9 before 10, which
  // a comparison as text would reverse.
  expect(jobs.map(({ jobID }) => jobID)).toEqual(['early', 'nine', 'ten', 'both']);
  expect(jobs.filter(canBeRequested).map(({ jobID }) => jobID)).toEqual(['early']);

  // The server, asked for this day, no longer names it: it has moved since it was lent.
  const now = await getActiveJobsFromDatabase(DAY, store.getState().dispatchJobFilter, new Set(['other']));
  // The set limits lent jobs only: "early" goes, while the device's own stay without being named.
  expect(now.map(({ jobID }) => jobID)).toEqual(['nine', 'ten', 'both']);
});

const requests = () =>
  DatabaseBase.getFilteredData<{ forcedObjectID: string }>({ table: tables.ForcedObjects });

test('a job is requested once, however often it is asked for, and again when the request was withdrawn', async () => {
  await tables.JobsDispatch.saveEntitiesLocally([job('lent', 'Lent')]);
  const jobs = await jobsOfDay();
  // Both calls start before either has finished, so the check for an existing request has to hold
  // between them too.
  await Promise.all([saveForcedObjectsForJobs(jobs, 'user'), saveForcedObjectsForJobs(jobs, 'user')]);
  const [request, ...others] = await requests();
  expect(others).toEqual([]);
  const { forcedObjectID } = request!;
  expect(await jobsOfDay()).toMatchObject([{ hasPost: 1, forcedObjectID }]);

  await tables.ForcedObjects.changeEntity(forcedObjectID, { deleted: true });
  const again = (await jobsOfDay()).filter(canBeRequested);
  await saveForcedObjectsForJobs(again, 'user');
  // The withdrawn request is still counted here, next to the new one.
  expect(await requests()).toHaveLength(2);
});

test('the last five jobs are remembered for each person, each once, after a list that could not be read', async () => {
  const enter = (userID: string) => currentSessionSubject.next({ userID, shardID: '1' } as Session);
  enter('ann');
  const key = AsyncStorageKeys.recentDispatchJobIDs;
  // This is not valid JSON; the marks that follow must get past it.
  await keyValueStore.set(key, '{broken');
  await tables.Jobs.saveEntitiesLocally([...'abcdef'].map((id) => job(id, id)));
  for (const id of [...'abcdec', 'not here']) await markRecentJobViewed(key, id);
  // Newest first. The second view of "c" moves it forward instead of adding it twice. "not here"
  // takes one of the five places but has no job to show, so four remain and "a" has dropped out.
  expect((await getRecentJobs(key)).map(({ jobID }) => jobID)).toEqual([...'cedb']);
  enter('bob');
  expect(await getRecentJobs(key)).toEqual([]);
});
