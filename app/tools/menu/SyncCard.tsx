/*
 * Lets the user exchange data with the server by hand and shows how that stands. A tap renews a
 * stale session first, then sends pending changes, then downloads. The label, spinner and tap
 * action follow from three sources of activity: uploads, the download state in the store, and the
 * running action itself. Below the button stands the number of unsent changes, read again whenever
 * uploads or local changes may have altered it.
 */
import dayjs from 'dayjs';
import { useEffect, useRef, useState, useSyncExternalStore } from 'react';
import { Text } from 'react-native';

import { tellNotRenewed } from '@/app/constants/alerts';
import { TrackEvent } from '@/app/constants/events';
import { Images } from '@/app/constants/images';
import { SessionStatus } from '@/app/constants/sessionStatus';
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { Spinner } from '@/app/kit/controls/Spinner';
import { useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { useShownValue } from '@/app/kit/hooks/useShownValue';
import { useVisits } from '@/app/kit/hooks/useVisits';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf } from '@/app/strings/translator';
import { DownloadWindow } from '@/app/session/DownloadWindow';
import { needingConnection, SettingsButton } from '@/app/tools/SettingsButton';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { useSessionStatus } from '@/app/widgets/hooks/useSessionStatus';
import { KorvaneNativePost } from '@/KorvaneLib/bridges/KorvaneNativePost';
import { Database } from '@/KorvaneLib/Database/Database';
import { refreshData } from '@/KorvaneLib/server/downloads';
import Korvane from '@/KorvaneLib/server/Korvane';
import { sendEverything } from '@/KorvaneLib/server/uploadLoop';
import { trackEvent } from '@/platform/analytics';
import { postEvents } from '@/platform/uploadAgent';

const text = textsOf('scenes.tools.toolsscreen');

/** What waits goes up before anything comes down. */
async function startPostOrSync(): Promise<void> {
  // The resync event is tracked only when nothing was pending; a run that has to upload first goes
  // without it.
  if ((await Database.countPending()) > 0) await sendEverything();
  else trackEvent(TrackEvent.RESYNC, { isDeltaChanges: true });
  // Reached only once the upload has resolved: if sendEverything rejects, nothing is downloaded
  // and the failure goes to the caller.
  await refreshData(true);
}

/**
 * Stands outside the component so that its identity stays the same; useSyncExternalStore
 * subscribes anew whenever it is given another function.
 */
function subscribeToContents(listener: () => void): () => void {
  const subscription = postEvents.addListener('PostAgent.contentSettled', listener);
  return () => subscription.remove();
}

/**
 * Nothing stored gives Number(null), which is 0, and unreadable text gives NaN. Both are falsy, so
 * the result is null and no "Invalid Date" is shown.
 */
async function getLastSyncTime(): Promise<string | null> {
  const stored = Number(await Korvane.getAsyncStorageBySession(AsyncStorageKeys.LAST_SYNC_TIME));
  return stored ? `${text('lastsync')} ${dayjs(stored).format('MM/DD/YYYY h:mm A')}` : null;
}

/** What is on its way, what is still unsent, and the button that exchanges both with the server. */
export function SyncCard() {
  const [{ connected, authState }] = useSessionStatus();
  const isDownloading = useAppSelector((state) => state.downloading.isDownloading);
  const upload = useAppSelector((state) => state.globalBannerStateReducer);
  const [isProgressOpen, setIsProgressOpen] = useState(false);

  const visits = useVisits();
  // Read again on a visit, when a download starts or ends, and when the connection changes.
  const { value: lastSync } = useRead(getLastSyncTime, [visits, isDownloading, connected]);
  // Until the first read is through, the count is 0 and shows in grey.
  const { value: count = 0 } = useRead(
    () => Database.countPending(),
    [visits, useShownValue(upload), useChanges('POST', 'PATCH')],
  );

  // Withdraws the alert about a failed renewal. A ref will do, since nothing drawn depends on it.
  const takeBack = useRef<(() => void) | undefined>(undefined);
  // The work is in the cleanup, which runs when authState changes and on unmount. It reads the ref
  // at that moment, so it also finds an alert raised after the effect ran.
  useEffect(() => () => takeBack.current?.(), [authState]);
  // Turns a failure into false instead of throwing, so that syncNow stops quietly and
  // tellReadFailure does not add a second message.
  const renewSession = async (): Promise<boolean> => {
    try {
      await Korvane.refreshToken();
      return true;
    } catch {
      // A refusal has been told already, and has signed the user out.
      if (Korvane.getSession()) takeBack.current = tellNotRenewed();
      return false;
    }
  };

  const [syncNow, isSyncing] = useAction(
    'ToolsScreen.syncNow',
    async () => {
      // Only a stale session is renewed. Any other status but authenticated gives false, and the
      // tap then does nothing.
      const isSignedIn =
        authState === SessionStatus.stale ? await renewSession() : authState === SessionStatus.authenticated;
      if (isSignedIn) await startPostOrSync();
    },
    tellReadFailure,
  );

  // A photo that takes long goes up beside all else.
  const isSendingContents = useSyncExternalStore(subscribeToContents, KorvaneNativePost.isSendingContents);
  // Two separate signs of an upload: the post state in the store, and contents such as photos,
  // which the native side reports by itself.
  const isUploading = Boolean(upload.isPostInProgress) || isSendingContents;
  // On a slow line it takes a while to renew the session, before anything else shows.
  const isBusy = connected && (isUploading || isDownloading || isSyncing);
  // An upload takes precedence: if a download runs as well, the label still speaks of pushing
  // changes.
  const work = isUploading ? 'pushingchages' : 'syncingchanges';
  // During a download a tap opens the progress window instead of starting a sync. That is why the
  // button stays enabled then, even while isSyncing is true.
  return (
    <>
      <CardNarrow>
        <SettingsButton
          icon={Images.SYNC}
          left={isBusy ? <Spinner /> : undefined}
          label={needingConnection(text(isBusy ? work : 'syncnowbutton'), connected)}
          subtitle={lastSync}
          hasLink={isDownloading}
          // A tap also gives up what hangs in an upload, and sends it anew.
          disabled={!connected || (isSyncing && !isDownloading)}
          onPress={isDownloading ? () => setIsProgressOpen(true) : syncNow}
        />
      </CardNarrow>
      <Text
        style={[
          globalSS.mt8,
          globalSS.text_center,
          count > 0 ? globalSS.color_error : globalSS.color_Gray700,
        ]}
      >
        {text('pendingchanges', { count })}
      </Text>
      {isProgressOpen ? <DownloadWindow onClose={() => setIsProgressOpen(false)} /> : null}
    </>
  );
}
