import { useEffect } from 'react';

import { useAppDispatch, useAppSelector } from '@/app/store/hooks';
import { messageOf, reportDatabaseError } from '@/KorvaneLib/Database/failures';
import { configureTabItemsData } from './configureTabItemsData';

/** Arranges the tabs whenever something has changed about the user. Before the user's own row has come there are none. */
export function useTabMenu(): void {
  const dispatch = useAppDispatch();
  // Each download publishes the user anew, mostly unchanged.
  const user = useAppSelector(({ currentUser }) => (currentUser.userID ? JSON.stringify(currentUser) : null));
  useEffect(() => {
    if (!user) return undefined;
    let isCurrent = true;
    configureTabItemsData(JSON.parse(user), (details) => {
      if (isCurrent) dispatch(details);
    }).catch((failure: unknown) => reportDatabaseError(messageOf(failure, 'the tab menu')));
    return () => {
      isCurrent = false;
    };
  }, [user, dispatch]);
}
