import { createContext, useCallback, useContext, useEffect, useLayoutEffect, useRef, useState } from 'react';

import { holdsMore, takeInAll } from './takeIn';

/**
 * A function that takes in the typing that still waits and the photos that are under way, lets the screen be drawn with
 * them, and then calls the handler of that drawing: the one at hand would see the state from before. Once the screen has
 * closed, it calls the last one. When a photo fails, which the person is told, the handler isn't called.
 */
export function useAfterTyping<Args extends unknown[]>(handler: (...args: Args) => unknown) {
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

  return useCallback(async (...args: Args): Promise<void> => {
    if (!(await takeInAll())) return;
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
    await newest.current(...args);
  }, []);
}

/**
 * True in what lies over an editor and is no part of it, such as an alert, or what covers the app until a photo is taken
 * in: its controls wait for nothing beneath.
 */
export const OverEditorsContext = createContext(false);

/**
 * For the back key, and for controls that hand on or close what the screen holds: the handler, called at once unless
 * something has to be taken in first. The second value tells that it waits, when further presses count for nothing.
 */
export function useReadyHandler<Args extends unknown[]>(
  handler: ((...args: Args) => unknown) | null | undefined,
): [press: (...args: Args) => void, isWaiting: boolean] {
  const isOverEditors = useContext(OverEditorsContext);
  const [isWaiting, setIsWaiting] = useState(false);
  // Two presses may come before the screen is drawn as waiting.
  const waits = useRef(false);
  const afterTyping = useAfterTyping((...args: Args) => handler?.(...args));
  const wait = async (...args: Args) => {
    waits.current = true;
    setIsWaiting(true);
    try {
      await afterTyping(...args);
    } finally {
      waits.current = false;
      setIsWaiting(false);
    }
  };
  const press = (...args: Args) => {
    if (waits.current) return;
    if (!isOverEditors && holdsMore()) void wait(...args);
    else handler?.(...args);
  };
  return [press, isWaiting];
}
