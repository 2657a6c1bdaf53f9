import { type RefObject, useEffect, useEffectEvent } from 'react';
import type { View } from 'react-native';

/** Keeps the page from scrolling under a finger that drags the view, and lets it scroll otherwise. */
export function useHeldScroll(view: RefObject<View | null>, isHeld: boolean): void {
  const hold = useEffectEvent((event: TouchEvent) => {
    if (isHeld) event.preventDefault();
  });
  useEffect(() => {
    const element = view.current as unknown as HTMLElement;
    const listener = (event: TouchEvent) => hold(event);
    // A browser asks only those who listened before the finger came down.
    element.addEventListener('touchmove', listener, { passive: false });
    return () => element.removeEventListener('touchmove', listener);
  }, [view]);
}
