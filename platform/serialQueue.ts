const tails = new Map<string, Promise<unknown>>();

/**
 * Runs `work` after everything that entered the queue of this name before. Never wait inside `work` for the same
 * queue. Enter queues before a database transaction, never inside one.
 */
export function inQueue<T>(name: string, work: () => Promise<T>): Promise<T> {
  const before = tails.get(name) ?? Promise.resolve();
  const result = before.then(work, work);
  const tail = result.catch(() => undefined);
  tails.set(name, tail);
  void tail.then(() => {
    if (tails.get(name) === tail) tails.delete(name);
  });
  return result;
}
