import { useEffect, useState } from 'react';
import { type BehaviorSubject, skip } from 'rxjs';

/** What an observable value is now, drawn anew whenever it changes. */
export function useHook<Value>(observable: BehaviorSubject<Value>): Value {
  const [held, setHeld] = useState({ observable, value: observable.value });
  useEffect(() => {
    const subscription = observable.pipe(skip(1)).subscribe((value) => setHeld({ observable, value }));
    return () => subscription.unsubscribe();
  }, [observable]);
  return held.observable === observable ? held.value : observable.value;
}
