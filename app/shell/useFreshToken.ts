import { useEffect, useState } from 'react';

import { tellNotRenewed } from '@/app/constants/alerts';
import { SessionStatus } from '@/app/constants/sessionStatus';
import type { ConnectionStatus } from '@/app/widgets/hooks/useSessionStatus';
import Korvane from '@/KorvaneLib/server/Korvane';
import { isCancel, isSessionRefused } from '@/KorvaneLib/server/KorvaneAPI';
import { Retry } from '@/KorvaneLib/server/Retry';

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
    const next = new Retry();
    let isCurrent = true;
    let takeBack: (() => void) | undefined;
    const renew = async () => {
      try {
        await Korvane.refreshToken();
      } catch (failure) {
        if (!isCurrent || isSessionRefused(failure)) return;
        // Whoever calls off a switch of accounts, say, still needs a token.
        next.later(renew);
        if (isCancel(failure)) return;
        if (round === 0) takeBack ??= tellNotRenewed();
        setHasFailed(true);
      }
    };
    void renew();
    return () => {
      isCurrent = false;
      next.cancel();
      takeBack?.();
    };
  }, [isNeeded, round]);
  return { hasFailed: isNeeded && hasFailed, again: () => setRound(round + 1) };
}
