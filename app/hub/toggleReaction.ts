/*
 * Switches one reaction of a message: the change is shown first, then stored, and shown in reverse
 * if storing fails.
 */
import { TrackEvent } from '@/app/constants/events';
import { ReactionIDs } from '@/app/constants/seededIDs';
import { attempt } from '@/app/kit/hooks/useAction';
import { tables } from '@/KorvaneLib/Database/registry';
import type { MessageView } from '@/KorvaneLib/Database/tables/hub/MessageTable';
import { trackEvent } from '@/platform/analytics';

export type ShowChanges = (changes: Partial<MessageView>) => void;

/**
 * Maps each reaction to its field in the message; the Reaction type is drawn from these keys.
 */
const flags = { Like: 'isLiked', Bookmark: 'isBookmarked', SUBSCRIBE: 'isSubscribed' } as const;

export type Reaction = keyof typeof flags;

/** Gives the user's reaction to a message, or takes it back. It shows at once, and goes again if it can't be stored. */
export async function toggleReaction(
  message: MessageView,
  reaction: Reaction,
  userID: string,
  show: ShowChanges,
): Promise<void> {
  const flag = flags[reaction];
  // The direction comes from the message passed in, so it must be the one on display.
  const isGiven = !message[flag];
  const { likeCount } = message;
  const isLike = reaction === 'Like';
  // Only a like touches the count: 4 becomes 5 when given, and 5 becomes 4 when taken back.
  show({ [flag]: Number(isGiven), ...(isLike && { likeCount: likeCount + (isGiven ? 1 : -1) }) });

  if (isGiven && isLike) trackEvent(message.parentMessageID ? TrackEvent.LIKE_REPLY : TrackEvent.LIKE_POST);
  if (isGiven && reaction === 'Bookmark') trackEvent(TrackEvent.BOOKMARK_POST);

  // The last argument is true when the reaction is taken back.
  const isStored = await attempt('CommunicationHub.react', () =>
    tables.ReactionsTable.postReaction(message.messageID!, ReactionIDs[reaction], userID, !isGiven),
  );
  // Puts back the flag and count from before, not a computed reverse.
  if (!isStored) show({ [flag]: message[flag], ...(isLike && { likeCount }) });
}
