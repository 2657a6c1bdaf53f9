import { filter, firstValueFrom } from 'rxjs';

import { TrackEvent } from '@/app/constants/events';
import { SessionStatus } from '@/app/constants/sessionStatus';
import { Console } from '@/KorvaneLib/bridges/Console';
import { KorvaneNativePost } from '@/KorvaneLib/bridges/KorvaneNativePost';
import { KorvaneNativeSync } from '@/KorvaneLib/bridges/KorvaneNativeSync';
import { currentSessionSubject } from '@/KorvaneLib/Database/currentSession';
import { Database } from '@/KorvaneLib/Database/Database';
import { tables } from '@/KorvaneLib/Database/registry';
import { trackEvent } from '@/platform/analytics';
import type { PushMessage } from '@/platform/push';
import { followSign } from '@/platform/reachability';
import { pullToRefresh } from './downloads';
import { sendAppPosts, startAppDataSync } from './supportActions';
import { finishUploads, startPost } from './uploadLoop';

export const ApplicationStates = { ACTIVE: 'active', BACKGROUND: 'background' } as const;

type ApplicationState = (typeof ApplicationStates)[keyof typeof ApplicationStates];

/** What the server wants with a message. */
const ServerNotificationType = {
  MOBILE_GET_CONFIRMED: '1',
  MOBILE_GET_READY: '2',
  MOBILE_PUSH_RESULT: '3',
  MOBILE_GENERIC: '4',
} as const;

/** What support may ask of a device. */
const DebugCode = {
  SUPPORT_INFO: 'support_info',
  STORED_IDS: 'stored_ids',
  BACKUP_DB: 'backup_db',
  BACKUP_APP: 'backup_app',
  POST: 'post',
} as const;

interface SupportRequest {
  debugCode?: string;
  modelObject?: string;
  id?: string;
}

const reportError = (message: string) => trackEvent(TrackEvent.NOTIFICATION_ERROR, { message });

function readRequest(text: string | undefined): SupportRequest | null {
  try {
    const request: unknown = JSON.parse(text ?? '');
    return typeof request === 'object' ? request : null;
  } catch {
    return null;
  }
}

/** The message may have started the app. */
const sessionIsRead = () =>
  firstValueFrom(currentSessionSubject.pipe(filter((session) => session !== SessionStatus.waiting)));

async function followRequest(text: string | undefined, state: ApplicationState): Promise<void> {
  await sessionIsRead();
  const request = readRequest(text);
  if (!request) return reportError('Invalid notification "message" received');
  switch (request.debugCode) {
    case DebugCode.BACKUP_APP:
    case DebugCode.BACKUP_DB:
      return startAppDataSync();
    case DebugCode.SUPPORT_INFO:
      return sendAppPosts();
    case DebugCode.POST:
      await Database.createPostRecord(String(request.modelObject), String(request.id));
      // In front of the user the new record starts the upload by itself.
      return state === ApplicationStates.BACKGROUND ? startPost() : undefined;
    default:
      return reportError(`Unknown debugCode: ${request.debugCode}`);
  }
}

/**
 * Handles every push message. In the background it settles when nothing is under way any more, whoever has begun it:
 * the app may be halted then.
 */
export async function notificationReceived(message: PushMessage, state: ApplicationState): Promise<void> {
  // It has come over a line: what rests in the pocket is tried again, before the app is halted.
  if (state === ApplicationStates.BACKGROUND) await followSign();
  await follow(message, state);
  if (state !== ApplicationStates.BACKGROUND) return;
  await sessionIsRead();
  await finishUploads();
}

async function follow(message: PushMessage, state: ApplicationState): Promise<void> {
  Console.debug('Message received', message);
  const { data, notification } = message;
  if (!data?.NotificationType) {
    if (!notification?.title && !notification?.body) {
      Console.debug('Message Received: No data object inside notification');
    }
    if (state !== ApplicationStates.ACTIVE) return;
    const { HubNotification, Message, Jobs, Assignments, AssignmentCollections, AssignmentTypes } = tables;
    await pullToRefresh([
      HubNotification,
      Message,
      Jobs,
      Assignments,
      AssignmentCollections,
      AssignmentTypes,
    ]);
    return;
  }
  switch (data.NotificationType) {
    case ServerNotificationType.MOBILE_GET_CONFIRMED:
      return;
    case ServerNotificationType.MOBILE_GET_READY:
      return KorvaneNativeSync.syncNotificationReceived(data);
    case ServerNotificationType.MOBILE_PUSH_RESULT:
      KorvaneNativePost.postNotificationReceived(data);
      await sessionIsRead();
      // Joins what the agent has begun by itself, or the app would never hear of its end.
      return startPost();
    case ServerNotificationType.MOBILE_GENERIC:
      trackEvent(TrackEvent.NOTIFICATION_DEBUG_RECEIVED, {
        message: 'debug notification received',
        notification: JSON.stringify(message),
      });
      return followRequest(data.Message, state);
    default:
      return reportError(`Unknown NotificationType: ${data.NotificationType}`);
  }
}
