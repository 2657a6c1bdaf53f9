/*
 * Checks which touches the guard lets through by firing made-up touches at it and moving a made-up
 * clock. `met` stands for the touched control, `event` wraps it as a touch, and `counts` plays one
 * whole touch, down and up, and tells whether the controls inside would get it. The clock is
 * shared by all the tests and only runs forward.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { View } from 'react-native';

import type { Met } from './secondTouch';
import { sceneChanged } from './secondTouch';
import { TouchGuard } from './TouchGuard';

/** A view as the phone hands it over with a touch. */
function met(left: number, top: number, inner: readonly object[] = []) {
  // `left` and `top` are read again at each measuring, so a test can move the control after it was
  // touched.
  const view = {
    isConnected: true,
    left,
    top,
    contains: (other: unknown) => other === view || inner.includes(other as object),
    getBoundingClientRect: () => ({ left: view.left, top: view.top, width: 200, height: 48 }),
  };
  // `satisfies` checks the shape but keeps the object's own type, so the tests may still write
  // `isConnected` and `top`.
  return view satisfies Met;
}

let at = 0;
const event = (x: number, y: number, target: Met | null, fingers = 1) => ({
  target,
  nativeEvent: { pageX: x, pageY: y, timestamp: at, touches: Array(fingers) },
});

/** Whether the controls inside get the touch. */
function counts(after: number, x: number, y: number, target: Met, { fingers = 1, lasts = 0 } = {}): boolean {
  // `after` is the pause since the last finger was lifted, and `lasts` is how long this one stays
  // down.
  at += after;
  const guard = screen.getByTestId('app').parent!.parent!;
  // The guard answers true when it takes the touch for itself, so the result is turned round
  // below.
  const isKept = fireEvent(guard, 'startShouldSetResponderCapture', event(x, y, target, fingers)) as unknown;
  at += lasts;
  fireEvent(guard, 'touchEnd', event(x, y, null));
  return !isKept;
}

beforeEach(() => {
  // Puts the last touch of the test before 10 seconds back, so that it can't pass for the first
  // half of a double tap.
  at += 10_000;
  render(
    <TouchGuard>
      <View testID="app" />
    </TouchGuard>,
  );
});

// The row spans 100 to 148 and its neighbour starts at 148: the touches at 145 and 150 lie close
// together but on different controls, and both count.
test('a second touch counts as long as the first control and its neighbours are where they were', () => {
  const [row, next] = [met(0, 100), met(0, 148)];
  expect([counts(0, 50, 145, row), counts(100, 50, 145, row), counts(100, 50, 150, next)]).toEqual([
    true,
    true,
    true,
  ]);
});

// The passed over touches restart the wait. The second comes 600 after the first one that counted
// and is still refused, while the last comes 600 after a refused one and counts.
test.each([
  ['something has opened', () => sceneChanged()],
  ['the first control has gone', (row: ReturnType<typeof met>) => (row.isConnected = false)],
  ['it has moved', (row: ReturnType<typeof met>) => (row.top += 48)],
])('where %s, none counts before the finger has rested', (_, change) => {
  const [row, other] = [met(0, 100), met(0, 100)];
  expect(counts(0, 50, 120, row)).toBe(true);
  change(row);
  expect([counts(300, 55, 125, other), counts(300, 50, 120, other)]).toEqual([false, false]);
  expect(counts(600, 50, 120, other)).toBe(true);
});

// The new control spans 90 to 138 and so covers the point 120 that was touched on the row. With
// two fingers the guard lets the touch through without asking `touchCounts`.
test('nor does one on what has come to lie over the first control, but one beside it or with a second finger does', () => {
  const row = met(0, 100);
  counts(0, 50, 120, row);
  expect(counts(100, 50, 120, met(0, 90))).toBe(false);
  expect(counts(100, 50, 120, met(0, 90), { fingers: 2 })).toBe(true);
  sceneChanged();
  expect(counts(100, 50, 220, met(0, 200))).toBe(true);
});

// The finger is down for 800 before the scene changes, and the next touch comes 100 after it is
// lifted.
test('what a long press has opened can be pressed at once', () => {
  counts(0, 50, 120, met(0, 100), { lasts: 800 });
  sceneChanged();
  expect(counts(100, 50, 120, met(0, 100))).toBe(true);
});
