/*
 * Hands calls to `SyncModule` and returns its results as they are, so a rejected promise reaches
 * the caller.
 */
import { SyncModule, type SyncConfiguration } from '@/platform/syncAgent';
import type { RequestHeaders } from '@/platform/transfer/request';

/** The download agent. It reports through `syncEvents`. */
export const KorvaneNativeSync = {
  startSync: (configuration: SyncConfiguration) => SyncModule.startSync(configuration),
  cancelSync: (headers: RequestHeaders) => SyncModule.cancelSync(headers),
  syncNotificationReceived: (data: Record<string, string>) => SyncModule.notifyModelObjectReady(data),
  registerPushNotifications: (installationID: string) => SyncModule.registerPushNotifications(installationID),
  // Signing off needs the caller's headers, which signing up doesn't take: `PushTokenRegistration`
  // passes on those it was given.
  unregisterPushNotifications: (installationID: string, headers: RequestHeaders) =>
    SyncModule.unregisterPushNotifications(installationID, headers),
};
