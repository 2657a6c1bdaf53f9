import { useEffect, useState } from 'react';
import { AppState } from 'react-native';

import { TrackEvent } from '@/app/constants/events';
import { SessionStatus } from '@/app/constants/sessionStatus';
import { useHook } from '@/app/kit/hooks/useHook';
import type { ConnectionStatus } from '@/app/widgets/hooks/useSessionStatus';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { PushTokenRegistration } from '@/KorvaneLib/bridges/PushTokenRegistration';
import { currentSession } from '@/KorvaneLib/Database/currentSession';
import { Database } from '@/KorvaneLib/Database/Database';
import { messageOf } from '@/KorvaneLib/Database/failures';
import { tables } from '@/KorvaneLib/Database/registry';
import { usableSession } from '@/KorvaneLib/server/agentConfiguration';
import { isDateRight } from '@/KorvaneLib/server/deviceTime';
import Korvane from '@/KorvaneLib/server/Korvane';
import { startUsageSession, trackEvent } from '@/platform/analytics';
import { handleAppStateChange } from './automaticDownloads';

const report = (failure: unknown) =>
  trackEvent(TrackEvent.SYNC_ERROR, { type: 'start', message: messageOf(failure, 'the start') });

function announceUser(): void {
  const session = currentSession();
  if (!session) return;
  startUsageSession({
    visitorID: session.userID.toUpperCase(),
    accountID: String(session.shardID).toUpperCase(),
    visitorData: { email: session.userName },
    accountData: {},
  });
}

interface FirstDownload {
  /** Before that there is nothing to show. */
  hasBegun: boolean;
  /** Also before the agent has accepted it, and between its tries. */
  isRunning: boolean;
}

/**
 * Downloads without being asked: when a user and the server come together, and on the return to the app. Tells how far
 * the user's first download is.
 */
export function useAutomaticDownloads({ authState, connected }: ConnectionStatus): FirstDownload {
  const [hasBegun, setHasBegun] = useState(false);
  const [running, setRunning] = useState(0);
  // On a full phone, say, the person makes room first, and then tries again.
  const isOpened = useHook(Database.openingFailureSubject) === null;
  const isUsable = connected && isOpened && authState === SessionStatus.authenticated;

  const hasTenant = authState !== SessionStatus.none && authState !== SessionStatus.clientManager;
  if (hasBegun && !hasTenant) setHasBegun(false);

  useEffect(() => {
    if (!isUsable) return undefined;
    let isCurrent = true;
    const start = async () => {
      const isFirst = !(await Korvane.hasData());
      if (!isCurrent) return;
      if (isFirst) {
        setHasBegun(true);
        setRunning((count) => count + 1);
        await Korvane.refreshData(() => setRunning((count) => count - 1), false);
      } else {
        // What is queued goes up first: each download sees to that, and doesn't wait for what can't be sent.
        await Korvane.refreshData(null, true);
        await Database.removeAllExpiredData();
        await usableSession();
        if (!isDateRight()) return;
        await KorvaneNative.clearCachedFiles((fileIDs) => tables.File.findSent(fileIDs));
        await Database.removeUnusedDatabases();
      }
    };
    announceUser();
    start().catch(report);
    void PushTokenRegistration.handleFirebaseTokenRegistration();
    return () => {
      isCurrent = false;
    };
  }, [isUsable]);

  useEffect(() => {
    const subscription = AppState.addEventListener('change', (state) => {
      handleAppStateChange(state).catch(report);
    });
    return () => subscription.remove();
  }, []);

  return { hasBegun, isRunning: hasBegun && running > 0 };
}
