import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { TrackEvent } from '@/app/constants/events';
import { translator } from '@/app/strings/translator';
import { trackEvent } from '@/platform/analytics';
import { isDiskFull } from '@/platform/database';

/** Tells the person that a download isn't whole. Gives true when it shall go on now, false for later. */
export function askToSyncNow(message: string, type: string, modelObjects: string): Promise<boolean> {
  return new Promise((resolve) => {
    showAlertWithMultipleActions(translator('utils.alerts.title.syncincomplete'), message, [
      { text: translator('utils.alerts.actions.synclater'), onPress: () => resolve(false) },
      {
        text: translator('utils.alerts.actions.syncnow'),
        onPress: () => {
          trackEvent(TrackEvent.USER_RETRY, { type, modelObjects });
          resolve(true);
        },
      },
    ]);
  });
}

/** `reasons`: what went wrong, in nobody's language. A full disk is told by its name: only the person can help. */
export const syncFailedText = (errorCode: number | string, ...reasons: string[]): string =>
  reasons.some(isDiskFull)
    ? translator('utils.alerts.messages.diskfull')
    : translator('utils.alerts.messages.syncfail', { errorCode: String(errorCode) });
