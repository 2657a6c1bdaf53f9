import type { QueuedRecord } from './QueuedRecord';

/** Rows of which a record waits. Whoever brings one of them waits too, and so do the later ones of all its own rows. */
export class HeldRows {
  private readonly rows = new Set<string>();

  add({ rows }: QueuedRecord): void {
    for (const row of rows) this.rows.add(row);
  }

  catches(record: QueuedRecord): boolean {
    const isCaught = record.rows.some((row) => this.rows.has(row));
    if (isCaught) this.add(record);
    return isCaught;
  }
}
