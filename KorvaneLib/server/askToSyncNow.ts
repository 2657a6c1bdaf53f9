import { TrackEvent } from '@/app/constants/events';
import { translator } from '@/app/strings/translator';
import { trackEvent } from '@/platform/analytics';
import { isDiskFull } from '@/platform/database';
import { askOwner } from './askOwner';

/** Tells the person that a download isn't whole. Gives true when it shall go on now, false for later. */
export async function askToSyncNow(message: string, type: string, modelObjects: string): Promise<boolean> {
  const now = { text: translator('utils.alerts.actions.syncnow') };
  const later = { text: translator('utils.alerts.actions.synclater') };
  const title = translator('utils.alerts.title.syncincomplete');
  if ((await askOwner(title, message, [later, now])) !== now) return false;
  trackEvent(TrackEvent.USER_RETRY, { type, modelObjects });
  return true;
}

/** `reasons`: what went wrong, in nobody's language. A full disk is told by its name: only the person can help. */
export const syncFailedText = (errorCode: number | string, ...reasons: string[]): string =>
  reasons.some(isDiskFull)
    ? translator('utils.alerts.messages.diskfull')
    : translator('utils.alerts.messages.syncfail', { errorCode: String(errorCode) });
