import { useEffect, useState } from 'react';

import { delayInFront } from '@/platform/delayInFront';

/**
 * Milliseconds for what is stored when its field is left: a phone leaves the cursor there while buttons are pressed, and
 * those deliver what waits long before.
 */
export const UNTIL_LEFT = 60_000;

const pending = new Set<{ flush: () => unknown }>();

/**
 * Delivers every change that still waits for a pause in typing. Whatever saves, submits, adds or closes calls it first.
 * Controls of the kit do so when the finger goes down, so that their handlers already see the state that follows.
 */
export async function flushPendingWrites(): Promise<void> {
  await Promise.all([...pending].map((change) => change.flush()));
}

export const hasPendingWrites = (): boolean => pending.size > 0;

class WaitingChange<Value> {
  private write: (value: Value) => unknown = () => undefined;
  private delay = 0;
  private waiting: { value: Value; cancel: () => void } | null = null;

  deliverTo(write: (value: Value) => unknown, delay: number): void {
    this.write = write;
    this.delay = delay;
  }

  /** Takes the newest value; it is written once no other has followed for the delay. */
  readonly change = (value: Value): void => {
    this.waiting?.cancel();
    this.waiting = { value, cancel: delayInFront(this.flush, this.delay) };
    pending.add(this);
  };

  /** Writes at once what still waits. */
  readonly flush = (): unknown => {
    const change = this.waiting;
    if (!change) return undefined;
    change.cancel();
    this.waiting = null;
    pending.delete(this);
    return this.write(change.value);
  };
}

export type PendingWrite<Value> = Pick<WaitingChange<Value>, 'change' | 'flush'>;

/** Writes what was typed when the person pauses. Nothing is lost when the screen closes or the phone is locked before. */
export function usePendingWrite<Value>(write: (value: Value) => unknown, delay: number): PendingWrite<Value> {
  const [waiting] = useState(() => new WaitingChange<Value>());
  useEffect(() => waiting.deliverTo(write, delay));
  useEffect(() => () => void waiting.flush(), [waiting]);
  return waiting;
}
