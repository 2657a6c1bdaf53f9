/*
 * Draws a post as a card, with its menu, tags, text, reactions and counts. What is drawn comes
 * from the message that useReactions hands back, and the buttons and the follow entry go through
 * its react function. Whether onPostClicked is given decides between a card that leads to the
 * replies and one that stands alone with its full text. Editing pushes another screen, while
 * deleting goes through askToDelete, which the reply cell uses as well.
 */
import { StyleSheet, Text, View } from 'react-native';

import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { formatDate } from '@/app/constants/dates';
import { Images } from '@/app/constants/images';
import type { MenuEntry } from '@/app/constants/menus';
import { CommunicationHubRoute } from '@/app/constants/routes';
import { useUserID } from '@/app/hub/Hub';
import { MessageBody } from '@/app/hub/MessageBody';
import { ProfileImage } from '@/app/hub/ProfileImage';
import { ReactionButton } from '@/app/hub/ReactionButton';
import { useReactions } from '@/app/hub/useReactions';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { attempt } from '@/app/kit/hooks/useAction';
import { Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { memoRow } from '@/app/kit/lists/memoRow';
import { MenuButtonIcon } from '@/app/kit/menus/MenuButtonIcon';
import { useStackNavigation } from '@/app/kit/navigation/routes';
import { DetailSectionLabel } from '@/app/kit/rows/DetailSectionLabel';
import { Tag } from '@/app/kit/rows/Tag';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { translator } from '@/app/strings/translator';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { MessageView } from '@/KorvaneLib/Database/tables/hub/MessageTable';

interface CommunicationHubPostsCellProps {
  message: MessageView;
  /** Opens its replies. Without it the post stands over them, with its whole text. */
  onPostClicked?: () => void;
  /**
   * Called after the deletion has succeeded, not when the user cancels or the deletion fails.
   */
  onDeleted?: () => void;
}

/**
 * Just one of these two is in the menu at a time, chosen by isSubscribed.
 */
const follow: MenuEntry = { id: 'follow', name: 'components.communicationhub.followpost' };
const unfollow: MenuEntry = { id: 'unfollow', name: 'components.communicationhub.unfollowpost' };
/**
 * Shared with the menu of a reply. The choose functions compare these ids, so a changed id must be
 * changed there too.
 */
export const authorsMenu: MenuEntry[] = [
  { id: 'edit', name: 'global.edit' },
  { id: 'delete', name: 'global.delete' },
];

/** Asks, and deletes the message. */
export function askToDelete(
  title: string,
  question: string,
  message: MessageView,
  onDeleted?: () => void,
): void {
  // The callback hangs on the result of attempt, so a screen that goes back in onDeleted stays
  // open when the deletion fails. The message must have an ID by now, as the assertion takes it
  // for granted.
  const remove = async () => {
    if (await attempt('CommunicationHub.delete', () => tables.Message.deleteMessage(message.messageID!)))
      onDeleted?.();
  };
  // Nothing is deleted before the second button is pressed. The alert doesn't wait for the
  // deletion, hence the void.
  showAlertWithMultipleActions(title, question, [
    { text: 'Cancel', style: 'cancel' },
    { text: 'Delete', style: 'destructive', onPress: () => void remove() },
  ]);
}

/**
 * The tag itself is the React key, and keys must differ among siblings, so repeated tags are
 * dropped first: a, b, a becomes a, b, in the order of first appearance.
 */
const Tags = ({ tags }: { tags: readonly string[] }) => (
  <ScrollViewBase horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.tags}>
    {[...new Set(tags)].map((tag) => (
      <Tag key={tag}>{tag}</Tag>
    ))}
  </ScrollViewBase>
);

