import NetInfo from '@react-native-community/netinfo';

import { hope } from './delayInFront';
import { Emitter } from './emitter';
import { settings } from './settings';

export interface Connection {
  /** Whether our own server can be reached; null until something is known. */
  isInternetReachable: boolean | null;
  /** "wifi", "cellular", "none" and the like. */
  type: string;
}

/** Milliseconds. */
const SILENCE = 60_000;
const ANSWER = 15_000;
const PAUSE = 5000;
/** From one network to the next a phone may be without any. */
const CHANGE = 2000;

const changes = new Emitter<{ change: boolean; line: string }>();
let type = 'unknown';
let known: boolean | null = null;
let forced: boolean | null = null;
/** When the phone last told of its network. */
let told = 0;

const reachable = (): boolean | null => forced ?? known;

function update(change: () => void): void {
  const before = reachable();
  change();
  const after = reachable();
  if (after === null || after === before) return;
  changes.emit('change', after);
  if (after) hope();
}

let stopAsking = () => {};

/**
 * Asks the server after so many milliseconds, and on until it answers, unless something arrives before or the line
 * changes. Any answer will do, whatever its status: a network that only shows its own sign-in page gives none over https.
 */
function askIn(milliseconds: number): void {
  stopAsking();
  const question = new AbortController();
  const { signal } = question;
  const fail = () => {
    if (signal.aborted) return;
    update(() => (known = false));
    askIn(PAUSE);
  };
  let timer: ReturnType<typeof setTimeout>;
  const ask = () => {
    if (type === 'none') return fail();
    timer = setTimeout(fail, ANSWER);
    fetch(settings.BASE_API, { method: 'HEAD', cache: 'no-store', signal }).then(
      () => signal.aborted || goOn(SILENCE),
      fail,
    );
  };
  stopAsking = () => {
    clearTimeout(timer);
    question.abort();
  };
  // Android stops the timers of an app that isn't in front, those of no length too, and the news of a line comes there.
  if (milliseconds === 0) ask();
  else timer = setTimeout(ask, milliseconds);
}

function goOn(milliseconds: number): void {
  if (forced !== null) return;
  update(() => (known = true));
  askIn(milliseconds);
}

/** Whoever receives something from the server is online, whatever the phone thinks of its network. */
export const noteArrival = (): void =>
  // What comes right after word of another network, or of none, may be the last from the one before.
  goOn(Date.now() - told < CHANGE ? CHANGE : SILENCE);

// Only the kind of network is taken from the library. The phone doubts every network that doesn't lead to the whole
// internet, such as a customer's own, and the library passes that on, whatever it is told.
NetInfo.configure({ reachabilityShouldRun: () => false });
NetInfo.addEventListener((state) => {
  const isOther = state.type !== type && state.type !== 'none';
  ({ type } = state);
  told = Date.now();
  if (isOther) {
    changes.emit('line', type);
    hope();
  }
  askIn(type === 'none' ? CHANGE : 0);
});

/** Tells the listener what is known, at once or as soon as it is, and then every change. */
export function addReachabilityListener(listener: (isInternetReachable: boolean) => void): {
  remove(): void;
} {
  const subscription = changes.addListener('change', listener);
  const now = reachable();
  if (now !== null) listener(now);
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
