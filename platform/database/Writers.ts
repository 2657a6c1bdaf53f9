import type { Connection } from './Connection';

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

  constructor(private readonly connection: Connection) {}

  /** A lone write. Those that wait together share one commit, and still each fails by itself. */
  write<T>(work: () => Promise<T>): Promise<T> {
    return this.enter(false, work);
  }

  /** A transaction of its own. */
  transaction<T>(work: () => Promise<T>): Promise<T> {
    return this.enter(true, work);
  }

  /** Settles when nobody writes or waits any more. */
  async idle(): Promise<void> {
    while (this.running) await this.running;
  }

  private enter<T>(alone: boolean, work: () => Promise<T>): Promise<T> {
    return new Promise<T>((resolve, reject) => {
      this.waiting.push({ alone, work, resolve: resolve as Job['resolve'], reject });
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
      if (first && together.length === 1) await this.runAlone(first);
      else await this.runTogether(together);
    }
    // In the same breath as the last look at the queue: whoever comes later must find nobody running.
    this.running = undefined;
  }

  private async runAlone(job: Job): Promise<void> {
    try {
      await this.connection.script('BEGIN IMMEDIATE');
      const result = await job.work();
      await this.connection.script('COMMIT');
      job.resolve(result);
    } catch (error) {
      await this.rollBack();
      job.reject(error);
    }
  }

  private async runTogether(jobs: readonly Job[]): Promise<void> {
    const done: { job: Job; result: unknown }[] = [];
    let at = 0;
    try {
      await this.connection.script('BEGIN IMMEDIATE');
      for (; at < jobs.length; at += 1) {
        const job = jobs[at] as Job;
        await this.connection.script('SAVEPOINT lone');
        try {
          done.push({ job, result: await job.work() });
        } catch (error) {
          // Fails when the engine has given up the whole transaction, as it does on a full disk.
          await this.connection.script('ROLLBACK TO lone').catch(() => {
            throw error;
          });
          job.reject(error);
        }
        await this.connection.script('RELEASE lone');
      }
      await this.connection.script('COMMIT');
      for (const { job, result } of done) job.resolve(result);
    } catch (error) {
      await this.rollBack();
      for (const { job } of done) job.reject(error);
      jobs[at]?.reject(error);
      this.waiting.unshift(...jobs.slice(at + 1));
    }
  }

  private async rollBack(): Promise<void> {
    // Nothing is left to roll back when the beginning failed or the engine has done it already.
    await this.connection.script('ROLLBACK').catch(() => undefined);
  }
}
