import { delayInFront } from '@/platform/delayInFront';
import { pace } from '@/platform/transfer/pace';
import { type QueuedRecord, versionOf } from './QueuedRecord';

/** What is so many times shorter than all others on the line slows none of them down. */
const SHORTER = 5;

/**
 * The contents of files on their way. A film may take an hour on a weak line: what isn't through soon goes on beside
 * the passes, so that neither other records nor the downloads wait for it. One has the line for itself, so that the first
 * is there soonest; only what is much shorter, as a photo is beside a film, goes past it.
 */
export class Contents {
  private readonly underway = new Map<string, Promise<unknown>>();
  /** Known once it was opened. */
  private readonly sizes = new Map<string, number>();
  private readonly onLine = new Set<string>();
  private readonly brokenOff = new Set<string>();
  private readonly end = new AbortController();
  /** Ends them all. */
  readonly signal = this.end.signal;

  /** `onSettled` is called when one that was left behind has ended, and told whether it is at the server. */
  constructor(private readonly onSettled: (hasArrived: boolean) => void) {}

  /** For when nobody could note any more that they have arrived. */
  stop(): void {
    this.end.abort();
  }

  /** Whether the record's turn comes only after `onSettled`. */
  keepsWaiting(record: QueuedRecord): boolean {
    if (record.kind !== 'file' || record.contentSent) return false;
    const version = versionOf(record);
    return this.underway.has(version) || !this.hasRoom(this.sizes.get(version) ?? 0);
  }

  private hasRoom(size: number): boolean {
    return [...this.onLine].every((other) => this.sizes.get(other)! >= size * SHORTER);
  }

  /** For one that `send` has begun with, once its size is known: gives it the line, or false when it has to wait. */
  takeLine(record: QueuedRecord, size: number): boolean {
    this.sizes.set(versionOf(record), size);
    if (!this.hasRoom(size)) return false;
    this.onLine.add(versionOf(record));
    return true;
  }

  /** Whether the line broke on it. On a weak one a short record gets through where a photo never does. */
  hasBrokenOff(record: QueuedRecord): boolean {
    return this.brokenOff.has(versionOf(record));
  }

  /** Whether one is on its way, also beside the passes. */
  get isSending(): boolean {
    return this.underway.size > 0;
  }

  /** Waits for those that were left behind; false when there were none. */
  async settle(): Promise<boolean> {
    const left = [...this.underway.values()];
    await Promise.allSettled(left);
    return left.length > 0;
  }

  /** Sends contents one after another; `sendOne` tells whether one has arrived. Gives the records of those left behind. */
  async send(
    records: readonly QueuedRecord[],
    sendOne: (record: QueuedRecord) => Promise<boolean>,
  ): Promise<QueuedRecord[]> {
    let cancel = () => {};
    const late = new Promise<boolean>((resolve) => {
      cancel = delayInFront(() => resolve(true), pace.contents);
    });
    const left: QueuedRecord[] = [];
    try {
      for (const record of records) {
        if (this.keepsWaiting(record) || (await this.leaves(record, sendOne(record), late)))
          left.push(record);
      }
    } finally {
      cancel();
    }
    return left;
  }

  private async leaves(
    record: QueuedRecord,
    sending: Promise<boolean>,
    late: Promise<boolean>,
  ): Promise<boolean> {
    const version = versionOf(record);
    let isLeft = false;
    const end = (hasArrived: boolean) => {
      this.underway.delete(version);
      this.onLine.delete(version);
      // One that found no room on the line waits for whoever has it.
      if (isLeft && (hasArrived || !this.keepsWaiting(record))) this.onSettled(hasArrived);
    };
    const settled = sending.then(end, (failure: unknown) => {
      this.brokenOff.add(version);
      end(false);
      throw failure;
    });
    this.underway.set(version, settled);
    isLeft = await Promise.race([settled.then(() => false), late]);
    return isLeft;
  }
}
