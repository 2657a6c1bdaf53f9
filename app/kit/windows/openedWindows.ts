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

/** Whether a screen holds input, in front or beneath others. */
export const isInputOnStack = (): boolean => inputsOnStacks > 0;

/** Whether input would be lost if the tabs went, also in one that isn't in front. */
export const isInputOpen = (): boolean => isWindowHolding() || isInputOnStack();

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

/** Gives the function that lets go again. */
export function holdOnStack(): () => void {
  inputsOnStacks += 1;
  tell();
  return () => {
    inputsOnStacks -= 1;
    tell();
  };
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
