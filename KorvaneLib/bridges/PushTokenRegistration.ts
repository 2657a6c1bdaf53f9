import { TrackEvent } from '@/app/constants/events';
import { trackFailure } from '@/platform/analytics';
import { Retry } from '@/KorvaneLib/server/Retry';
import type { RequestHeaders } from '@/platform/transfer/request';
import { _KorvaneCommon } from './KorvaneCommon';
import { KorvaneNativeSync } from './KorvaneNativeSync';

/** Whether somebody is signed in who wants messages. */
let isWanted = false;
const nextTry = new Retry({ first: 60_000, longest: 3_600_000 });

async function register(): Promise<void> {
  nextTry.cancel();
  try {
    await KorvaneNativeSync.registerPushNotifications(await _KorvaneCommon.installationID());
  } catch (failure) {
    // Nobody could do anything about it.
    trackFailure(TrackEvent.NOTIFICATION_ERROR, 'PushTokenRegistration', failure);
    if (isWanted) nextTry.later(register);
  }
}

/** Signs this installation up for push messages, and off. */
export const PushTokenRegistration = {
  async handleFirebaseTokenRegistration(): Promise<void> {
    isWanted = true;
    nextTry.startOver();
    await register();
  },

  /** Nobody waits for it: a server that can't be reached must not keep anybody signed in. */
  async handleFirebaseTokenUnregistration(headers: RequestHeaders): Promise<void> {
    isWanted = false;
    nextTry.cancel();
    await _KorvaneCommon
      .installationID()
      .then((installationID) => KorvaneNativeSync.unregisterPushNotifications(installationID, headers))
      .catch(() => undefined);
  },
};
