import { useState } from 'react';

import { useIsInFront } from '@/platform/useIsInFront';

/**
 * The value as this screen last showed it. A screen that lies below others doesn't follow it: named among what a read
 * depends on, it lets such a screen read once, when it comes back to the front.
 */
export function useShownValue<Value>(value: Value): Value {
  const isInFront = useIsInFront();
  const [shown, setShown] = useState(() => value);
  if (isInFront && !Object.is(shown, value)) setShown(() => value);
  return isInFront ? value : shown;
}