/** A post or an event, with all that the user can do about it. */
export const CommunicationHubPostsCell = memoRow(function CommunicationHubPostsCell({
  message: stored,
  onPostClicked,
  onDeleted,
}: CommunicationHubPostsCellProps) {
  const navigation = useStackNavigation();
  const userID = useUserID();
  // The prop is renamed so that the code below uses the message with the user's latest reactions,
  // and not the stored row by mistake.
  const [message, react] = useReactions(stored);
  // Stays undefined without onPostClicked, and the drawing below tests it for that.
  const open = onPostClicked && preventDoubleTap(() => onPostClicked());

  const choose = ({ id }: MenuEntry) => {
    if (id === 'edit') {
      // Takes the message as it is shown now, so the editor starts from what the user sees.
      navigation.push(CommunicationHubRoute.POSTS, { messageToEdit: message });
    } else if (id === 'delete') {
      const question =
        'Deleting the post will remove both the post and all its replies. Are you sure you want to proceed with the deletion?';
      askToDelete('Delete Post', question, message, onDeleted);
    } else {
      // Both follow and unfollow end here. Only the kind of reaction is passed, not the direction,
      // so the chosen id makes no difference. A new menu entry needs a branch of its own above, or
      // it would change the subscription.
      void react('SUBSCRIBE');
    }
  };
  // Anyone can follow or unfollow; editing and deleting are added only for the user who created
  // the post.
  const menu = [
    message.isSubscribed ? unfollow : follow,
    ...(isSameID(message.createdByID, userID) ? authorsMenu : []),
  ];

  // Without open the card doesn't fade under a finger, the text is shown whole, and the replies
  // button is disabled and drawn in the disabled colour. The reaction flags are numbers when
  // toggleReaction sets them, so they are made Boolean for the buttons.
  return (
    // A screen reader goes through its parts, among which is the way to the replies.
    <Pressable
      testID="post"
      role="article"
      accessible={false}
      tabIndex={-1}
      onPress={open}
      pressedOpacity={open ? undefined : 1}
      style={styles.card}
    >
      <Row style={globalSS.pl8}>
        <DetailSectionLabel
          title={message.createdBy ?? ''}
          subtitle={formatDate(message.createdOn, 'date@time')}
          leftView={<ProfileImage profileImageID={message.userProfileImageID} name={message.createdBy} />}
        />
        <MenuButtonIcon
          accessibilityLabel="postmenu"
          iconName={Images.DOTS_VERTICAL}
          menuList={menu}
          menuItemPressed={choose}
        />
      </Row>
      {message.tagList.length > 0 ? <Tags tags={message.tagList} /> : null}
      <View style={styles.body}>
        <MessageBody message={message} fullText={!open} />
      </View>
      <Divider />
      <Row>
        <ReactionButton kind="like" isGiven={Boolean(message.isLiked)} onPress={() => void react('Like')} />
        <Pressable
          testID="replies"
          aria-label={translator('spoken.replies')}
          disabled={!open}
          onPress={open}
          style={globalSS.b_radius24}
        >
          <Icon
            name={Images.MESSAGE_OUTLINE}
            color={open ? globalStyles.colorAction : globalStyles.colorDisabled}
          />
        </Pressable>
        <ReactionButton
          kind="bookmark"
          isGiven={Boolean(message.isBookmarked)}
          onPress={() => void react('Bookmark')}
        />
        <Row style={styles.counts}>
          <Text style={globalSS.color_Gray700}>{`${message.likeCount} Likes`}</Text>
          <Text style={globalSS.color_Gray700}>{`${message.replyCount} Replies`}</Text>
        </Row>
      </Row>
    </Pressable>
  );
});

/**
 * The shared card style is spread first, so that the padding after it wins. paddingTop is more
 * specific than padding and holds beside it: 12 above, 0 on the other sides.
 */
const styles = StyleSheet.create({
  card: { ...globalSS.card, padding: 0, paddingTop: 12, marginHorizontal: 16, marginVertical: 6 },
  tags: { gap: 6, paddingHorizontal: 12, paddingTop: 12 },
  body: { padding: 12 },
  counts: { flex: 1, flexWrap: 'wrap', justifyContent: 'flex-end', columnGap: 12, paddingRight: 12 },
});
