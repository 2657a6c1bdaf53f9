import { useState, useSyncExternalStore } from 'react';

import { isInputOpen, subscribeToWindows } from './openedWindows';

/** For what rules over whole screens: a new value waits until nothing would be lost that somebody is typing in them. */
export function useAfterInput<Value>(value: Value): Value {
  const isTyping = useSyncExternalStore(subscribeToWindows, isInputOpen);
  const [settled, setSettled] = useState(value);
  if (isTyping || value === settled) return settled;
  setSettled(value);
  return value;
}
