/*
 * Keeps the latest pair from `connectionAuthCombined` in component state while the view is
 * mounted, and ends the subscription when it unmounts.
 */
import { useEffect, useState } from 'react';

import { SessionStatus, type SessionStatusValue } from '@/app/constants/sessionStatus';
import { connectionAuthCombined } from '@/KorvaneLib/server/connection';

export interface ConnectionStatus {
  authState: SessionStatusValue;
  connected: boolean;
}

/** The session and the connection, for what can be done only with both. */
export function useSessionStatus(): [ConnectionStatus] {
  // Until a pair has arrived, the session counts as waiting and the connection as absent.
  const [status, setStatus] = useState<ConnectionStatus>({
    authState: SessionStatus.waiting,
    connected: false,
  });
  useEffect(() => {
    const subscription = connectionAuthCombined.subscribe(([connected, authState]) =>
      setStatus({ authState, connected }),
    );
    return () => subscription.unsubscribe();
  }, []);
  return [status];
}
