import type { Emitter } from '@/platform/emitter';

type Handlers<Events> = { [Event in keyof Events]?: (payload: Events[Event]) => void };

/** Makes these the only listeners of their events: an agent reports to whoever started it last. */
export function listenAlone<Events extends object>(
  emitter: Emitter<Events>,
  handlers: Handlers<Events>,
): void {
  for (const event of Object.keys(handlers) as (keyof Events)[]) {
    const handler = handlers[event];
    emitter.removeAllListeners(event);
    if (handler) emitter.addListener(event, handler);
  }
}
