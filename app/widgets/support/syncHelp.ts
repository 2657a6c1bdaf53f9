import { showAlertWithMultipleActions, showAutoDismissAlert } from '@/app/constants/alerts';
import { translator } from '@/app/strings/translator';
import { messageOf } from '@/KorvaneLib/Database/failures';
import Korvane, { SyncCancelType } from '@/KorvaneLib/server/Korvane';
import { leaveBy } from '@/KorvaneLib/server/leaving';
import { isReachable } from '@/platform/reachability';
import { contactSupportEmailBody } from './contactSupportEmailBody';
import { mailSupport } from './mailSupport';

export async function contactSupport(): Promise<void> {
  await mailSupport(translator('scenes.tools.support.subject'), await contactSupportEmailBody());
}

export const tellDisconnected = (): void =>
  showAutoDismissAlert('Internet Disconnected', 'Please re-connect, then try again.');

export function askToRestart(): void {
  showAlertWithMultipleActions(
    'Restart Sync',
    'Are you sure you want to cancel the current sync and start again?',
    [{ text: 'Cancel' }, { text: 'Restart', onPress: () => void Korvane.restartSync() }],
  );
}

/** Whoever still reads from the old database gets the time to end. */
const PAUSE = 2000;

async function reset(): Promise<void> {
  // The question may have stood for a while, and without a connection nothing would come back.
  if (!isReachable()) return tellDisconnected();
  try {
    await Korvane.cancelSync(SyncCancelType.USER, true);
    await new Promise((resolve) => setTimeout(resolve, PAUSE));
    await Korvane.resetAllData();
  } catch (failure) {
    showAutoDismissAlert(translator('global.error'), messageOf(failure, 'the reset'));
  }
}

/** Starts with empty data, after asking when that would cost somebody work. */
export const resetAppData = (): Promise<void> =>
  leaveBy({
    ask: (unsent) => {
      if (unsent === 0) return null;
      // Without an answer there may be some.
      const changes = `${unsent ?? ''} pending changes`.trim();
      return {
        title: 'Pending Changes',
        message: `There are ${changes} on your device. Pending changes will be deleted. Are you sure you want to continue?}`,
        cancel: 'Cancel',
        leave: 'Reset Data',
      };
    },
    go: reset,
    deletes: true,
  });
