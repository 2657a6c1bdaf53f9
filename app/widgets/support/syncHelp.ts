/*
 * Holds what a person can do when syncing is stuck: write to support, restart the sync, or empty
 * the device's data. The reset hands `leaveBy` a question and the action to run, and `attempt`
 * wraps the whole under a name of its own. The disconnected notice manages itself, listening for
 * reachability until the connection is back.
 */
import { showAlertWithMultipleActions, tellState } from '@/app/constants/alerts';
import { attempt } from '@/app/kit/hooks/useAction';
import { textsOf, translator } from '@/app/strings/translator';
import Korvane from '@/KorvaneLib/server/Korvane';
import { leaveBy } from '@/KorvaneLib/server/leaving';
import { addReachabilityListener } from '@/platform/reachability';
import { contactSupportEmailBody } from './contactSupportEmailBody';
import { mailSupport } from './mailSupport';

const text = textsOf('scenes.leaving');

export async function contactSupport(): Promise<void> {
  // The body is complete before `mailSupport` begins, so if gathering it fails, nothing is shared
  // or mailed.
  await mailSupport(translator('scenes.tools.support.subject'), await contactSupportEmailBody());
}

/** Stands until there is a connection. */
export function tellDisconnected(message = 'Please re-connect, then try again.'): void {
  const takeBack = tellState('Internet Disconnected', message);
  const subscription = addReachabilityListener((isReachable) => {
    if (!isReachable) return;
    takeBack();
    // The first report may come before there is a subscription to end.
    queueMicrotask(() => subscription.remove());
  });
}

export function askToRestart(): void {
  showAlertWithMultipleActions(
    'Restart Sync',
    'Are you sure you want to cancel the current sync and start again?',
    [{ text: 'Cancel' }, { text: 'Restart', onPress: () => void Korvane.restartSync() }],
  );
}

/** Starts with empty data, after asking when that would cost somebody work. */
export const resetAppData = (): Promise<boolean> =>
  attempt('syncHelp.resetAppData', () =>
    leaveBy({
      ask: (unsent) => {
        // Zero must be told apart from null: zero needs no question, while null still asks, only
        // without the sentence that gives the count. With 3 unsent, both sentences are shown.
        if (unsent === 0) return null;
        // Without an answer there may be some.
        const count = unsent === null ? '' : `${text('unsenthere', { count: unsent })} `;
        return {
          title: translator('components.globalsyncingbanner.pendingchanges'),
          message: count + text('deletesunsent'),
          cancel: translator('utils.alerts.actions.cancel'),
          leave: translator('utils.alerts.actions.resync'),
        };
      },
      go: Korvane.resetAllData,
      deletes: true,
    }),
  );
