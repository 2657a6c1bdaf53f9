import type { DatabaseOperations, UserDatabase } from '@/platform/database';

type Work<T> = (operations: DatabaseOperations) => Promise<T>;

interface Job {
  work: Work<unknown>;
  resolve: (result: unknown) => void;
  reject: (reason: unknown) => void;
}

/**
 * Commits take a third of the time of a large download, and longer than storing a short list. So pages share a
 * transaction, also those that come while it runs, until somebody else wants to write.
 */
export class SharedTransactions {
  private readonly waiting: Job[] = [];
  private running = false;
  private hasBegun = false;

  constructor(
    readonly database: UserDatabase,
    /** What the first transaction does before all else. */
    private readonly begin?: (operations: DatabaseOperations) => Promise<void>,
  ) {}

  /** `work` may run twice: when a transaction fails, each of those who shared it gets one of its own. */
  store<T>(work: Work<T>): Promise<T> {
    return new Promise<T>((resolve, reject) => {
      this.waiting.push({ work, resolve: resolve as Job['resolve'], reject });
      if (!this.running) void this.run();
    });
  }

  private async run(): Promise<void> {
    this.running = true;
    const takeNext = () => this.waiting.splice(0, 1);
    while (this.waiting.length > 0) {
      const jobs = takeNext();
      const takeMore = () => (this.database.isAwaited() ? [] : takeNext());
      await this.storeTogether(jobs, takeMore).catch(async () => {
        for (const job of jobs) await this.storeTogether([job]).catch(job.reject);
      });
    }
    this.running = false;
  }

  private async storeTogether(jobs: Job[], takeMore = (): Job[] => []): Promise<void> {
    const answers = await this.database.transaction(async (operations) => {
      if (!this.hasBegun) await this.begin?.(operations);
      const results: unknown[] = [];
      for (const { work } of jobs) {
        results.push(await work(operations));
        // The loop goes on with them.
        jobs.push(...takeMore());
      }
      return results;
    });
    this.hasBegun = true;
    jobs.forEach((job, at) => job.resolve(answers[at]));
  }
}
