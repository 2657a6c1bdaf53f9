import type { QueuedRecord } from './QueuedRecord';

/** The rows of records that wait. A later record that brings one of them waits too, and adds its other rows. */
export class WaitingRows {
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
