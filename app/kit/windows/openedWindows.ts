let opened = 0;
const listeners = new Set<() => void>();

/** How many windows have opened so far: an alert that must stay on top comes up again when this changes. */
export const openedWindows = (): number => opened;

export function windowOpened(): void {
  opened += 1;
  for (const listener of [...listeners]) listener();
}

export function subscribeToWindows(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}
