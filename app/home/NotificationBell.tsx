import { IconSizes, Images } from '../constants/images';
import { Pressable } from '../kit/controls/Pressable';
import { useUnreadNotificationCount } from '../kit/hooks/useUnreadNotificationCount';
import { globalSS } from '../kit/tokens/globalSS';
import { globalStyles } from '../kit/tokens/globalStyles';
import { testProps } from '../kit/tokens/testProps';
import { IconBadge } from './IconBadge';

/** Tells of unread notifications, and leads to them. */
export const NotificationBell = ({ notificationPressed }: { notificationPressed: () => void }) => (
  <Pressable {...testProps('notificationbell')} onPress={notificationPressed} style={globalSS.p10}>
    <IconBadge
      iconName={Images.BELL}
      iconSize={IconSizes.MEDIUM}
      iconColor={globalStyles.colorAction}
      showBadge={useUnreadNotificationCount() > 0}
    />
  </Pressable>
);
