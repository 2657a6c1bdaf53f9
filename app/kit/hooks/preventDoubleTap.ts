/** For how long a second tap on the same control counts as a slip of the finger. Tests may shorten it. */
export const doubleTap = { interval: 500 };

let pressedControl: string | null = null;
let last: { control: unknown; at: number } | null = null;
/** A guard has let a tap through, and its handler runs. */
let isLetThrough = false;

/** Runs the press handler of a control, known by an identifier that it keeps for as long as it is drawn. */
export function pressing(control: string, press: () => void): void {
  // With another control pressed in between, two taps are no double one.
  if (last?.control !== control) last = null;
  pressedControl = control;
  try {
    press();
  } finally {
    pressedControl = null;
  }
}

function targetOf(event: unknown): unknown {
  return event && typeof event === 'object' && 'currentTarget' in event ? event.currentTarget : null;
}

/**
 * The handler, deaf to a second tap that follows the first too closely. It may be made anew at each drawing: what counts
 * is the control, so that a save which draws the screen again isn't started twice.
 */
export function preventDoubleTap<Args extends unknown[]>(
  handler: (...args: Args) => unknown,
): (...args: Args) => void {
  return (...args) => {
    // A row that guards itself may be given a guarded handler: the outer guard has decided for both.
    if (isLetThrough) {
      handler(...args);
      return;
    }
    const control = pressedControl ?? targetOf(args[0]) ?? handler;
    const at = Date.now();
    // A clock that was set back must not leave the control deaf.
    if (last?.control === control && at >= last.at && at - last.at < doubleTap.interval) return;
    last = { control, at };
    isLetThrough = true;
    try {
      handler(...args);
    } finally {
      isLetThrough = false;
    }
  };
}
