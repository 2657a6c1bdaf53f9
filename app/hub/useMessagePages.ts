import { useState } from 'react';

import { useRead } from '@/app/kit/hooks/useRead';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { tables } from '@/KorvaneLib/Database/registry';
import type { MessageView } from '@/KorvaneLib/Database/tables/hub/MessageTable';

/** Reads so many messages, the newest first. Another function is another list. */
export type ReadMessages = (count: number) => Promise<MessageView[]>;

/**
 * For the list that shows them: what is being read stays in its place when others write, and whoever stands at the newest
 * sees what comes. A browser does so by itself.
 */
export const keptPlace = { minIndexForVisible: 0, autoscrollToTopThreshold: 50 };

/** Another number whenever something has changed that a message shows. */
export const useMessageChanges = () => useChanges('Message', 'MessageTag', 'Reactions');

/** Enough to hold the message wherever it is listed, and a page more to scroll in. */
async function countReaching(messageID: string | null | undefined, pageSize: number): Promise<number> {
  const place = messageID ? await tables.Message.getComHubMessagePage(messageID, pageSize) : null;
  return place ? (place.pageNumber + 2) * pageSize : pageSize;
}

/**
 * Messages as far as somebody has scrolled, read again whenever they change. At first they reach the message `reachID`.
 */
export function useMessagePages(read: ReadMessages, pageSize: number, reachID?: string | null) {
  const [wanted, setWanted] = useState<{ read: ReadMessages; count: number | null }>({ read, count: null });
  if (wanted.read !== read) setWanted({ read, count: pageSize });

  const {
    value: page,
    error,
    again,
  } = useRead(async () => {
    const count = wanted.count ?? (await countReaching(reachID, pageSize));
    const rows = await wanted.read(count);
    return { wanted, count, rows, isFull: rows.length === count };
  }, [wanted, reachID, pageSize, useMessageChanges()]);

  return {
    rows: page?.rows ?? [],
    isLoaded: page !== undefined,
    /** Also until the first page is there. */
    hasMore: page?.isFull ?? true,
    error,
    again,
    readNext() {
      if (page?.isFull && page.wanted === wanted) setWanted({ read, count: page.count + pageSize });
    },
  };
}
