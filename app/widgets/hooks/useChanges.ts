import { useEffect, useState } from 'react';
import { merge, of, switchMap, timer } from 'rxjs';

import { useShownValue } from '@/app/kit/hooks/useShownValue';
import { type TableName, types } from '@/KorvaneLib/Database/types';

/** Milliseconds. A download stores list after list, and one read after the last of them is enough. */
const DOWNLOAD_PAUSE = 300;

/**
 * Another number whenever one of these tables has changed: name it among what a read depends on. An edit counts at
 * once, a download when it pauses. A screen that lies below others hears of it when it comes back to the front.
 */
export function useChanges(...tableNames: [TableName, ...TableName[]]): number {
  const [count, setCount] = useState(0);
  const watched = [...new Set(tableNames)].join();
  useEffect(() => {
    const subscription = merge(...watched.split(',').map((name) => types[name as TableName].changes))
      .pipe(switchMap((cause) => (cause === 'download' ? timer(DOWNLOAD_PAUSE) : of(0))))
      .subscribe(() => setCount((before) => before + 1));
    return () => subscription.unsubscribe();
  }, [watched]);
  return useShownValue(count);
}
