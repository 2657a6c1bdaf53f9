import { SyncModule, type SyncConfiguration } from '@/platform/syncAgent';
import type { RequestHeaders } from '@/platform/transfer/request';

/** What the download agent may be told of the app. */
export const SYNC_STATUS_TYPES = { APP_BACKGROUNDED: 111 } as const;

type SyncStatusType = (typeof SYNC_STATUS_TYPES)[keyof typeof SYNC_STATUS_TYPES];

/** The download agent. It reports through `syncEvents`. */
export const KorvaneNativeSync = {
  startSync: (configuration: SyncConfiguration) => SyncModule.startSync(configuration),
  cancelSync: (headers: RequestHeaders) => SyncModule.cancelSync(headers),
  syncStatus: (syncStatusTypeID: SyncStatusType) => SyncModule.syncStatus({ syncStatusTypeID }),
  syncNotificationReceived: (data: Record<string, string>) => SyncModule.notifyModelObjectReady(data),
  registerPushNotifications: (installationID: string) => SyncModule.registerPushNotifications(installationID),
  unregisterPushNotifications: (installationID: string, headers: RequestHeaders) =>
    SyncModule.unregisterPushNotifications(installationID, headers),
};
