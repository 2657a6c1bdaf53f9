import { AppState } from 'react-native';

/** What goes on as soon as the phone is locked. */
const untilLocked = new Set<() => void>();
/** What goes on as soon as the server has answered after a sign of a line. */
const untilHope = new Set<() => void>();
let isInBackground = AppState.currentState === 'background';

const endAll = (waits: ReadonlySet<() => void>) => {
  for (const run of [...waits]) run();
};

AppState.addEventListener('change', (state) => {
  isInBackground = state === 'background';
  if (isInBackground) endAll(untilLocked);
});

/** Whether the phone is locked, or another app in front. */
export const isInPocket = (): boolean => isInBackground;

/** The server can be reached, or has sent word: whatever waits to be tried again is tried now. */
export const hope = (): void => endAll(untilHope);

/** Answers the function that cancels it. */
function wait(work: () => void, milliseconds: number, ...ends: readonly Set<() => void>[]): () => void {
  const timer = setTimeout(run, milliseconds);
  function cancel(): boolean {
    clearTimeout(timer);
    return ends.filter((waits) => waits.delete(run)).length > 0;
  }
  function run(): void {
    if (cancel()) work();
  }
  for (const waits of ends) waits.add(run);
  if (isInBackground && ends.includes(untilLocked)) void Promise.resolve().then(run);
  return cancel;
}

/**
 * A timer for work that must be done though the phone is locked meanwhile. Android stops all timers of an app that is
 * not in front, also those of no length, while promises and requests go on: so there, nothing waits.
 */
export const delayInFront = (work: () => void, milliseconds = 0): (() => void) =>
  wait(work, milliseconds, untilLocked);

/** A pause that somebody else has asked for. Locking the phone doesn't end it. */
export const delayUntilHope = (work: () => void, milliseconds: number): (() => void) =>
  wait(work, milliseconds, untilHope);

/**
 * The pause before something that has failed is tried again. Locking the phone ends it. In the background the first try
 * comes at once, and all others wait for a sign of a line, such as unlocking: nothing there would slow them.
 */
export const delayTry = (work: () => void, milliseconds: number, isFirst: boolean): (() => void) =>
  isInBackground && !isFirst
    ? delayUntilHope(work, milliseconds)
    : wait(work, milliseconds, untilLocked, untilHope);
