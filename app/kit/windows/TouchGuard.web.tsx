import { type PropsWithChildren, useEffect } from 'react';

import { touchCancelled, touchCounts, touchEnded } from './secondTouch';

/** All that a browser makes of a touch or a mouse, and that a control may listen to. */
const sequence = [
  'touchstart',
  'touchmove',
  'touchend',
  'touchcancel',
  'mousedown',
  'mouseup',
  'click',
  'contextmenu',
] as const;

let isPassedOver = false;
/** A field lies there. The focus does no harm, and what is typed next must not be lost. */
let isForFocus = false;

function goesDown({ isPrimary, target, clientX: x, clientY: y, timeStamp: at }: PointerEvent): void {
  // A second finger belongs to a gesture.
  if (!isPrimary || !(target instanceof Element)) return;
  const counts = touchCounts({ x, y, at, on: target });
  isForFocus = !counts && target.matches('input, textarea');
  isPassedOver = !counts && !isForFocus;
}

const goesUp = ({ clientX: x, clientY: y, timeStamp: at }: PointerEvent) => touchEnded({ x, y, at });

function passOver(event: UIEvent): void {
  if (isForFocus && event.type === 'mousedown') {
    // To the browser it is a double click, which selects the text, and the next letter would replace all of it.
    event.preventDefault();
    (event.target as HTMLElement).focus();
  }
  // Without a count of clicks it was a key.
  if (!isPassedOver || (event.type === 'click' && event.detail === 0)) return;
  event.stopPropagation();
  // Or a link would be followed by the browser itself.
  if (event.type === 'click') event.preventDefault();
}

/** Passes over the second touch of a double tap where something else lies by then. */
export function TouchGuard({ children }: PropsWithChildren) {
  useEffect(() => {
    const end = new AbortController();
    const heardFirst = { capture: true, signal: end.signal };
    window.addEventListener('pointerdown', goesDown, heardFirst);
    window.addEventListener('pointerup', goesUp, heardFirst);
    window.addEventListener('pointercancel', touchCancelled, heardFirst);
    for (const type of sequence) window.addEventListener(type, passOver, heardFirst);
    return () => end.abort();
  }, []);
  return children;
}
