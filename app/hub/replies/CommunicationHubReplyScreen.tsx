import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';

import { CommunicationHubRoute } from '@/app/constants/routes';
import { useAuthor, useHub, useUserID } from '@/app/hub/Hub';
import { CommunicationHubPostsCell } from '@/app/hub/posts/CommunicationHubPostsCell';
import type { ShowChanges } from '@/app/hub/toggleReaction';
import { type ReadMessages, useMessagePages } from '@/app/hub/useMessagePages';
import { writeMessage } from '@/app/hub/writing/writeMessage';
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
      /** The list of posts reads nothing again, so it is told. */
      parentMessageChanged: ShowChanges;
      parentMessageDeleted: () => void;
    };
  }
}

const CommunicationHubMessagesPerQuery = 150;

/** A post with its replies under it, the newest at the bottom, and the field for one more. */
export function CommunicationHubReplyScreen({
  navigation,
  route,
}: ScreenProps<typeof CommunicationHubRoute.COMMUNICATION_HUB_MESSAGES>) {
  const { message, scrollToMessageID, parentMessageChanged, parentMessageDeleted } = route.params;
  const hub = useHub();
  const author = useAuthor();
  const userID = useUserID();
  const read = useCallback<ReadMessages>(
    (count, after) =>
      tables.Message.getCommHubsMessages(null, null, userID, message.messageID, count, 0, after),
    [userID, message.messageID],
  );
  const replies = useMessagePages(read, CommunicationHubMessagesPerQuery, scrollToMessageID);

  const [post, setPost] = useState(message);
  const changePost: ShowChanges = (changes) => {
    setPost((before) => ({ ...before, ...changes }));
    parentMessageChanged(changes);
  };
  const postDeleted = () => {
    parentMessageDeleted();
    navigation.goBack();
  };

  const list = useRef<FlatListHandle>(null);
  const showTarget = useEffectEvent(() => {
    const index = replies.rows.findIndex(({ messageID }) => isSameID(messageID, scrollToMessageID));
    list.current?.scrollToIndex({ index, viewPosition: 0.5 });
  });
  useEffect(() => {
    if (replies.isLoaded) showTarget();
  }, [replies.isLoaded]);

  const send = async (text: string) => {
    const reply = await writeMessage(hub, author, text, post.messageID);
    replies.add(reply);
    list.current?.scrollToOffset({ offset: 0 });
    changePost({ replyCount: post.replyCount + 1, ...(reply.autoSubscribed && { isSubscribed: 1 }) });
  };
  const edit = (reply: MessageView) =>
    navigation.push(CommunicationHubRoute.COMMUNICATION_HUB_EDIT_REPLY, {
      message: reply,
      messageEdited(edited) {
        replies.change(reply.messageID, edited);
        if (edited.autoSubscribed) changePost({ isSubscribed: 1 });
      },
    });

  const top = replies.hasMore ? (
    <ListActivityIndicator />
  ) : (
    <CommunicationHubPostsCell message={post} onChanged={changePost} onDeleted={postDeleted} />
  );
  return (
    <Page>
      <ReplyInput onSend={send}>
        <FlatListBase
          ref={list}
          inverted
          data={replies.rows}
          keyExtractor={({ messageID }) => messageID!}
          renderItem={({ item }) => (
            <CommunicationHubMessageCell
              message={item}
              showBorderColor={isSameID(item.messageID, scrollToMessageID)}
              onChanged={(changes) => replies.change(item.messageID, changes)}
              onDeleted={() => {
                replies.remove(item.messageID);
                changePost({ replyCount: post.replyCount - 1 });
              }}
              onMessageEditPressed={() => edit(item)}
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
