import { useState } from 'react';

import { useRead } from '@/app/kit/hooks/useRead';
import { tables } from '@/KorvaneLib/Database/registry';
import type { MessageView } from '@/KorvaneLib/Database/tables/hub/MessageTable';
import type { MessagePlace } from '@/KorvaneLib/Database/tables/hub/messageViewQuery';

/** Reads so many messages, the newest first: from the top, or those that follow one. Another function is another list. */
export type ReadMessages = (count: number, after?: MessagePlace) => Promise<MessageView[]>;

interface Question {
  read: ReadMessages;
  after?: MessagePlace;
}

interface Page {
  question: Question;
  rows: MessageView[];
  isFull: boolean;
}

/** Enough to hold the message wherever it is listed, and a page more to scroll in. */
async function countReaching(messageID: string | null | undefined, pageSize: number): Promise<number> {
  const place = messageID ? await tables.Message.getComHubMessagePage(messageID, pageSize) : null;
  return place ? (place.pageNumber + 2) * pageSize : pageSize;
}

/**
 * Messages, read page by page as far as somebody scrolls. What is read stays as it is, so that nothing moves under the
 * reader; what the user does is put in by hand. The first read reaches the message `reachID`.
 */
export function useMessagePages(read: ReadMessages, pageSize: number, reachID?: string | null) {
  const [firstRead] = useState(() => read);
  const [question, setQuestion] = useState<Question>({ read });
  if (question.read !== read) setQuestion({ read });

  const {
    value: page,
    error,
    again,
  } = useRead(async (): Promise<Page> => {
    const isFirst = question.read === firstRead && !question.after;
    const count = await countReaching(isFirst ? reachID : null, pageSize);
    const rows = await question.read(count, question.after);
    return { question, rows, isFull: rows.length === count };
  }, [question, firstRead, reachID, pageSize]);

  const [rows, setRows] = useState<MessageView[]>([]);
  const [takenPage, setTakenPage] = useState<Page>();
  if (page && page !== takenPage) {
    setTakenPage(page);
    setRows(page.question.after ? [...rows, ...page.rows] : page.rows);
  }

  return {
    rows,
    isLoaded: takenPage !== undefined,
    /** Also until the first page is there. */
    hasMore: page?.isFull ?? true,
    error,
    again,
    readFromTop: () => setQuestion({ read }),
    readNext() {
      if (page?.isFull && page.question === question) setQuestion({ read, after: page.rows.at(-1) });
    },
    add: (message: MessageView) =>
      setRows((before) => [message, ...before.filter((row) => row.messageID !== message.messageID)]),
    change: (messageID: string | null, changes: Partial<MessageView>) =>
      setRows((before) => before.map((row) => (row.messageID === messageID ? { ...row, ...changes } : row))),
    remove: (messageID: string | null) =>
      setRows((before) => before.filter((row) => row.messageID !== messageID)),
  };
}
