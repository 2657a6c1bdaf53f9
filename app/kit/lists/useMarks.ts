import { useState } from 'react';

import { marked } from './marked';

export interface Marks {
  /** Of the marked rows; null as long as none are being selected. */
  ids: ReadonlySet<string> | null;
  /** Begins the selection too. */
  toggle: (id: string) => void;
  start: () => void;
  stop: () => void;
}

/**
 * The rows that are marked in a list. What has left it, by a filter or a download, is no longer marked, also when it comes
 * back: a common action would take it unseen. A search only looks for more to mark, so `isListed` tells of the list
 * without one.
 */
export function useMarks(isListed: (id: string) => boolean): Marks {
  const [ids, setIDs] = useState<ReadonlySet<string> | null>(null);
  const gone = [...(ids ?? [])].filter((id) => !isListed(id));
  const left = ids && gone.length > 0 ? marked(ids, gone, false) : ids;
  if (left !== ids) setIDs(left);
  return {
    ids: left,
    toggle: (id) => setIDs((now) => marked(now ?? new Set(), [id], !now?.has(id))),
    start: () => setIDs(new Set()),
    stop: () => setIDs(null),
  };
}
