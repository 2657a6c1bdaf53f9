let opened = 0;
/** Input that would be lost: in windows and on the screen in front, and on any screen of a stack. */
const holding = { inFront: 0, onStacks: 0 };
const listeners = new Set<() => void>();

/** How many windows have opened so far: an alert that must stay on top comes up again when this changes. */
export const openedWindows = (): number => opened;

/** Whether a window is open that only the person may close, or the screen in front holds input. */
export const isWindowHolding = (): boolean => holding.inFront > 0;

/** Whether a screen holds input, in front or beneath others. */
export const isInputOnStack = (): boolean => holding.onStacks > 0;

/** Whether input would be lost if the tabs went, also in one that isn't in front. */
export const isInputOpen = (): boolean => isWindowHolding() || isInputOnStack();

function tell(): void {
  for (const listener of [...listeners]) listener();
}

export function windowOpened(): void {
  opened += 1;
  tell();
}

function hold(place: keyof typeof holding): () => void {
  holding[place] += 1;
  tell();
  return () => {
    holding[place] -= 1;
    tell();
  };
}

/** Both give the function that lets go again. */
export const holdForWindow = () => hold('inFront');
export const holdOnStack = () => hold('onStacks');

export function subscribeToWindows(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** Settles when the tabs can go. One window may follow another: what counts is how things stand after that. */
export async function inputClosed(): Promise<void> {
  while (isInputOpen()) {
    await new Promise<void>((resolve) => {
      const stop = subscribeToWindows(() => {
        stop();
        resolve();
      });
    });
  }
}
