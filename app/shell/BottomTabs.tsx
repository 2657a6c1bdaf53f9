import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';

import Korvane from '../../KorvaneLib/server/Korvane';
import { Icon } from '../kit/controls/Icon';
import { useUnreadNotificationCount } from '../kit/hooks/useUnreadNotificationCount';
import { globalStyles } from '../kit/tokens/globalStyles';
import { useAppSelector } from '../store/hooks';
import { visibleTabs } from './tabs';

const { Navigator, Screen } = createBottomTabNavigator();

const badge = (count: number) => (count > 99 ? '99+' : count || undefined);

/** The user's main way through the app. Tools always stands last and tells of unread notifications. */
export function BottomTabs() {
  const menuSettings = useAppSelector((state) => state.menuSettings);
  const currentUser = useAppSelector((state) => state.currentUser);
  const unreadCount = useUnreadNotificationCount();
  const tabs = visibleTabs(menuSettings, currentUser, Korvane.isTabletDevice);
  return (
    <Navigator
      screenOptions={{
        headerShown: false,
        tabBarActiveTintColor: globalStyles.colorAction,
        tabBarInactiveTintColor: globalStyles.colorGray600,
        tabBarHideOnKeyboard: true,
      }}
    >
      {tabs.map(({ name, icon, testID, getComponent, params }, position) => (
        <Screen
          key={name}
          name={name}
          getComponent={getComponent}
          initialParams={params}
          options={{
            tabBarIcon: ({ color, size }) => <Icon name={icon} color={color} size={size} />,
            tabBarButtonTestID: testID,
            tabBarAccessibilityLabel: testID,
            tabBarBadge: position === tabs.length - 1 ? badge(unreadCount) : undefined,
          }}
        />
      ))}
    </Navigator>
  );
}
