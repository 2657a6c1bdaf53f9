import { entityOf, type QueuedRecord } from './QueuedRecord';

/**
 * When each record was saved. An entity that is queued anew holds its earlier changes already: they count as saved with
 * it, and go after it.
 */
function saveTimes(queue: readonly QueuedRecord[]): Map<QueuedRecord, number> {
  const times = new Map<QueuedRecord, number>();
  const created = new Map<string, number>();
  for (const record of queue) {
    // A change's id begins with its time.
    const saved = parseInt(record.modDate ?? record.id, 10) || 0;
    const time = Math.max(saved, created.get(entityOf(record)) ?? 0);
    if (record.kind !== 'change') created.set(entityOf(record), time);
    times.set(record, time);
  }
  return times;
}

/**
 * The order in which records leave. `queue` has files, creations and changes, each as they were queued, and so they go.
 * But some bodies bring rows of other entities, as a ticket does with its line items: of all records that bring the
 * same row, the earlier saved one goes first, whatever it is.
 */
export function sendingOrder(queue: readonly QueuedRecord[]): QueuedRecord[] {
  if (!queue.some(({ rows }) => rows.length > 1)) return [...queue];
  const times = saveTimes(queue);
  /** By row, the records that bring it and haven't got their place yet. The earliest stands last. */
  const waiting = new Map<string, QueuedRecord[]>();
  for (const record of [...queue].sort((one, other) => times.get(one)! - times.get(other)!).reverse()) {
    for (const row of record.rows) {
      const others = waiting.get(row);
      if (others) others.push(record);
      else waiting.set(row, [record]);
    }
  }
  const ordered = new Set<QueuedRecord>();
  // Whom a record waits for is always the earlier one, so this ends.
  const add = (record: QueuedRecord) => {
    if (ordered.has(record)) return;
    for (const row of record.rows) {
      const others = waiting.get(row)!;
      for (let first = others.at(-1)!; first !== record; first = others.at(-1)!) {
        add(first);
        others.pop();
      }
    }
    ordered.add(record);
  };
  queue.forEach(add);
  return [...ordered];
}
