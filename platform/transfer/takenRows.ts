/**
 * While a page of rows is on its way down, the server may take a queued record of one of them. The page then holds
 * the row as it was before, and the queue no longer says that the device knows better. So whoever fetches a page
 * watches which rows are taken meanwhile.
 */
const watches = new Set<Set<string>>();

export interface TakenRows {
  /** In small letters. */
  ids: ReadonlySet<string>;
  has: (id: unknown) => boolean;
  end: () => void;
}

export function watchTakenRows(): TakenRows {
  const ids = new Set<string>();
  watches.add(ids);
  return {
    ids,
    has: (id) => ids.size > 0 && ids.has(String(id).toLowerCase()),
    end: () => watches.delete(ids),
  };
}

/** Called inside the transaction that takes the records out of the queue, so that no page gets in between. */
export function noteTakenRows(ids: readonly string[]): void {
  for (const watch of watches) for (const id of ids) watch.add(id.toLowerCase());
}
