import type { Connection } from './Connection';
import { DatabaseError } from './errors';
import { whileWriting } from './standstill';
import { StrayWrites, type Activity } from './StrayWrites';

interface Job {
  alone: boolean;
  work: () => Promise<unknown>;
  resolve: (value: unknown) => void;
  reject: (reason: unknown) => void;
}

/** The one queue of everybody who writes to a connection. */
export class Writers {
  private waiting: Job[] = [];
  private running: Promise<void> | undefined;
  private strayWrites: StrayWrites | undefined;

  constructor(private readonly connection: Connection) {}

  /** A lone write. Those that wait together share one commit, and still each fails by itself. */
  write<T>(work: () => Promise<T>, place = 'a write'): Promise<T> {
    return this.enter(false, work, place);
  }

  /** A transaction of its own. */
  transaction<T>(work: () => Promise<T>, place = 'a transaction'): Promise<T> {
    return this.enter(true, work, place);
  }

  /** Runs the work of the transaction whose turn it is, and keeps it from waiting for ever for a write in this queue. */
  async watch<T>(transaction: Activity, work: () => Promise<T>): Promise<T> {
    const strayWrites = (this.strayWrites = new StrayWrites(transaction));
    try {
      return await work();
    } finally {
      strayWrites.stop();
      this.strayWrites = undefined;
    }
  }

  isAwaited(): boolean {
    return this.waiting.length > 0;
  }

  /** Settles when nobody writes or waits any more. */
  async idle(): Promise<void> {
    while (this.running) await this.running;
  }

  private enter<T>(alone: boolean, work: () => Promise<T>, place: string): Promise<T> {
    return new Promise<T>((resolve, reject) => {
      const job = { alone, work, resolve: resolve as Job['resolve'], reject };
      this.waiting.push(job);
      this.strayWrites?.add(place, (error) => {
        this.waiting = this.waiting.filter((other) => other !== job);
        reject(error);
      });
      this.running ??= this.run();
    });
  }

  private async run(): Promise<void> {
    // Those who write in the same moment come together first.
    await Promise.resolve();
    while (this.waiting.length > 0) {
      const next = this.waiting.findIndex((job) => job.alone);
      const together = this.waiting.splice(0, next === -1 ? this.waiting.length : Math.max(next, 1));
      const [first] = together;
      await whileWriting(() =>
        first && together.length === 1 ? this.runAlone(first) : this.runTogether(together),
      );
    }
    // In the same breath as the last look at the queue: whoever comes later must find nobody running.
    this.running = undefined;
  }

  private async runAlone(job: Job): Promise<void> {
    try {
      await this.connection.script('BEGIN IMMEDIATE');
      const result = await job.work();
      await this.commit();
      job.resolve(result);
    } catch (error) {
      await this.rollBack();
      job.reject(error);
    }
  }

  private async runTogether(jobs: readonly Job[]): Promise<void> {
    const results = new Map<Job, unknown>();
    const refused = new Set<Job>();
    try {
      await this.connection.script('BEGIN IMMEDIATE');
      for (const job of jobs) {
        await this.connection.script('SAVEPOINT lone');
        try {
          results.set(job, await job.work());
        } catch (error) {
          await this.connection.script('ROLLBACK TO lone');
          refused.add(job);
          job.reject(error);
        }
        await this.connection.script('RELEASE lone');
      }
      await this.commit();
      for (const [job, result] of results) job.resolve(result);
    } catch {
      // One failure can make the engine give up the whole transaction, as a full disk does. Each alone then, to
      // store what can be stored and to tell the others why not.
      await this.rollBack();
      for (const job of jobs) if (!refused.has(job)) await this.runAlone(job);
    }
  }

  private async commit(): Promise<void> {
    try {
      await this.connection.script('COMMIT');
    } catch (error) {
      // Here a full disk shows itself.
      throw new DatabaseError('storing what was written', error);
    }
  }

  private async rollBack(): Promise<void> {
    // Nothing is left to roll back when the beginning failed or the engine has done it already.
    await this.connection.script('ROLLBACK').catch(() => undefined);
  }
}
