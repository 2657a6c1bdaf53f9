import type { Connection } from './Connection';
import type { Access, Work } from './operations';

/**
 * The calls of one transaction, in the order in which they were given. A write that fails ends it: what follows is
 * refused, and the whole can't succeed any more, even when the caller took no notice.
 */
export class Transaction implements Access {
  private last: Promise<unknown> = Promise.resolve();
  private failure: { reason: unknown } | undefined;
  private ended = false;
  /** How many calls were begun, and how many of them have settled. */
  calls = 0;
  settled = 0;

  constructor(private readonly connection: Connection) {}

  read<T>(work: Work<T>): Promise<T> {
    return this.enter(work);
  }

  write<T>(work: Work<T>): Promise<T> {
    return this.enter(async (connection) => {
      try {
        return await work(connection);
      } catch (reason) {
        this.failure ??= { reason };
        throw reason;
      }
    });
  }

  /** Waits for every call begun, refuses more, and fails when a write has failed. */
  async end(): Promise<void> {
    let seen: Promise<unknown>;
    do {
      seen = this.last;
      await seen;
    } while (seen !== this.last);
    this.ended = true;
    if (this.failure) throw this.failure.reason;
  }

  private enter<T>(work: Work<T>): Promise<T> {
    if (this.ended) return Promise.reject(new Error('the transaction has ended'));
    const call = this.last.then(() => {
      if (this.failure) throw this.failure.reason;
      return work(this.connection);
    });
    this.calls += 1;
    const count = () => (this.settled += 1);
    this.last = call.then(count, count);
    return call;
  }
}
