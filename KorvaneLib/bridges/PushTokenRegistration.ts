import { TrackEvent } from '@/app/constants/events';
import { trackFailure } from '@/platform/analytics';
import type { RequestHeaders } from '@/platform/transfer/request';
import { _KorvaneCommon } from './KorvaneCommon';
import { KorvaneNativeSync } from './KorvaneNativeSync';

/** Milliseconds until a registration that failed is tried again, and how far that grows. */
const PAUSE = { first: 60_000, longest: 3_600_000 };

/** Whether somebody is signed in who wants messages. */
let isWanted = false;
let nextTry: ReturnType<typeof setTimeout> | undefined;

async function register(pause: number): Promise<void> {
  clearTimeout(nextTry);
  try {
    await KorvaneNativeSync.registerPushNotifications(await _KorvaneCommon.installationID());
  } catch (failure) {
    // Nobody could do anything about it.
    trackFailure(TrackEvent.NOTIFICATION_ERROR, 'PushTokenRegistration', failure);
    clearTimeout(nextTry);
    if (!isWanted) return;
    nextTry = setTimeout(() => void register(Math.min(pause * 2, PAUSE.longest)), pause);
  }
}

/** Signs this installation up for push messages, and off. */
export const PushTokenRegistration = {
  async handleFirebaseTokenRegistration(): Promise<void> {
    isWanted = true;
    await register(PAUSE.first);
  },

  /** Nobody waits for it: a server that can't be reached must not keep anybody signed in. */
  async handleFirebaseTokenUnregistration(headers: RequestHeaders): Promise<void> {
    isWanted = false;
    clearTimeout(nextTry);
    await _KorvaneCommon
      .installationID()
      .then((installationID) => KorvaneNativeSync.unregisterPushNotifications(installationID, headers))
      .catch(() => undefined);
  },
};
