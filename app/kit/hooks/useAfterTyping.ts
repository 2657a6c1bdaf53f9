import { useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';

import { flushPendingWrites, hasPendingWrites } from './usePendingWrite';

/**
 * A function that takes in the typing that still waits, lets the screen be drawn with it, and then calls the handler of
 * that drawing: the one at hand would see the state from before. Once the screen has closed, it calls the last one.
 */
export function useAfterTyping<Args extends unknown[], Result>(handler: (...args: Args) => Result) {
  const newest = useRef(handler);
  useLayoutEffect(() => {
    newest.current = handler;
  });

  const isOpen = useRef(true);
  const waiting = useRef(new Set<() => void>());
  const [drawn, setDrawn] = useState<readonly (() => void)[]>([]);
  useEffect(() => drawn.forEach((goOn) => goOn()), [drawn]);
  useEffect(() => {
    const left = waiting.current;
    isOpen.current = true;
    return () => {
      isOpen.current = false;
      left.forEach((goOn) => goOn());
    };
  }, []);

  return useCallback(async (...args: Args): Promise<Awaited<Result>> => {
    await flushPendingWrites();
    if (isOpen.current) {
      await new Promise<void>((resolve) => {
        const goOn = () => {
          waiting.current.delete(goOn);
          resolve();
        };
        waiting.current.add(goOn);
        setDrawn([...waiting.current]);
      });
    }
    return await newest.current(...args);
  }, []);
}

/** For the back key, which no finger announces: the handler, called at once unless typing has to be taken in first. */
export function useKeyHandler(handler: () => void): () => void {
  const afterTyping = useAfterTyping(handler);
  return () => (hasPendingWrites() ? void afterTyping() : handler());
}
