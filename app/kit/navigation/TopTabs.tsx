import { createMaterialTopTabNavigator } from '@react-navigation/material-top-tabs';
import type { ReactElement } from 'react';

import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { screenLayout } from './screenLayout';

interface TopTab {
  title: string;
  testID?: string;
  content: ReactElement;
}

interface TopTabsProps {
  tabs: readonly TopTab[];
  swipeEnabled?: boolean;
  /** Hears the index of each tab that comes to the front. */
  onChange?: (index: number) => void;
}

const { Navigator, Screen } = createMaterialTopTabNavigator();

/** Pages of one screen under a row of titles. Each is drawn when it is first opened, and has the focus while it is in front. */
export const TopTabs = ({ tabs, swipeEnabled = true, onChange }: TopTabsProps) => (
  <Navigator
    backBehavior="none"
    screenLayout={screenLayout}
    screenOptions={{
      swipeEnabled,
      lazy: true,
      tabBarActiveTintColor: globalStyles.colorAction,
      tabBarInactiveTintColor: globalStyles.colorGray700,
      tabBarIndicatorStyle: globalSS.bg_color_action,
    }}
  >
    {tabs.map(({ title, testID, content }, index) => (
      <Screen key={title} name={title} options={{ tabBarButtonTestID: testID }} listeners={{ focus: () => onChange?.(index) }}>
        {() => content}
      </Screen>
    ))}
  </Navigator>
);
