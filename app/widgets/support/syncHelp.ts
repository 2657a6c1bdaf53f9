import { showAlertWithMultipleActions, showAutoDismissAlert } from '@/app/constants/alerts';
import { SUPPORT_EMAIL } from '@/app/constants/support';
import { translator } from '@/app/strings/translator';
import { sendEmail } from '@/app/widgets/people/contact';
import { Database } from '@/KorvaneLib/Database/Database';
import { messageOf } from '@/KorvaneLib/Database/failures';
import Korvane, { SyncCancelType } from '@/KorvaneLib/server/Korvane';
import { contactSupportEmailBody } from './contactSupportEmailBody';

export async function contactSupport(): Promise<void> {
  await sendEmail(SUPPORT_EMAIL, translator('scenes.tools.support.subject'), await contactSupportEmailBody());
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
  try {
    await Korvane.cancelSync(SyncCancelType.USER, true);
    await new Promise((resolve) => setTimeout(resolve, PAUSE));
    await Korvane.resetAllData();
  } catch (failure) {
    showAutoDismissAlert(translator('global.error'), messageOf(failure, 'the reset'));
  }
}

/** Starts with empty data, after asking when that would cost somebody work. */
export async function resetAppData(): Promise<void> {
  // Without an answer there may be some.
  const count = await Database.countPending().catch(() => null);
  if (count === 0) return reset();
  const changes = `${count ?? ''} pending changes`.trim();
  showAlertWithMultipleActions(
    'Pending Changes',
    `There are ${changes} on your device. Pending changes will be deleted. Are you sure you want to continue?}`,
    [{ text: 'Cancel' }, { text: 'Reset Data', onPress: () => void reset() }],
  );
}
