import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import type { ComponentType } from 'react';
import { StyleSheet, useWindowDimensions } from 'react-native';

import { Icon } from '@/app/kit/controls/Icon';
import { useIsLow } from '@/app/kit/hooks/useIsLow';
import { SideBarContext } from '@/app/kit/layouts/readableWidth';
import { screenLayout } from '@/app/kit/navigation/screenLayout';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { useAfterInput } from '@/app/kit/windows/useAfterInput';
import { useAppSelector } from '@/app/store/hooks';
import { useUnreadNotificationCount } from '@/app/widgets/notifications/useUnreadNotificationCount';
import Korvane from '@/KorvaneLib/server/Korvane';
import { visibleTabs } from './tabs';

const { Navigator, Screen } = createBottomTabNavigator();

/** Room for an icon and a whole line of text below it. */
const HEIGHT = 56;

/** Five long names just find room on such a screen when they use all of it. */
const NARROW = 400;

/** The longest name in one line. */
const SIDE_WIDTH = 88;

const besideScreens = {
  tabBarPosition: 'left',
  tabBarVariant: 'material',
  tabBarLabelPosition: 'below-icon',
  tabBarStyle: { width: SIDE_WIDTH, paddingTop: 0, paddingBottom: 0, paddingStart: 0, paddingEnd: 0 },
  tabBarItemStyle: { marginVertical: 0, flex: 1, maxHeight: 64 },
  tabBarActiveBackgroundColor: 'transparent',
} as const;

const badge = (count: number) => (count > 99 ? '99+' : count || undefined);

/** The user's main way through the app. Tools always stands last and tells of unread notifications. */
export function BottomTabs() {
  const menuSettings = useAppSelector((state) => state.menuSettings);
  const currentUser = useAppSelector((state) => state.currentUser);
  const isNarrow = useWindowDimensions().width < NARROW;
  const isLow = useIsLow();
  const unreadCount = useUnreadNotificationCount();
  const { isTabletDevice } = Korvane;
  // A tab that the office takes away, or that another pushes out of the bar, stays while a form is filled in there. New
  // ones come at once: other screens already count on them.
  const settled = visibleTabs(useAfterInput(menuSettings), useAfterInput(currentUser), isTabletDevice);
  const added = visibleTabs(menuSettings, currentUser, isTabletDevice).filter(
    ({ name }) => !settled.some((tab) => tab.name === name),
  );
  const tabs = [...settled.slice(0, -1), ...added, ...settled.slice(-1)];
  return (
    <SideBarContext value={isLow ? SIDE_WIDTH : 0}>
      <Navigator
        screenLayout={screenLayout}
        screenOptions={{
          headerShown: false,
          tabBarActiveTintColor: globalStyles.colorAction,
          tabBarInactiveTintColor: globalStyles.colorGray700,
          // At the side it takes nothing from what is typed in.
          tabBarHideOnKeyboard: !isLow,
          tabBarBadgeStyle: [styles.badge, unreadCount > 99 && styles.longBadge],
          // Five names in one line: larger letters would be cut and run into each other.
          tabBarAllowFontScaling: false,
          tabBarLabelStyle: isNarrow && styles.narrowLabel,
          // On a turned phone the bar stands at the side, where there is room.
          ...(isLow ? besideScreens : { tabBarStyle: { height: HEIGHT } }),
        }}
      >
        {tabs.map(({ name, icon, testID, getComponent, params }, position) => (
          <Screen
            key={name}
            name={name}
            // The table of tabs has paired each name with its screen.
            getComponent={getComponent as () => ComponentType}
            initialParams={params}
            options={{
              tabBarIcon: ({ color, size }) => <Icon name={icon} color={color} size={size} />,
              tabBarButtonTestID: testID,
              tabBarAccessibilityLabel: `${testID}, ${name}`,
              tabBarBadge: position === tabs.length - 1 ? badge(unreadCount) : undefined,
            }}
          />
        ))}
      </Navigator>
    </SideBarContext>
  );
}

const styles = StyleSheet.create({
  // Above the three dots, not over them.
  badge: { top: -8, end: -7, fontSize: 12 },
  // It would be cut to the width of its icon.
  longBadge: { end: -14, width: 32, maxWidth: 32, paddingHorizontal: 0 },
  narrowLabel: { marginHorizontal: -5, maxWidth: '120%' },
});
