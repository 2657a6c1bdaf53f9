import * as Notifications from 'expo-notifications';
import * as TaskManager from 'expo-task-manager';
import { AppState } from 'react-native';

import { trackEvent } from '@/platform/analytics';
import { Emitter } from '@/platform/emitter';
import { holdWriting, resumeWriting } from '@/platform/database';
import { askAlone } from '@/platform/permissions';
import { settings } from '@/platform/settings';

/** A message as the push service delivers it. */
export interface PushMessage {
  data?: Record<string, string>;
  notification?: { title?: string; body?: string };
}

type MessageHandler = (message: PushMessage) => unknown;

const TASK = 'korvane.push';
const CHANNEL = 'default';

const active = new Emitter<{ message: PushMessage }>();
let inBackground: MessageHandler = () => undefined;

/** The system hands over a bundle with the fields of the message, and one that Expo adds for itself. */
function toMessage(payload: Notifications.NotificationTaskPayload): PushMessage | null {
  // A tap on a notification arrives here as well; it has its own listener.
  if ('actionIdentifier' in payload) return null;
  const { dataString: _added, ...data } = payload.data;
  const { title, body } = (payload.notification ?? {}) as { title?: string; body?: string };
  return {
    data: data as Record<string, string>,
    ...(payload.notification ? { notification: { title, body } } : {}),
  };
}

/** Milliseconds after its last message in which an app without a screen is ended, if it is (`TaskService`: 2 seconds). */
const ENDED = 10_000;
let handling = 0;
let resuming: ReturnType<typeof setTimeout> | undefined;

/**
 * An app that was started without a screen is soon ended after its last message, but its process may live on, and with
 * it every open connection to a database: one in a transaction would shut out the next start (`SQLiteModule`).
 */
async function handleInBackground(message: PushMessage): Promise<void> {
  clearTimeout(resuming);
  resumeWriting();
  handling += 1;
  try {
    await inBackground(message);
  } finally {
    handling -= 1;
    if (handling === 0 && !wasInFront) {
      await holdWriting();
      // Whoever is still there after that goes on.
      resuming = setTimeout(resumeWriting, ENDED);
    }
  }
}

/** Whether this start of the app has had a screen. */
let wasInFront = AppState.currentState === 'active';
AppState.addEventListener('change', (state) => {
  if (state !== 'active') return;
  wasInFront = true;
  resumeWriting();
});

/**
 * Called once, when the entry point loads: the system starts the app without a screen to deliver a message, and looks
 * for the task then. The process lives until the handler's promise settles.
 */
export function setBackgroundMessageHandler(handler: MessageHandler): void {
  inBackground = handler;
  TaskManager.defineTask<Notifications.NotificationTaskPayload>(TASK, async ({ data }) => {
    const message = toMessage(data);
    if (!message) return;
    if (AppState.currentState === 'active') active.emit('message', message);
    else await handleInBackground(message);
  });
  Notifications.registerTaskAsync(TASK).catch((error: unknown) =>
    trackEvent('notification_error', { message: String(error) }),
  );
}

/** Messages that arrive while the app is in front. */
export function addMessageListener(listener: MessageHandler): { remove(): void } {
  return active.addListener('message', listener);
}

/** Taps on notifications, the one that started the app among them. */
export function addOpenedListener(listener: MessageHandler): { remove(): void } {
  let last: string | null = null;
  const hear = ({ notification }: Notifications.NotificationResponse) => {
    const { identifier, content } = notification.request;
    // The tap that started the app can be reported twice.
    if (identifier === last) return;
    last = identifier;
    Notifications.clearLastNotificationResponse();
    listener({ notification: { title: content.title ?? undefined, body: content.body ?? undefined } });
  };
  const subscription = Notifications.addNotificationResponseReceivedListener(hear);
  const first = Notifications.getLastNotificationResponse();
  if (first) hear(first);
  return subscription;
}

/** Where the server sends messages for this installation. Null in a build without a push service. */
export async function getPushToken(): Promise<string | null> {
  if (!settings.HAS_PUSH) return null;
  // The system asks for leave to show notifications only when there is a channel for them.
  await Notifications.setNotificationChannelAsync(CHANNEL, {
    name: settings.LOGO_NAME,
    importance: Notifications.AndroidImportance.DEFAULT,
  });
  // Asking for what is given would cover the app for a moment, at every start.
  const { granted } = await Notifications.getPermissionsAsync();
  if (!granted) await askAlone(Notifications.requestPermissionsAsync);
  const token = await Notifications.getDevicePushTokenAsync();
  return String(token.data);
}

/** Takes the app's notifications out of the phone's tray. */
export const clearTray = (): Promise<void> => Notifications.dismissAllNotificationsAsync();
