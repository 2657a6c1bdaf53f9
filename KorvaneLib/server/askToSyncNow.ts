import { showAlertWithMultipleActions } from '../../app/constants/alerts';
import { TrackEvent } from '../../app/constants/events';
import { translator } from '../../app/strings/translator';
import { trackEvent } from '../../platform/analytics';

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

export const syncFailedText = (errorCode: number | string): string =>
  translator('utils.alerts.messages.syncfail', { errorCode: String(errorCode) });
