/*
 * Offers the heavier repairs of the local data and a switch for the kind of file addresses. The
 * full download, the reset and the backup need a connection. The first two also wait for running
 * transfers, which are read from the store, while the backup waits just for an earlier backup.
 * Each press runs through its own action, and the notes under the buttons tell the user what will
 * happen or why a button is idle.
 */
import { Text } from 'react-native';

import { TrackEvent } from '@/app/constants/events';
import { Images } from '@/app/constants/images';
import type { ToolsRoute } from '@/app/constants/routes';
import { SessionStatus } from '@/app/constants/sessionStatus';
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { Switch } from '@/app/kit/controls/Switch';
import { useAction } from '@/app/kit/hooks/useAction';
import { CardNarrow, Page, PageBody, Section } from '@/app/kit/layouts/boxes';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf } from '@/app/strings/translator';
import { needingConnection, SettingsButton, type SettingsButtonProps } from '@/app/tools/SettingsButton';
import { useSessionStatus } from '@/app/widgets/hooks/useSessionStatus';
import { refreshData } from '@/KorvaneLib/server/downloads';
import Korvane from '@/KorvaneLib/server/Korvane';
import { leaveBy } from '@/KorvaneLib/server/leaving';
import { startAppDataSync } from '@/KorvaneLib/server/supportActions';
import { trackEvent } from '@/platform/analytics';
import { useStoredSwitch } from './useStoredSwitch';

declare global {
  interface RouteParams {
    [ToolsRoute.ADVANCED]: undefined;
  }
}

/**
 * Both are bound to a prefix, so `text('fullsync')` looks up 'scenes.tools.settings.fullsync'.
 */
const text = textsOf('scenes.tools.settings');
const alerts = textsOf('utils.alerts');

const Operation = ({ note, ...button }: SettingsButtonProps & { note?: string }) => (
  <Section>
    <CardNarrow>
      <SettingsButton {...button} />
    </CardNarrow>
    {note ? <Text style={[globalSS.mt8, globalSS.ph4, globalSS.color_Gray700]}>{note}</Text> : null}
  </Section>
);

/** Changes may be queued while no upload is under way: refused ones, and those of the last moments. */
const askToReset = (): Promise<void> =>
  leaveBy({
    // The question depends on the number of changes not yet sent: 0 leaves the message empty, 3
    // names three, and an unknown number is shown as '?'. `leaveBy` is given the reset itself as
    // `go`.
    ask: (unsent) => ({
      title: alerts('title.resyncdata'),
      message: unsent === 0 ? '' : alerts('messages.resetunsent', { count: unsent ?? '?' }),
      cancel: alerts('actions.cancel'),
      leave: alerts('actions.resync'),
    }),
    deletes: true,
    go: Korvane.resetAllData,
  });

/** What support may ask somebody to do: download all again, start anew, send a backup. */
export function AdvancedSettingsScreen() {
  const [{ connected, authState }] = useSessionStatus();
  // Covers both directions, downloads and uploads, because a full download or a reset shouldn't
  // start in the middle of either.
  const isTransferring = useAppSelector(
    (state) => state.downloading.isDownloading || Boolean(state.globalBannerStateReducer.isPostInProgress),
  );
  const isBackingUp = useAppSelector((state) => state.uiChanges.isAppDataBackupButtonActive);
  const [usesNewURLs, setUsesNewURLs] = useStoredSwitch(
    AsyncStorageKeys.USE_KORVANE_BLOB_STORAGE_URLS,
    false,
  );

  // The buttons look at the connection and not at the sign-in, so the action below checks this
  // itself and does nothing for a user who isn't signed in.
  const isSignedIn = authState === SessionStatus.authenticated;
  const [fullSync, isSyncing] = useAction('AdvancedSettings.fullSync', async () => {
    if (!isSignedIn) return;
    // The event says `isDeltaChanges: false`, matching the `false` given to `refreshData`; the two
    // belong together.
    trackEvent(TrackEvent.RESYNC, { isDeltaChanges: false });
    await refreshData(false);
  });
  // `isSyncing` is this screen's own action, so the buttons stay blocked for as long as it runs,
  // whatever the store says about downloads.
  const isBusy = isTransferring || isSyncing;
  const [reset] = useAction('AdvancedSettings.askToReset', askToReset);
  // Stores the choice and reports it as text, 'true' or 'false'. The switch has no connection
  // check and works offline too.
  const switchURLs = (isOn: boolean) => {
    setUsesNewURLs(isOn);
    trackEvent(TrackEvent.USE_KORVANE_BLOB_STORAGE_URLS, { value: String(isOn) });
  };

  // Chosen for the connected case: waiting while busy, otherwise the usual explanation. Offline,
  // the note about the missing connection takes precedence below.
  const resetNote = isBusy ? 'messages.resyncdatamsgwaiting' : 'messages.resyncdatamsg';
  return (
    <Page>
      <ScrollViewBase>
        <PageBody style={globalSS.pt8}>
          <Operation
            icon={Images.SWAP_VERTICAL}
            label={needingConnection(text('fullsync'), connected)}
            disabled={!connected || isBusy}
            onPress={fullSync}
            note={alerts('messages.fullsyncdatamsg')}
          />
          <Operation
            icon={Images.DATABASE_REFRESH}
            label={needingConnection(text('refreshbutton'), connected)}
            disabled={!connected || isBusy}
            onPress={reset}
            note={alerts(connected ? resetNote : 'messages.resyncdatamsgoffline')}
          />
          <Operation
            icon={Images.BACKUP_RESTORE}
            label={needingConnection(text('backupappdata'), connected)}
            disabled={!connected || isBackingUp}
            onPress={() => void startAppDataSync()}
          />
          <Operation
            icon={Images.WEB}
            label={text('korvaneurls')}
            right={
              <Switch
                accessibilityLabel={`${text('korvaneurls')} Toggle Switch`}
                value={usesNewURLs}
                onValueChange={switchURLs}
              />
            }
          />
        </PageBody>
      </ScrollViewBase>
    </Page>
  );
}
