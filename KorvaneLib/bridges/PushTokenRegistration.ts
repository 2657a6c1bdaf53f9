import { showAutoDismissAlert } from '@/app/constants/alerts';
import { messageOf } from '@/KorvaneLib/Database/failures';
import { _KorvaneCommon } from './KorvaneCommon';
import { KorvaneNativeSync } from './KorvaneNativeSync';

/** Signs this installation up for push messages, and off. */
export const PushTokenRegistration = {
  async handleFirebaseTokenRegistration(): Promise<void> {
    try {
      await KorvaneNativeSync.registerPushNotifications(await _KorvaneCommon.installationID());
    } catch (failure) {
      showAutoDismissAlert('Push Notification Registration Error', messageOf(failure, 'push registration'));
    }
  },

  /** Nobody waits for it: a server that can't be reached must not keep anybody signed in. */
  async handleFirebaseTokenUnregistration(): Promise<void> {
    await _KorvaneCommon
      .installationID()
      .then(KorvaneNativeSync.unregisterPushNotifications)
      .catch(() => undefined);
  },
};
