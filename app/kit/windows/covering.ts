import type { Layer } from './BackActions';

/** Where the control of a page's main action is being pressed. */
let pressed: Layer | null = null;

/** Whether nothing there can be pressed, typed or left. What opens over it can. */
export const isCovered = ({ covers }: Layer): boolean => covers.value > 0;

/** Covers a window, or the screens below, until the function that it gives is called. */
export function cover(layer: Layer): () => void {
  const letGo = layer.add(() => true);
  layer.covers.next(layer.covers.value + 1);
  let isUp = true;
  return () => {
    if (!isUp) return;
    isUp = false;
    letGo();
    layer.covers.next(layer.covers.value - 1);
  };
}

/** Runs the handler of what a page is for. An action that it starts covers the page until it is done. */
export function pressingMain(layer: Layer, press: () => void): void {
  pressed = layer;
  try {
    press();
  } finally {
    pressed = null;
  }
}

/** For an action that starts: covers the page whose main action it is. */
export const coverForMain = (): (() => void) | undefined => (pressed ? cover(pressed) : undefined);
