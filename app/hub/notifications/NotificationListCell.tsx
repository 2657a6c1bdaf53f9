/*
 * Draws one notification as a row that can be pressed, or dragged aside to switch between read and
 * unread. It holds no state of its own: both gestures only call back, and the look changes when a
 * row with another `isRead` comes in. That one flag decides the background, the dot, the test id
 * and what the panel offers.
 */
import dayjs from 'dayjs';
import { StyleSheet, Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { usePageWidth } from '@/app/kit/layouts/readableWidth';
import { ActionPanelRow } from '@/app/kit/lists/ActionPanelRow';
import { memoRow } from '@/app/kit/lists/memoRow';
import { HTMLView } from '@/app/kit/richtext/HTMLView';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { translator } from '@/app/strings/translator';
import type { HubNotificationRow } from '@/KorvaneLib/Database/tables/hub/HubNotificationTable';

interface NotificationListCellProps {
  notification: HubNotificationRow;
  onPress: () => void;
  /** It was dragged aside. */
  onToggleRead: () => void;
}

function timeOf(createdOn: string | null): string {
  // Counts whole days of 24 hours, not calendar days: 23 hours ago gives 0 and 25 hours ago gives
  // 1. At 9:00 a notification from 10:00 the day before therefore still has the format without a
  // date.
  const isOfLastDay = dayjs().diff(createdOn, 'day') === 0;
  return dayjs(createdOn).format(
    translator(isOfLastDay ? 'global.datetime.shorttime' : 'global.datetime.shortdatetime'),
  );
}

export const NotificationListCell = memoRow(function NotificationListCell({
  notification: { isRead, bodyDetailed, createdOn },
  onPress,
  onToggleRead,
}: NotificationListCellProps) {
  // The HTML gets its width as a number, so the column of the mark beside it has to be taken off
  // here. A page 375 wide leaves 310; a wider `mark` needs a larger deduction.
  const contentWidth = usePageWidth() - 65;
  // Names what the drag will do, not how things stand: a read row offers to be marked unread. The
  // panel and the row's action label share it, so they can't differ.
  const action = translator(`scenes.tools.notifications.${isRead ? 'markunread' : 'markread'}`);
  const panel = (
    <View style={styles.panel}>
      <Icon name={isRead ? Images.EMAIL : Images.EMAIL_OPEN_OUTLINE} color={globalStyles.colorWhite} />
      <Text style={[globalSS.fs2, globalSS.color_white]}>{action}</Text>
    </View>
  );
  return (
    <ActionPanelRow panel={panel} actionLabel={action} onAction={onToggleRead}>
      {/* Stays opaque under the finger, or the panel would shine through. */}
      <View style={isRead ? globalSS.bg_color_primary : globalSS.bg_color_secondary}>
        <Pressable
          testID={isRead ? 'notification' : 'unreadnotification'}
          onPress={preventDoubleTap(() => onPress())}
          style={styles.row}
        >
          <View style={styles.mark}>{isRead ? null : <Icon name="circle" size={12} />}</View>
          <View>
            <HTMLView html={bodyDetailed ?? ''} width={contentWidth} />
            <Text style={[globalSS.fs2, globalSS.color_Gray700]}>{timeOf(createdOn)}</Text>
          </View>
        </Pressable>
      </View>
    </ActionPanelRow>
  );
});

/**
 * The mark keeps its 40 even when it is empty, so the texts of read and unread rows begin at the
 * same place.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', paddingVertical: 12 },
  mark: { width: 40, alignItems: 'center' },
  panel: {
    ...globalSS.bg_color_action,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 16,
  },
});
