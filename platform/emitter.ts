type Listener = (payload: never) => void;

/** Named events, in the order in which they were sent, to the listeners of that moment. */
export class Emitter<Events extends object> {
  private listeners = new Map<keyof Events, Set<Listener>>();

  addListener<E extends keyof Events>(event: E, listener: (payload: Events[E]) => void): { remove(): void } {
    const listeners = this.listeners.get(event) ?? new Set();
    this.listeners.set(event, listeners);
    listeners.add(listener);
    return { remove: () => listeners.delete(listener) };
  }

  removeAllListeners(event: keyof Events): void {
    this.listeners.delete(event);
  }

  emit<E extends keyof Events>(event: E, payload: Events[E]): void {
    for (const listener of [...(this.listeners.get(event) ?? [])]) {
      (listener as (payload: Events[E]) => void)(payload);
    }
  }
}
