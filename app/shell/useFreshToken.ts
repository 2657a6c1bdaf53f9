import { useEffect, useState } from 'react';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { SessionStatus } from '@/app/constants/sessionStatus';
import type { ConnectionStatus } from '@/app/widgets/hooks/useSessionStatus';
import Korvane from '@/KorvaneLib/server/Korvane';
import { isCancel, isSessionRefused } from '@/KorvaneLib/server/KorvaneAPI';

/** Milliseconds until a renewal that failed is tried again, and how far that grows. */
export const renewalPauses = { first: 5000, longest: 300_000 };

export interface Renewal {
  /** The server is there, and hasn't renewed the token yet. */
  hasFailed: boolean;
  again: () => void;
}

/** Renews a token that has run out. A refusal signs the user out, and says so; after anything else it tries again. */
export function useFreshToken({ authState, connected }: ConnectionStatus): Renewal {
  const isNeeded = connected && authState === SessionStatus.stale;
  const [hasFailed, setHasFailed] = useState(false);
  const [round, setRound] = useState(0);
  useEffect(() => {
    if (!isNeeded) return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    let isCurrent = true;
    const renew = async (pause: number) => {
      try {
        await Korvane.refreshToken();
      } catch (failure) {
        if (!isCurrent || isSessionRefused(failure)) return;
        // Whoever calls off a switch of accounts, say, still needs a token.
        const next = isCancel(failure) ? pause : Math.min(pause * 2, renewalPauses.longest);
        timer = setTimeout(() => void renew(next), pause);
        if (isCancel(failure)) return;
        if (round === 0 && pause === renewalPauses.first) {
          showAutoDismissAlert('Authentication Failed', 'Failed to re-authenticate user.');
        }
        setHasFailed(true);
      }
    };
    void renew(renewalPauses.first);
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [isNeeded, round]);
  return { hasFailed: isNeeded && hasFailed, again: () => setRound(round + 1) };
}
