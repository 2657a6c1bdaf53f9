import dayjs from 'dayjs';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { compareNames } from '@/app/kit/lists/compareNames';
import { foundOrFirstRows } from '@/app/kit/lists/searchData';
import type { DispatchJobFilter } from '@/app/store/dispatchJobFilter';
import { DatabaseBase } from '@/KorvaneLib/Database/DatabaseBase';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import type { ActiveJob } from '@/KorvaneLib/Database/tables/jobs/getActiveJobsQuery';
import { namesOfJob } from '@/KorvaneLib/Database/tables/jobs/jobNumber';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import Korvane from '@/KorvaneLib/server/Korvane';
import { rowsGiven } from '@/KorvaneLib/server/onlineRequests';

/** A job of the board's day. */
export type DispatchJob = ActiveJob & { clientName: string };

export type DayFilter = Omit<DispatchJobFilter, 'jobsCount'>;

type Sorted = Pick<JobRow, 'startDate' | 'name' | 'jobNumber'>;

/** By start, then by name, then by number. */
function sortJobs(a: Sorted, b: Sorted): number {
  const starts = dayjs(a.startDate).diff(b.startDate, 'second');
  if (starts) return starts;
  if (a.name !== b.name) return compareNames(a.name, b.name);
  return Number(a.jobNumber) - Number(b.jobNumber) || 0;
}

/**
 * The jobs of the day that begins at this time: those of the device, and those that the server has lent beyond them.
 * Of these only the ones that it has `named` for the day, if it was asked: an older copy may have moved to another day.
 */
export async function getActiveJobsFromDatabase(
  day: string,
  filter: DayFilter,
  named?: ReadonlySet<unknown>,
): Promise<DispatchJob[]> {
  const [local, lent] = await Promise.all([
    tables.Jobs.getActiveJobs(day, filter),
    tables.JobsDispatch.getActiveJobs(day, filter),
  ]);
  // A job that the device has cancelled, moved or filtered out must not come back as its lent copy.
  const held = await DatabaseBase.getFilteredData<Pick<JobRow, 'jobID'>>({
    table: tables.Jobs,
    columns: ['jobID'],
    filter: new Filter(
      'jobID',
      lent.map(({ jobID }) => jobID),
    ),
  });
  const others = lent.filter(
    ({ jobID }) => !held.some((own) => isSameID(own.jobID, jobID)) && (!named || named.has(jobID)),
  );
  return [...local, ...others].sort(sortJobs).map((job) => {
    const client: { name: string } = JSON.parse(job.Client);
    return { ...job, clientName: client.name };
  });
}

/** Asks the server for everybody's jobs of a day and keeps them for a while. Gives their ids; fails without an answer. */
export async function fetchOnlineJobs(day: string): Promise<ReadonlySet<unknown>> {
  const jobs = rowsGiven(await Korvane.getOnlineJobsData(day), 'jobs');
  if (jobs.length > 0) await tables.JobsDispatch.saveEntitiesLocally(jobs);
  return new Set(jobs.map(({ jobID }) => jobID));
}

/** Whether the job is only lent, and nobody has asked for it yet. */
export const canBeRequested = (job: JobRow & Partial<Pick<ActiveJob, 'forcedObjectID'>>): boolean =>
  Boolean(job.expirationDate) && !job.forcedObjectID;

/** Asks the server to add jobs to the user's downloads, each once. The jobs come as soon as it has heard of that. */
export function saveForcedObjectsForJobs(jobs: readonly JobRow[], userID: string): Promise<void> {
  return inTransaction(async ({ ForcedObjects }) => {
    const requests = [];
    for (const { jobID } of jobs) {
      if (!jobID || (await ForcedObjects.getForcedObjectByJob(jobID))) continue;
      requests.push({
        ...(await ForcedObjects.getNewRecord()),
        objectID: jobID,
        entityTypeID: String(EntityTypeID.JOBS),
        userID,
        createdByID: userID,
        updatedByID: userID,
      });
    }
    await ForcedObjects.saveNewEntities(requests);
  });
}

/** Every job that matches; without a search the first hundred. */
export const searchJobs = (jobs: readonly DispatchJob[], searchString: string): readonly DispatchJob[] =>
  foundOrFirstRows(jobs, searchString, (job) => [...namesOfJob(job), job.description]);
