import { StrayWriteError } from './errors';

/** A running transaction, as seen from outside. */
export interface Activity {
  /** How many calls it has begun. */
  readonly calls: number;
  /** Whether the engine is at work for it, or on a read that it may be waiting for. */
  readonly busy: boolean;
}

interface Latecomer {
  calls: number;
  error: StrayWriteError;
  refuse: (error: StrayWriteError) => void;
}

const LOOK_MS = 500;
const QUIET_LOOKS = 4;

/**
 * A write that is awaited inside a transaction but goes around it waits for that transaction to end: all writing
 * would stand still for ever. Nothing tells such a write from anybody else's when it comes. But a transaction waits
 * for the engine only, so one that does nothing while a write waits is waiting for that write, which is refused.
 */
export class StrayWrites {
  private latecomers: Latecomer[] = [];
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly transaction: Activity) {}

  /** A write has come while the transaction runs. */
  add(place: string, refuse: Latecomer['refuse']): void {
    // Made now, the error's stack shows who wrote.
    this.latecomers.push({ calls: this.transaction.calls, error: new StrayWriteError(place), refuse });
    if (this.timer === undefined) this.lookAgain(0);
  }

  stop(): void {
    clearTimeout(this.timer);
  }

  private lookAgain(quietLooks: number): void {
    const { calls } = this.transaction;
    this.timer = setTimeout(() => {
      if (this.transaction.busy || this.transaction.calls !== calls) return this.lookAgain(0);
      if (quietLooks + 1 < QUIET_LOOKS) return this.lookAgain(quietLooks + 1);
      this.refuseOne();
      if (this.latecomers.length > 0) this.lookAgain(0);
      else this.timer = undefined;
    }, LOOK_MS);
  }

  /** The first to come after the transaction's last call, else the last before it. The others are bystanders. */
  private refuseOne(): void {
    const at = this.latecomers.findIndex(({ calls }) => calls === this.transaction.calls);
    const [stray] = this.latecomers.splice(at, 1);
    stray?.refuse(stray.error);
  }
}
