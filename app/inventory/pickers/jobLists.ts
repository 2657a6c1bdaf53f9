import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { type InventoryFlow, isCheckIn, type PickedJob } from '@/app/inventory/InventoryFlow';
import { searchRows } from '@/app/kit/lists/searchData';
import { isSet } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import { ownJobNumber } from '@/KorvaneLib/Database/tables/jobs/jobNumber';
import type { JobListRequest } from '@/KorvaneLib/Database/tables/jobs/jobViewQueries';
import Korvane from '@/KorvaneLib/server/Korvane';
import { rowsGiven } from '@/KorvaneLib/server/onlineRequests';

/** The first jobs whose name or number contains the text. */
export const firstJobs = (jobs: readonly PickedJob[], searchText: string): readonly PickedJob[] =>
  searchRows(jobs, searchText, (job) => [job.name, job.displayID, ownJobNumber(job)]).slice(
    0,
    LIST_MAX_LIMIT,
  );

/** The person's own jobs. For a check-in: the jobs of this device that still hold parts. */
export const readAssignedJobs = (
  flow: InventoryFlow | undefined,
  person: JobListRequest,
  searchText: string,
): Promise<PickedJob[]> =>
  isCheckIn(flow)
    ? tables.Jobs.getJobsForInventoryCheckIn(flow?.selectedProduct?.productID, searchText)
    : tables.Jobs.getJobsForInventoryCheckOut(person, searchText);

export interface OtherJobs {
  jobs: readonly PickedJob[];
  /** False when the server has more, among which `searchOtherJobs` looks. */
  areAll: boolean;
  /** The server should have told of them and hasn't: these are the ones that it gave before. */
  areOld?: boolean;
}

/** The server gives no more jobs at a time. */
const MOST_FETCHED = 1000;

async function withoutAssigned(person: JobListRequest, jobs: readonly PickedJob[]): Promise<PickedJob[]> {
  const assigned = await tables.Jobs.whichAreOpen(
    person,
    jobs.map(({ jobID }) => jobID),
  );
  return jobs.filter(({ jobID }) => !assigned.has(jobID));
}

/**
 * Fetched jobs stay for a week, so that parts can be taken for them and brought back without a signal. Cancelled ones are
 * kept as such, and not offered.
 */
async function keepOthers(person: JobListRequest, fetched: readonly PickedJob[]): Promise<PickedJob[]> {
  const others = await withoutAssigned(person, fetched);
  if (others.length > 0) await tables.JobsDispatch.saveEntitiesLocally(others);
  return others.filter(({ cancelled }) => !isSet(cancelled));
}

/** Everybody else's jobs that the server gave before, for a check-out. */
export const readLentJobs = async (person: JobListRequest): Promise<PickedJob[]> =>
  withoutAssigned(person, await tables.JobsDispatch.getOnlineJobs());

/**
 * Everybody else's jobs: the server's, or without an answer those that it gave before. For a check-in: those that still
 * hold parts, the first that the search finds.
 */
export async function readOtherJobs(
  flow: InventoryFlow | undefined,
  person: JobListRequest,
  isOnline: boolean,
  searchText = '',
): Promise<OtherJobs> {
  if (isCheckIn(flow)) {
    const { productID } = flow?.selectedProduct ?? {};
    return {
      jobs: await tables.JobsDispatch.getJobsForInventoryCheckIn(productID, searchText),
      areAll: true,
    };
  }
  const answer = isOnline ? await Korvane.getOnlineData(null, tables.Jobs.modelObject!) : null;
  const fetched: PickedJob[] | undefined = answer?.jobs;
  if (fetched) return { jobs: await keepOthers(person, fetched), areAll: fetched.length < MOST_FETCHED };
  return { jobs: await readLentJobs(person), areAll: !isOnline, areOld: isOnline };
}

/** Everybody else's jobs that the server finds. Fails when it gives no answer. */
export async function searchOtherJobs(person: JobListRequest, searchText: string): Promise<PickedJob[]> {
  return keepOthers(person, rowsGiven(await Korvane.getOnlineJobsBySearchText(searchText), 'jobs'));
}
