import NetInfo from '@react-native-community/netinfo';
import { AppState } from 'react-native';

import { delayTry, hope } from './delayInFront';
import { Emitter } from './emitter';
import { plainDelay } from './inTime';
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

const changes = new Emitter<{ change: boolean; line: string; answer: undefined }>();
let type = 'unknown';
let known: boolean | null = null;
let forced: boolean | null = null;
/** When the phone last told of its network. */
let told = 0;
/** Signs of a line that the server has yet to confirm. */
let signs: { isOther: boolean } | null = null;

const reachable = (): boolean | null => forced ?? known;

function update(change: () => void): void {
  const before = reachable();
  change();
  const after = reachable();
  if (after !== null && after !== before) changes.emit('change', after);
  if (after && (signs || !before)) {
    const isOther = signs?.isOther;
    signs = null;
    hope();
    if (isOther) changes.emit('line', type);
  }
  changes.emit('answer', undefined);
}

let stopAsking = () => {};

/**
 * Asks the server, and on until it answers, unless something arrives before or the line changes. Any answer will do,
 * whatever its status: a network that only shows its own sign-in page gives none over https.
 */
function ask(isFirst = false): void {
  stopAsking();
  const question = new AbortController();
  const { signal } = question;
  const fail = () => {
    stopAsking();
    stopAsking = delayTry(ask, PAUSE, false);
    update(() => (known = false));
  };
  // A sign counts for more than what the phone thinks.
  if (type === 'none' && !isFirst) return fail();
  const cancel = plainDelay(fail, ANSWER);
  stopAsking = () => {
    cancel();
    question.abort();
  };
  fetch(settings.BASE_API, { method: 'HEAD', cache: 'no-store', signal }).then(
    () => {
      if (signal.aborted) return;
      // Breaking it off now would cost the connection.
      stopAsking = cancel;
      goOn();
    },
    // The first one over a new line is easily lost.
    () => signal.aborted || (isFirst ? ask() : fail()),
  );
}

function goOn(): void {
  stopAsking();
  stopAsking = plainDelay(ask, SILENCE);
  update(() => (known = true));
}

/** Whoever receives something from the server is online, whatever the phone thinks of its network. */
export function noteArrival(): void {
  // What comes right after word of another network, or of none, may be the last from the one before.
  if (forced === null && !(known && Date.now() - told < CHANGE)) goOn();
}

/**
 * There is a sign of a line. The server is asked, and once it answers, whatever waits to be tried again is tried: in the
 * pocket nothing else would end those waits. Settles when the server has answered, or can't be reached.
 */
export function followSign(isOther = false): Promise<void> {
  signs = { isOther: isOther || Boolean(signs?.isOther) };
  return new Promise((resolve) => {
    const subscription = changes.addListener('answer', () => {
      subscription.remove();
      resolve();
    });
    if (forced === null) ask(true);
    else update(() => {});
  });
}

AppState.addEventListener('change', (state) => {
  if (state === 'active') void followSign();
});

// Only the kind of network is taken from the library. The phone doubts every network that doesn't lead to the whole
// internet, such as a customer's own, and the library passes that on, whatever it is told.
NetInfo.configure({ reachabilityShouldRun: () => false });
NetInfo.addEventListener((state) => {
  const isOther = state.type !== type;
  ({ type } = state);
  told = Date.now();
  if (type !== 'none') return void followSign(isOther);
  stopAsking();
  stopAsking = plainDelay(ask, CHANGE);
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
