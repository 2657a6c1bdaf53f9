import { type RefObject, useEffect, useEffectEvent } from 'react';
import type { View } from 'react-native';

import type { Turn } from './useWheel';

/** Turns of the mouse wheel, and pinches on a touch pad, over a view. */
export function useWheel(view: RefObject<View | null>, onTurn: (turn: Turn) => void): void {
  const turn = useEffectEvent(onTurn);
  useEffect(() => {
    const element = view.current as unknown as HTMLElement;
    const listener = (event: WheelEvent) => {
      // The page would scroll, or be enlarged as a whole.
      event.preventDefault();
      const { left, top } = element.getBoundingClientRect();
      turn({ x: event.clientX - left, y: event.clientY - top, growth: Math.exp(-event.deltaY / 300) });
    };
    element.addEventListener('wheel', listener, { passive: false });
    return () => element.removeEventListener('wheel', listener);
  }, [view]);
}
