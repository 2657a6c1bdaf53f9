import { browserFeed } from '@/platform/browserFeed';
import type { PushMessage } from '.';

type MessageHandler = (message: PushMessage) => unknown;

const hear = (wanted: 'active' | 'background' | 'opened', handler: MessageHandler) =>
  browserFeed.addListener('push', ({ state, ...message }) => {
    if (state === wanted) handler(message);
  });

/** No push service reaches the browser; messages come from the feed. */
export function setBackgroundMessageHandler(handler: MessageHandler): void {
  hear('background', handler);
}

export const addMessageListener = (listener: MessageHandler) => hear('active', listener);

export const addOpenedListener = (listener: MessageHandler) => hear('opened', listener);

export async function getPushToken(): Promise<string | null> {
  return null;
}

/** Messages reach a browser only while the app is open, so it has put none into a tray. */
export const clearTray = (): Promise<void> => Promise.resolve();
