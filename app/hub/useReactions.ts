import { useState } from 'react';

import { TrackEvent } from '@/app/constants/events';
import { ReactionIDs } from '@/app/constants/seededIDs';
import { attempt } from '@/app/kit/hooks/useAction';
import { tables } from '@/KorvaneLib/Database/registry';
import type { MessageView } from '@/KorvaneLib/Database/tables/hub/MessageTable';
import { trackEvent } from '@/platform/analytics';
import { useUserID } from './Hub';

const flags = { Like: 'isLiked', Bookmark: 'isBookmarked', SUBSCRIBE: 'isSubscribed' } as const;

type Reaction = keyof typeof flags;

/**
 * The message with what the user has just given or taken back, which shows at once, and the function for that. Until the
 * list has been read again a second tap would find the old state, and do the same once more.
 */
export function useReactions(stored: MessageView): [MessageView, (reaction: Reaction) => Promise<void>] {
  const userID = useUserID();
  const [shown, setShown] = useState({ stored, message: stored });
  if (shown.stored !== stored) setShown({ stored, message: stored });
  const { message } = shown;
  const show = (changes: Partial<MessageView>) =>
    setShown((before) => ({ ...before, message: { ...before.message, ...changes } }));

  const react = async (reaction: Reaction) => {
    const flag = flags[reaction];
    const isGiven = !message[flag];
    const { likeCount } = message;
    const isLike = reaction === 'Like';
    show({ [flag]: Number(isGiven), ...(isLike && { likeCount: likeCount + (isGiven ? 1 : -1) }) });

    if (isGiven && isLike) trackEvent(message.parentMessageID ? TrackEvent.LIKE_REPLY : TrackEvent.LIKE_POST);
    if (isGiven && reaction === 'Bookmark') trackEvent(TrackEvent.BOOKMARK_POST);

    const isStored = await attempt('CommunicationHub.react', () =>
      tables.ReactionsTable.postReaction(message.messageID!, ReactionIDs[reaction], userID, !isGiven),
    );
    if (!isStored) show({ [flag]: message[flag], ...(isLike && { likeCount }) });
  };
  return [message, react];
}
