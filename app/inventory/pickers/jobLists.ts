import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { type InventoryFlow, isCheckIn, type PickedJob } from '@/app/inventory/InventoryFlow';
import { searchRows } from '@/app/kit/lists/searchData';
import { tables } from '@/KorvaneLib/Database/registry';
import type { JobListRequest } from '@/KorvaneLib/Database/tables/jobs/jobViewQueries';
import Korvane from '@/KorvaneLib/server/Korvane';

/** The first jobs whose name or number contains the text. */
export const firstJobs = (jobs: readonly PickedJob[], searchText: string): readonly PickedJob[] =>
  searchRows(jobs, searchText, (job) => [job.name, job.displayID]).slice(0, LIST_MAX_LIMIT);

/** The person's own jobs. For a check-in: the jobs of this device that still hold parts. */
export const readAssignedJobs = (
  flow: InventoryFlow | undefined,
  person: JobListRequest,
  searchText: string,
): Promise<PickedJob[]> =>
  isCheckIn(flow)
    ? tables.Jobs.getJobsForInventoryCheckIn(flow?.selectedProduct?.productID, searchText)
    : tables.Jobs.getJobsForInventoryCheckOut(person, searchText);

/** Those that are fetched stay for a week, so that parts can be taken for them and brought back without a signal. */
async function fetchJobs(): Promise<PickedJob[] | undefined> {
  const answer = await Korvane.getOnlineData(null, tables.Jobs.modelObject!);
  return answer?.jobs;
}

/**
 * Everybody else's jobs: the server's, or without an answer those that it gave before. For a check-in: those that still
 * hold parts, the first that the search finds.
 */
export async function readOtherJobs(
  flow: InventoryFlow | undefined,
  person: JobListRequest,
  isOnline: boolean,
  searchText = '',
): Promise<PickedJob[]> {
  if (isCheckIn(flow))
    return tables.JobsDispatch.getJobsForInventoryCheckIn(flow?.selectedProduct?.productID, searchText);

  const fetched = isOnline ? await fetchJobs() : undefined;
  const jobs = fetched ?? (await tables.JobsDispatch.getOnlineJobs());
  const assigned = await tables.Jobs.whichAreOpen(
    person,
    jobs.map(({ jobID }) => jobID),
  );
  const others = jobs.filter(({ jobID }) => !assigned.has(jobID));
  if (fetched && others.length > 0) await tables.JobsDispatch.saveEntitiesLocally(others);
  return others;
}
