import { useState, useSyncExternalStore } from 'react';

import { isWindowHoldingSince, nextNumber, subscribeToWindows } from './openedWindows';

const isThere = (value: unknown) => (Array.isArray(value) ? value.length > 0 : Boolean(value));

/**
 * Whether a window stands over this screen that only the person may close. One around the screen doesn't count: in it,
 * what the person deletes would stay.
 */
export function useHasOpenWindow(): boolean {
  const [number] = useState(nextNumber);
  return useSyncExternalStore(subscribeToWindows, () => isWindowHoldingSince(number));
}

/**
 * The row or the list that a screen was drawn from. When a download takes it away while a window is open, the last one
 * stays until that window is closed, so that the window doesn't go too, with all that was typed in it.
 */
export function useLasting<Value>(value: Value): Value {
  const hasOpenWindow = useHasOpenWindow();
  const [last, setLast] = useState(value);
  const shown = !isThere(value) && isThere(last) && hasOpenWindow ? last : value;
  if (shown !== last) setLast(shown);
  return shown;
}
