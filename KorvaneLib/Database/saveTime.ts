let last = 0;

/**
 * The time of a save, in milliseconds. Later saves carry later times, even within one millisecond or after the clock
 * was set back: the server tells by them which of two records of an entity is the newer one.
 */
export function nextSaveTime(): number {
  last = Math.max(Date.now(), last + 1);
  return last;
}

/** A database is opened: its saves come after this time, the latest of all that is queued in it or was ever sent. */
export function saveAfter(time: number): void {
  last = time;
}
