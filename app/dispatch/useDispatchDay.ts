import { useEffect, useState } from 'react';
import { shallowEqual } from 'react-redux';

import { useAction } from '@/app/kit/hooks/useAction';
import { useReachability } from '@/app/kit/hooks/useReachability';
import { useRead } from '@/app/kit/hooks/useRead';
import { setJobsCount } from '@/app/store/dispatchJobFilter';
import { useAppDispatch, useAppSelector } from '@/app/store/hooks';
import { useChanges } from '@/app/widgets/hooks/useChanges';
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

/** The jobs of a day under the board's filters. `download` is null while there is no user to ask in the name of. */
export function useDispatchDay(day: string) {
  const dispatch = useAppDispatch();
  // Without the count: it is the result of this read, and no reason for another.
  const filter = useAppSelector(({ dispatchJobFilter: { jobsCount: _, ...chosen } }) => chosen, shallowEqual);
  const online = useOnlineJobs(day);
  const changes = useChanges('Jobs', 'JobsDispatch', 'ForcedObjects', 'Assignments', 'Client', 'POST');
  const {
    value: jobs,
    error,
    again,
  } = useRead(
    () => getActiveJobsFromDatabase(day, filter, online.named),
    [day, filter, online.named, changes],
  );
  const userID = useAppSelector((state) => state.currentUser.userID);
  const [download] = useAction('DispatchHomeScreen.download', async (wanted: readonly DispatchJob[]) => {
    if (userID) await saveForcedObjectsForJobs(wanted.filter(canBeRequested), userID);
  });

  const count = jobs?.length;
  useEffect(() => {
    if (count !== undefined) dispatch(setJobsCount(count));
  }, [count, dispatch]);

  return {
    jobs: jobs ?? NONE,
    loading: !jobs || online.reading,
    online,
    error,
    again,
    download: userID ? download : null,
  };
}

const NONE: readonly DispatchJob[] = [];
