import { createContext, useCallback, useContext, useEffect, useLayoutEffect, useRef, useState } from 'react';

import type { Layer } from '@/app/kit/windows/BackActions';
import { cover, pressingMain } from '@/app/kit/windows/covering';
import { LayerContext } from '@/app/kit/windows/LayerContext';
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
 * something has to be taken in first. Until then the layer is covered: what was pressed first counts. The control of
 * what a page is for is `main`: an action that it starts covers the page as well.
 */
export function useReadyHandler<Args extends unknown[]>(
  handler: ((...args: Args) => unknown) | null | undefined,
  { layer: own, main = false }: { layer?: Layer; main?: boolean } = {},
): (...args: Args) => void {
  const isOverEditors = useContext(OverEditorsContext);
  const around = useContext(LayerContext);
  const layer = own ?? around;
  const call = (...args: Args): void => {
    if (main) pressingMain(layer, () => handler?.(...args));
    else handler?.(...args);
  };
  const afterTyping = useAfterTyping((uncover: () => void, ...args: Args) => {
    uncover();
    call(...args);
  });
  return (...args) => {
    if (isOverEditors || !holdsMore()) return call(...args);
    const uncover = cover(layer);
    void afterTyping(uncover, ...args).finally(uncover);
  };
}
