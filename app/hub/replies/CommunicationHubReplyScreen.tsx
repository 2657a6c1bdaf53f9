/*
 * Shows the replies to one post in an inverted list, with the post itself at the upper end and the
 * input below. Replies come page by page through useMessagePages, while the post is read
 * separately and again whenever messages change. When the route names a reply, the list scrolls to
 * it once the replies are loaded, and its cell is marked.
 */
import { useCallback, useEffect, useEffectEvent, useRef } from 'react';

import { CommunicationHubRoute } from '@/app/constants/routes';
import { useHub, useUserID } from '@/app/hub/Hub';
import { CommunicationHubPostsCell } from '@/app/hub/posts/CommunicationHubPostsCell';
import { keptPlace, type ReadMessages, useMessageChanges, useMessagePages } from '@/app/hub/useMessagePages';
import { writeMessage } from '@/app/hub/writing/writeMessage';
import { useRead } from '@/app/kit/hooks/useRead';
import { Page } from '@/app/kit/layouts/boxes';
import { FlatListBase, type FlatListHandle } from '@/app/kit/lists/FlatListBase';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { MessageView } from '@/KorvaneLib/Database/tables/hub/MessageTable';
import { CommunicationHubMessageCell } from './CommunicationHubMessageCell';
import { ReplyInput } from './ReplyInput';

declare global {
  interface RouteParams {
    [CommunicationHubRoute.COMMUNICATION_HUB_MESSAGES]: {
      /** The post. */
      message: MessageView;
      /** A reply to bring into view and mark. */
      scrollToMessageID?: string | null;
    };
  }
}

/**
 * Replies per page, handed to useMessagePages.
 */
const CommunicationHubMessagesPerQuery = 150;

/** A post with its replies under it, the newest at the bottom, and the field for one more. */
export function CommunicationHubReplyScreen({
  navigation,
  route,
}: ScreenProps<typeof CommunicationHubRoute.COMMUNICATION_HUB_MESSAGES>) {
  // The post as it was when this screen was opened; it may have changed since.
  const { message, scrollToMessageID } = route.params;
  const { messageID } = message;
  const hub = useHub();
  const userID = useUserID();
  // Kept the same between renders, so that only another user or post makes a new query.
  const read = useCallback<ReadMessages>(
    (count) => tables.Message.getCommHubsMessages(null, null, userID, messageID, count, 0),
    [userID, messageID],
  );
  const replies = useMessagePages(read, CommunicationHubMessagesPerQuery, scrollToMessageID);

  // The value of useMessageChanges is among the dependencies only to repeat the read after a
  // change, such as an edit of the post. It is called in place, which the rules of hooks allow
  // because it runs in each render.
  const { value: post } = useRead(
    () => tables.Message.getMessageView(messageID!, userID),
    [messageID, userID, useMessageChanges()],
  );

  const list = useRef<FlatListHandle>(null);
  // Reads the latest rows when it is called. The viewPosition of 0.5 puts the reply in the middle
  // of the list.
  const showTarget = useEffectEvent(() => {
    const index = replies.rows.findIndex(({ messageID }) => isSameID(messageID, scrollToMessageID));
    list.current?.scrollToIndex({ index, viewPosition: 0.5 });
  });
  useEffect(() => {
    if (replies.isLoaded) showTarget();
  }, [replies.isLoaded]);

  // Offset 0 is the bottom of an inverted list, where the newest reply stands. If writing fails,
  // the error passes on to ReplyInput and the list doesn't move.
  const send = async (text: string) => {
    await writeMessage(hub, userID, text, messageID);
    list.current?.scrollToOffset({ offset: 0 });
  };

  // Goes in as the list's footer, which inversion puts at the top. The post appears only when no
  // more replies are to be read, as it belongs above the oldest one. The message from the route
  // stands in until the post has been read. Without onPostClicked it shows its whole text, and
  // deleting it leaves this screen, which would have nothing left to show.
  const top = replies.hasMore ? (
    <ListActivityIndicator />
  ) : (
    <CommunicationHubPostsCell message={post ?? message} onDeleted={() => navigation.goBack()} />
  );
  return (
    <Page>
      <ReplyInput onSend={send}>
        <FlatListBase
          ref={list}
          inverted
          data={replies.rows}
          maintainVisibleContentPosition={keptPlace}
          keyExtractor={({ messageID }) => messageID!}
          renderItem={({ item }) => (
            <CommunicationHubMessageCell
              message={item}
              showBorderColor={isSameID(item.messageID, scrollToMessageID)}
              onMessageEditPressed={() =>
                navigation.push(CommunicationHubRoute.COMMUNICATION_HUB_EDIT_REPLY, { message: item })
              }
            />
          )}
          onEndReached={replies.readNext}
          ListFooterComponent={replies.error ? <ReadFailure again={replies.again} /> : top}
          contentContainerStyle={globalSS.pv8}
        />
      </ReplyInput>
    </Page>
  );
}
