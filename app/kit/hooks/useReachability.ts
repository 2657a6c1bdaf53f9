import { useSyncExternalStore } from 'react';

import { addReachabilityListener, isReachable } from '@/platform/reachability';

function subscribe(listener: () => void): () => void {
  const subscription = addReachabilityListener(listener);
  return () => subscription.remove();
}

/** Whether the server can be reached; null as long as that isn't known yet. */
export const useReachability = (): boolean | null => useSyncExternalStore(subscribe, isReachable);
