/*
 * Draws one reply as a picture with a card beside it, mirrored for the user's own replies. A like
 * goes through useReactions, as in the cell of a post. Editing is left to the parent through
 * onMessageEditPressed, while deletion is asked for and done here through the shared askToDelete.
 */
import { StyleSheet, Text, View } from 'react-native';

import { formatDate } from '@/app/constants/dates';
import { IconSizes, Images } from '@/app/constants/images';
import type { MenuEntry } from '@/app/constants/menus';
import { useUserID } from '@/app/hub/Hub';
import { MessageBody } from '@/app/hub/MessageBody';
import { askToDelete, authorsMenu } from '@/app/hub/posts/CommunicationHubPostsCell';
import { ProfileImage } from '@/app/hub/ProfileImage';
import { ReactionButton } from '@/app/hub/ReactionButton';
import { useReactions } from '@/app/hub/useReactions';
import { Row } from '@/app/kit/layouts/boxes';
import { memoRow } from '@/app/kit/lists/memoRow';
import { MenuButtonIcon } from '@/app/kit/menus/MenuButtonIcon';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import type { MessageView } from '@/KorvaneLib/Database/tables/hub/MessageTable';

interface CommunicationHubMessageCellProps {
  message: MessageView;
  /** It is the one that the user was led to. */
  showBorderColor: boolean;
  /**
   * Called for the edit entry, which only the user's own replies offer.
   */
  onMessageEditPressed: () => void;
}

/** A reply. The user's own stand at the right, and have a menu. */
export const CommunicationHubMessageCell = memoRow(function CommunicationHubMessageCell({
  message: stored,
  showBorderColor,
  onMessageEditPressed,
}: CommunicationHubMessageCellProps) {
  const userID = useUserID();
  const [message, react] = useReactions(stored);
  // Decides the side, the background and whether there is a menu at all.
  const isOwn = isSameID(message.createdByUserID, userID);
  // Whatever isn't edit leads to the question about deletion. That holds while authorsMenu has
  // just its two entries; a third would need a branch of its own. No onDeleted is passed, so
  // nothing here follows the deletion.
  const choose = ({ id }: MenuEntry) =>
    id === 'edit'
      ? onMessageEditPressed()
      : askToDelete('Delete Reply', 'Are you sure you want to delete this Reply?', message);
  // Made once, as it is both the visible text and the end of the spoken label, where the writer's
  // name goes before it.
  const date = formatDate(message.createdOn, 'date@time');
  // In a style array later entries win and false is skipped, so the target's border goes on top of
  // the card's own style. A reply of someone else has no menu button in its upper row and gets
  // vertical padding there instead.
  return (
    <View testID="reply" style={[styles.row, isOwn && styles.ownRow]}>
      <ProfileImage profileImageID={message.userProfileImageID} name={message.createdBy} />
      <View
        testID={showBorderColor ? 'targetreply' : undefined}
        style={[styles.card, isOwn && globalSS.bg_color_tertiary, showBorderColor && styles.target]}
      >
        <Row spaceBetween style={!isOwn && globalSS.pv8}>
          {/* The picture alone tells who wrote it. */}
          <Text
            accessibilityLabel={`${message.createdBy ?? ''} ${date}`}
            style={[globalSS.fs2, globalSS.color_Gray700]}
          >
            {date}
          </Text>
          {isOwn ? (
            <MenuButtonIcon
              accessibilityLabel="replymenu"
              iconName={Images.DOTS_VERTICAL}
              iconSize={IconSizes.SMALL}
              menuList={authorsMenu}
              menuItemPressed={choose}
            />
          ) : null}
        </Row>
        <Row style={globalSS.ai_flex_end}>
          <View style={styles.body}>
            <MessageBody message={message} />
          </View>
          <ReactionButton kind="like" isGiven={Boolean(message.isLiked)} onPress={() => void react('Like')} />
        </Row>
      </View>
    </View>
  );
});

/**
 * The reversed direction moves the picture to the right without another order of the elements, and
 * flex-end sets it at the lower edge of the card. The card keeps to three quarters of the width,
 * so the two sides stay apart.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: 4, paddingHorizontal: 12, paddingVertical: 4 },
  ownRow: { flexDirection: 'row-reverse', alignItems: 'flex-end' },
  card: { ...globalSS.card, maxWidth: '75%', padding: 0, paddingLeft: 12 },
  target: { ...globalSS.b_width2, ...globalSS.b_color_success },
  body: { flexGrow: 1, flexShrink: 1, alignSelf: 'flex-start', paddingBottom: 12 },
});
