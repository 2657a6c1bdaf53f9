let opened = 0;
let holding = 0;
let inputsOnStacks = 0;
const listeners = new Set<() => void>();

/** How many windows have opened so far: an alert that must stay on top comes up again when this changes. */
export const openedWindows = (): number => opened;

/** Whether a window is open that only the person may close, or the screen in front holds input. */
export const isWindowHolding = (): boolean => holding > 0;

function tell(): void {
  for (const listener of [...listeners]) listener();
}

export function windowOpened(): void {
  opened += 1;
  tell();
}

/** Settles when nothing holds any more. */
export function windowsClosed(): Promise<void> {
  return new Promise((resolve) => {
    let stop = () => {};
    const look = () => {
      if (isWindowHolding()) return;
      stop();
      resolve();
    };
    stop = subscribeToWindows(look);
    look();
  });
}

/** Whether a screen holds input, in front or beneath others. */
export const isInputOnStack = (): boolean => inputsOnStacks > 0;

/** Gives the function that lets go again. */
export function holdOnStack(): () => void {
  inputsOnStacks += 1;
  return () => void (inputsOnStacks -= 1);
}

/** Gives the function that lets go again. */
export function holdForWindow(): () => void {
  holding += 1;
  tell();
  return () => {
    holding -= 1;
    tell();
  };
}

export function subscribeToWindows(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}
