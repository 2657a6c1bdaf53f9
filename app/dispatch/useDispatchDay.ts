import { useEffect, useEffectEvent, useState } from 'react';
import { shallowEqual } from 'react-redux';

import { TrackEvent } from '@/app/constants/events';
import { useAction } from '@/app/kit/hooks/useAction';
import { useReachability } from '@/app/kit/hooks/useReachability';
import { useRead } from '@/app/kit/hooks/useRead';
import { setJobsCount } from '@/app/store/dispatchJobFilter';
import { useAppDispatch, useAppSelector } from '@/app/store/hooks';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { DatabaseBase } from '@/KorvaneLib/Database/DatabaseBase';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { tables } from '@/KorvaneLib/Database/registry';
import { pullToRefresh } from '@/KorvaneLib/server/downloads';
import { trackFailure } from '@/platform/analytics';
import {
  canBeRequested,
  type DispatchJob,
  fetchOnlineJobs,
  getActiveJobsFromDatabase,
  saveForcedObjectsForJobs,
} from './dispatchJobs';

/** Asks the server. A day that has brought jobs isn't asked for again. */
function useOnlineJobs(day: string) {
  const isOnline = useReachability();
  const [named] = useState(() => new Map<string, ReadonlySet<unknown>>());
  const reading = useRead(async () => {
    if (isOnline && !named.get(day)?.size) named.set(day, await fetchOnlineJobs(day));
  }, [day, isOnline, named]);
  return { ...reading, named: named.get(day) };
}

/** Downloads requested jobs as soon as the server has heard of the requests. Gives the function that requests. */
function useDownloadRequests(jobs: readonly DispatchJob[] | undefined, onUploaded: () => void) {
  const userID = useAppSelector((state) => state.currentUser.userID);
  const upload = useAppSelector((state) => state.globalBannerStateReducer);
  const [awaited] = useState(() => new Set<string>());

  const check = useEffectEvent(async () => {
    const ids = [...awaited];
    if (ids.length === 0) return;
    const waiting = await DatabaseBase.getFilteredData<{ entityID: string }>({
      table: tables.POST,
      columns: ['entityID'],
      filter: new Filter('entityID', ids),
    });
    // While the upload still sends requests, more may follow: one download then fetches the jobs of all of them.
    if (waiting.length > 0 && upload.isPostInProgress) return;
    const sent = ids.filter((id) => !waiting.some(({ entityID }) => entityID === id) && awaited.delete(id));
    if (sent.length === 0) return;
    onUploaded();
    await pullToRefresh([
      tables.Jobs,
      tables.ForcedObjects,
      tables.ServiceTickets,
      tables.Assignments,
      tables.AssignmentCollections,
      tables.Employee,
      tables.JobLocations,
      tables.File,
    ]);
  });
  useEffect(() => {
    for (const { hasPost, forcedObjectID } of jobs ?? [])
      if (hasPost && forcedObjectID) awaited.add(forcedObjectID);
  }, [jobs, awaited]);
  useEffect(() => {
    // The next download of any kind brings the jobs too.
    check().catch((failure: unknown) => trackFailure(TrackEvent.READ_ERROR, 'useDownloadRequests', failure));
  }, [jobs, upload]);

  const [request] = useAction('DispatchHomeScreen.download', async (wanted: readonly DispatchJob[]) => {
    if (!userID) return;
    for (const id of await saveForcedObjectsForJobs(wanted.filter(canBeRequested), userID)) awaited.add(id);
  });
  return userID ? request : null;
}

/** The jobs of a day under the board's filters. `download` is null while there is no user to ask in the name of. */
export function useDispatchDay(day: string) {
  const dispatch = useAppDispatch();
  // Without the count: it is the result of this read, and no reason for another.
  const filter = useAppSelector(({ dispatchJobFilter: { jobsCount: _, ...chosen } }) => chosen, shallowEqual);
  const online = useOnlineJobs(day);
  const {
    value: jobs,
    error,
    again,
  } = useRead(
    () => getActiveJobsFromDatabase(day, filter, online.named),
    [day, filter, online.named, useChanges('Jobs', 'JobsDispatch', 'ForcedObjects', 'Assignments', 'Client')],
  );
  const download = useDownloadRequests(jobs, again);

  const count = jobs?.length;
  useEffect(() => {
    if (count !== undefined) dispatch(setJobsCount(count));
  }, [count, dispatch]);

  return { jobs: jobs ?? NONE, loading: !jobs || online.reading, online, error, again, download };
}

const NONE: readonly DispatchJob[] = [];
