/*
 * Shows a bell whose dot and spoken value both come from one unread count, and passes a press on
 * to the caller.
 */
import { IconSizes, Images } from '@/app/constants/images';
import { Pressable } from '@/app/kit/controls/Pressable';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { IconBadge } from './IconBadge';
import { useUnreadNotificationCount } from './useUnreadNotificationCount';

/** Tells of unread notifications, and leads to them. */
export const NotificationBell = ({ notificationPressed }: { notificationPressed: () => void }) => {
  // One number feeds both outputs, so they cannot disagree: 3 is read out as "3" and shows the
  // dot, 0 is read out as "0" and shows none.
  const unread = useUnreadNotificationCount();
  return (
    <Pressable
      {...testProps('notificationbell')}
      accessibilityValue={{ text: String(unread) }}
      onPress={notificationPressed}
      style={[globalSS.ai_center, globalSS.b_radius24]}
    >
      <IconBadge
        iconName={Images.BELL}
        iconSize={IconSizes.MEDIUM}
        iconColor={globalStyles.colorAction}
        showBadge={unread > 0}
      />
    </Pressable>
  );
};
