let last = 0;

/**
 * The time of a save, in milliseconds. Later saves carry later times, even within one millisecond or after the clock
 * was set back: the upload tells by them which of two records of an entity is the newer one.
 */
export function nextSaveTime(): number {
  last = Math.max(Date.now(), last + 1);
  return last;
}

/** What was saved before the app started counts, too. */
export function saveAfter(time: number): void {
  last = Math.max(last, time);
}
