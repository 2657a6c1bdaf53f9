import { showAutoDismissAlert } from '@/app/constants/alerts';
import { messageOf } from '@/KorvaneLib/Database/failures';
import type { RequestHeaders } from '@/platform/transfer/request';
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
  async handleFirebaseTokenUnregistration(headers: RequestHeaders): Promise<void> {
    await _KorvaneCommon
      .installationID()
      .then((installationID) => KorvaneNativeSync.unregisterPushNotifications(installationID, headers))
      .catch(() => undefined);
  },
};
