import NetInfo from '@react-native-community/netinfo';

import { Emitter } from './emitter';
import { settings } from './settings';

export interface Connection {
  /** Null until the server has been asked for the first time. */
  isInternetReachable: boolean | null;
  /** "wifi", "cellular", "none" and the like. */
  type: string;
}

// "Reachable" means our own server: a customer's closed network may lead nowhere else, and counts. Any answer will
// do, whatever its status; a network that only shows its own sign-in page gives none over https.
NetInfo.configure({
  reachabilityUrl: settings.BASE_API,
  reachabilityMethod: 'HEAD',
  reachabilityTest: async () => true,
  reachabilityRequestTimeout: 10_000,
  useNativeReachability: false,
});

const changes = new Emitter<{ change: boolean; line: string }>();
let type = 'unknown';
let measured: boolean | null = null;
let forced: boolean | null = null;

const reachable = (): boolean | null => forced ?? measured;

function update(change: () => void): void {
  const before = reachable();
  change();
  const after = reachable();
  if (after !== null && after !== before) changes.emit('change', after);
}

NetInfo.addEventListener((state) => {
  if (state.isConnected && state.type !== type) changes.emit('line', state.type);
  type = state.type;
  // While the server is asked again after a time offline there is no answer, and the old one holds.
  if (typeof state.isInternetReachable === 'boolean') {
    update(() => (measured = state.isInternetReachable));
  }
});

/** Tells the listener what is known, at once or as soon as it is, and then every change. */
export function addReachabilityListener(listener: (isInternetReachable: boolean) => void): {
  remove(): void;
} {
  const subscription = changes.addListener('change', listener);
  const known = reachable();
  if (known !== null) listener(known);
  return subscription;
}

/** Tells when the phone goes on over another network, though it was never without one. What was under way may hang. */
export const addLineListener = (listener: () => void): { remove(): void } =>
  changes.addListener('line', listener);

/** The connection now. Right after the start this waits for the first answer. */
export function getConnection(): Promise<Connection> {
  return new Promise((resolve) => {
    const subscription = addReachabilityListener((isInternetReachable) => {
      resolve({ isInternetReachable, type });
      // The first report may come before there is a subscription to end.
      queueMicrotask(() => subscription.remove());
    });
  });
}

/** What is known at this moment, without waiting. */
export const isReachable = reachable;

/** Overrules the network: false cuts the app off, true connects it, null hands back to the network. For tests. */
export function forceReachable(value: boolean | null): void {
  update(() => (forced = value));
}
