import { BehaviorSubject, type Observer, type Subscription } from 'rxjs';

type Rows = readonly object[];

/**
 * The rows that a table has published last. Reading them may sort the whole table, so they are read for a subscriber
 * only: one who comes later gets the rows of before at once, and then those of now.
 */
export class PublishedRows extends BehaviorSubject<Rows> {
  private unread: (() => Promise<void>) | undefined;

  constructor() {
    super([]);
  }

  /** `read` pushes the new rows, and reports its own failure. */
  async renew(read: () => Promise<void>): Promise<void> {
    this.unread = this.observed ? undefined : read;
    if (this.observed) await read();
  }

  override subscribe(listener?: Partial<Observer<Rows>> | ((rows: Rows) => void) | null): Subscription {
    const subscription = super.subscribe(listener ?? undefined);
    if (this.unread) void this.renew(this.unread);
    return subscription;
  }
}
