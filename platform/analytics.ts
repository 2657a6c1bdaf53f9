import { Emitter } from './emitter';

export type TrackedProperties = Record<string, unknown>;

export interface TrackedEvent {
  name: string;
  properties: TrackedProperties;
  at: number;
}

/** Who uses the app now, for a service that follows its use. */
export interface UsageSession {
  visitorID: string;
  accountID: string;
  visitorData: TrackedProperties;
  accountData: TrackedProperties;
}

const KEPT = 200;

/** The last events, newest last: what support and tests read. */
export const trackedEvents: TrackedEvent[] = [];

/** Whoever forwards events to an analytics service listens here. @spare */
export const analytics = new Emitter<{ event: TrackedEvent; session: UsageSession }>();

/** The event sink. Callers never put a password or a token into the properties. */
export function trackEvent(name: string, properties: TrackedProperties = {}): void {
  const event = { name, properties, at: Date.now() };
  trackedEvents.push(event);
  if (trackedEvents.length > KEPT) trackedEvents.shift();
  analytics.emit('event', event);
}

/** A failure of our own code, with the place where it was caught. */
export function trackFailure(name: string, place: string, failure: unknown, more?: TrackedProperties): void {
  const { message, stack } = (failure ?? {}) as Partial<Error>;
  trackEvent(name, { place, errorMessage: message ?? String(failure), stack, ...more });
}

export function startUsageSession(session: UsageSession): void {
  analytics.emit('session', session);
}
