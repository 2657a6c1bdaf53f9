import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';

/** What a touch has met, as browsers and the phone know it alike. */
export interface Met {
  readonly isConnected: boolean;
  contains(other: Pick<Met, 'isConnected'> | null): boolean;
  getBoundingClientRect(): { left: number; top: number; width: number; height: number };
}

interface Place {
  x: number;
  y: number;
  /** Milliseconds of a clock that never goes back. */
  at: number;
}

interface Touch extends Place {
  /** The innermost view under the finger. */
  on: Met;
}

let scene = 0;
let first: (Touch & { left: number; top: number; scene: number }) | null = null;
let lastAt = 0;

/** Tells that something has opened, closed or come to the front: a window, a screen, a sheet. */
export function sceneChanged(): void {
  scene += 1;
}

/** An effect, for as long as something is open. */
export function openScene(): () => void {
  sceneChanged();
  return sceneChanged;
}

/** Whether the first touch would still meet the same, with nothing over it. */
function isInPlace({ on, left, top }: NonNullable<typeof first>, second: Touch): boolean {
  const now = on.getBoundingClientRect();
  if (!on.isConnected || Math.hypot(now.left - left, now.top - top) > TOUCH_SIZE / 2) return false;
  const [x, y] = [second.x - now.left, second.y - now.top];
  const isWithin = x >= 0 && y >= 0 && x <= now.width && y <= now.height;
  return !isWithin || on.contains(second.on) || second.on.contains(on);
}

/**
 * Told of each finger that goes down, says whether its press counts. Many people tap twice, and by the second time
 * another control may lie there: such a touch is passed over. Where all is as it was at the first, every touch counts.
 */
export function touchCounts(touch: Touch): boolean {
  const isSecond =
    first !== null &&
    touch.at - lastAt < doubleTap.interval &&
    Math.hypot(touch.x - first.x, touch.y - first.y) < TOUCH_SIZE;
  lastAt = touch.at;
  // A third one is measured by the first as well.
  if (isSecond && (first!.scene !== scene || !isInPlace(first!, touch))) return false;
  const { left, top } = touch.on.getBoundingClientRect();
  first = { ...touch, left, top, scene };
  return true;
}

/** Told of each finger that is lifted. A drag is no press to follow, and what a long one has opened was seen by then. */
export function touchEnded({ x, y, at }: Place): void {
  const isLong = at - lastAt >= doubleTap.interval;
  lastAt = at;
  if (first && (isLong || Math.hypot(x - first.x, y - first.y) > TOUCH_SIZE / 2)) first = null;
}

/** Something has begun to scroll with the finger. */
export function touchCancelled(): void {
  first = null;
}
