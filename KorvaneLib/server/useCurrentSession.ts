import { useSyncExternalStore } from 'react';

import { currentSessionSubject, type SessionValue } from '@/KorvaneLib/Database/currentSession';

function subscribe(listener: () => void): () => void {
  const subscription = currentSessionSubject.subscribe(listener);
  return () => subscription.unsubscribe();
}

/** The current session, for as long as the screen is shown. */
export function useCurrentSession(): SessionValue {
  return useSyncExternalStore(subscribe, () => currentSessionSubject.value);
}
