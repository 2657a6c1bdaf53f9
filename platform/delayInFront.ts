import { AppState } from 'react-native';

const waiting = new Set<() => void>();
let isInBackground = AppState.currentState === 'background';

AppState.addEventListener('change', (state) => {
  isInBackground = state === 'background';
  if (isInBackground) for (const run of [...waiting]) run();
});

/**
 * A timer for work that must be done though the phone is locked meanwhile. Android stops all timers of an app that is
 * not in front, also those of no length, while promises and requests go on: so there, nothing waits. Answers the
 * function that cancels it.
 */
export function delayInFront(work: () => void, milliseconds = 0): () => void {
  const timer = setTimeout(run, milliseconds);
  function cancel(): boolean {
    clearTimeout(timer);
    return waiting.delete(run);
  }
  function run(): void {
    if (cancel()) work();
  }
  waiting.add(run);
  if (isInBackground) void Promise.resolve().then(run);
  return cancel;
}
