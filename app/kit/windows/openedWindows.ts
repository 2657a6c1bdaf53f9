import { inTime } from '@/platform/inTime';

let opened = 0;
let numbers = 0;
/** Input that would be lost, by number: in windows and on the screen in front, and on any screen of a stack. */
const holding = { inFront: new Set<number>(), onStacks: new Set<number>() };
const listeners = new Set<() => void>();

/** How many windows have opened so far: an alert that must stay on top comes up again when this changes. */
export const openedWindows = (): number => opened;

/** Taken when a window or a screen is first drawn. Whatever opens over it later has a higher one. */
export const nextNumber = (): number => ++numbers;

/** Whether a window is open that only the person may close, or the screen in front holds input. */
export const isWindowHolding = (): boolean => holding.inFront.size > 0;

/** The same, of what has come since that number was taken. */
export const isWindowHoldingSince = (number: number): boolean =>
  [...holding.inFront].some((one) => one > number);

/** Whether a screen holds input, in front or beneath others. */
export const isInputOnStack = (): boolean => holding.onStacks.size > 0;

/** Whether input would be lost if the tabs went, also in one that isn't in front. */
export const isInputOpen = (): boolean => isWindowHolding() || isInputOnStack();

function tell(): void {
  for (const listener of [...listeners]) listener();
}

export function windowOpened(): void {
  opened += 1;
  tell();
}

function hold(place: keyof typeof holding, number = nextNumber()): () => void {
  holding[place].add(number);
  tell();
  return () => {
    holding[place].delete(number);
    tell();
  };
}

/** Both give the function that lets go again. */
export const holdForWindow = (number?: number) => hold('inFront', number);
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

/** Milliseconds in which the menu closes where somebody has chosen to leave. */
const CLOSING = 100;

/** Whether input would be lost by what a press has asked for. */
export async function isInputOpenAfterPress(): Promise<boolean> {
  if (isInputOpen()) await inTime(inputClosed(), CLOSING);
  return isInputOpen();
}
