import type { DatabaseOperations, UserDatabase } from '@/platform/database';
import { pace } from '@/platform/transfer/pace';

type Work = (operations: DatabaseOperations) => Promise<boolean>;

interface Job {
  rows: number;
  work: Work;
  resolve: (stored: boolean) => void;
  reject: (reason: unknown) => void;
}

/**
 * Most lists are short, and a commit takes longer than storing one. Pages that come while others are being stored
 * share the next transaction, up to the usual number of rows.
 */
export class SharedTransactions {
  private waiting: Job[] = [];
  private running = false;
  private hasBegun = false;

  constructor(
    private readonly database: UserDatabase,
    /** What the first transaction does before all else. */
    private readonly begin?: (operations: DatabaseOperations) => Promise<void>,
  ) {}

  /** `work` may run twice: when a transaction fails, each of those who shared it gets one of its own. */
  store(rows: number, work: Work): Promise<boolean> {
    return new Promise((resolve, reject) => {
      this.waiting.push({ rows, work, resolve, reject });
      if (!this.running) void this.run();
    });
  }

  private async run(): Promise<void> {
    this.running = true;
    while (this.waiting.length > 0) {
      const jobs = this.next();
      await this.storeTogether(jobs).catch(async () => {
        for (const job of jobs) await this.storeTogether([job]).catch(job.reject);
      });
    }
    this.running = false;
  }

  private next(): Job[] {
    let rows = 0;
    const tooMany = this.waiting.findIndex((job, at) => {
      rows += job.rows;
      return at > 0 && rows > pace.rows;
    });
    return this.waiting.splice(0, tooMany === -1 ? this.waiting.length : tooMany);
  }

  private async storeTogether(jobs: readonly Job[]): Promise<void> {
    const answers = await this.database.transaction(async (operations) => {
      if (!this.hasBegun) await this.begin?.(operations);
      const stored: boolean[] = [];
      for (const { work } of jobs) stored.push(await work(operations));
      return stored;
    });
    this.hasBegun = true;
    jobs.forEach((job, at) => job.resolve(answers[at] === true));
  }
}
