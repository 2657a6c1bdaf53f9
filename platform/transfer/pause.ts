/** Settles when the wait is over, or at once when the signal says stop. `begin` answers the function that cancels it. */
export const pause = (begin: (end: () => void) => () => void, signal: AbortSignal): Promise<void> =>
  new Promise((resolve) => {
    if (signal.aborted) return resolve();
    const end = () => {
      cancel();
      signal.removeEventListener('abort', end);
      resolve();
    };
    const cancel = begin(end);
    signal.addEventListener('abort', end);
  });
