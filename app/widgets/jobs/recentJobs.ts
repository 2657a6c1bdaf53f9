import sql, { join } from 'sql-template-tag';

import type { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { idsOf } from '@/KorvaneLib/Database/conversions';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { tables } from '@/KorvaneLib/Database/registry';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';

/** The jobs tab and the dispatch board each remember their own, for each person. */
export type RecentJobsKey = (typeof AsyncStorageKeys)['recentRegularJobIDs' | 'recentDispatchJobIDs'];

export type RecentJob = JobRow & { clientName: string | null };

const MOST = 5;

async function readIDs(key: RecentJobsKey): Promise<string[]> {
  const stored = await StorageManager.getUserItem(key);
  try {
    return idsOf(stored);
  } catch {
    // The next view replaces what can't be read.
    return [];
  }
}

/** Puts a job at the head of a list. */
export async function markRecentJobViewed(key: RecentJobsKey, jobID: string): Promise<void> {
  const others = (await readIDs(key)).filter((id) => id !== jobID);
  await StorageManager.setUserItem(key, JSON.stringify([jobID, ...others].slice(0, MOST)));
}

/** The jobs of a list that are on the device, the last viewed first. */
export async function getRecentJobs(key: RecentJobsKey): Promise<RecentJob[]> {
  const ids = await readIDs(key);
  if (ids.length === 0) return [];
  const places = ids.map((id, place) => sql`WHEN ${id} THEN ${place + 1}`);
  return tables.Jobs.getRecentJobs(new Filter('jobID', ids), sql`CASE jobID ${join(places, ' ')} END`);
}
