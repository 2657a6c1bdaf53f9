import type { SqlValue } from './contract';

const MOST_KEPT = 100;
/** A statement holds on to its last values. Beside so many characters its compiling doesn't count. */
const LONG_TEXT = 100_000;

const isLong = (value: SqlValue) => typeof value === 'string' && value.length > LONG_TEXT;

interface Engine<Statement> {
  prepare(sql: string): Statement | Promise<Statement>;
  finalize(statement: Statement): void | Promise<void>;
}

/**
 * The statements that a connection has run last, still compiled: compiling a short one takes longer than running
 * it. A statement has one cursor, so it is taken out while it runs, and a second caller meanwhile compiles its own.
 */
export class KeptStatements<Statement> {
  /** The one that has waited longest comes first. */
  private readonly idle = new Map<string, Statement>();

  constructor(private readonly engine: Engine<Statement>) {}

  /** `run` steps to the last row or resets: an open cursor would keep the log from being worked in. */
  async use<T>(
    sql: string,
    values: readonly SqlValue[],
    run: (statement: Statement, values: SqlValue[]) => T | Promise<T>,
  ): Promise<T> {
    const kept = this.idle.get(sql);
    this.idle.delete(sql);
    const statement = kept ?? (await this.engine.prepare(sql));
    let result: T;
    try {
      result = await run(statement, [...values]);
    } catch (error) {
      await this.discard(statement);
      throw error;
    }
    if (this.idle.has(sql) || values.some(isLong)) await this.discard(statement);
    else this.idle.set(sql, statement);
    if (this.idle.size > MOST_KEPT) await this.discardOldest();
    return result;
  }

  /** Before the connection closes. */
  async clear(): Promise<void> {
    while (this.idle.size > 0) await this.discardOldest();
  }

  private discardOldest(): Promise<void> {
    const [sql, statement] = this.idle.entries().next().value!;
    this.idle.delete(sql);
    return this.discard(statement);
  }

  private async discard(statement: Statement): Promise<void> {
    try {
      await this.engine.finalize(statement);
    } catch {
      // The statement is gone all the same. The engine only repeats the failure of its last run, which its caller gets.
    }
  }
}
