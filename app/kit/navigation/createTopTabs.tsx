import {
  createMaterialTopTabNavigator,
  type MaterialTopTabNavigationOptions,
} from '@react-navigation/material-top-tabs';
import type { ReactNode } from 'react';

import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { screenLayout } from './screenLayout';

const looks = {
  tabBarActiveTintColor: globalStyles.colorAction,
  tabBarInactiveTintColor: globalStyles.colorGray700,
  tabBarIndicatorStyle: globalSS.bg_color_action,
};

/** Tabs at the top of a screen. The back key leaves the screen, whichever of them is in front; each fails by itself. */
export function createTopTabs() {
  const { Navigator: Bare, Screen } = createMaterialTopTabNavigator();
  const Navigator = ({ screenOptions, ...props }: TopTabsProps) => (
    <Bare
      {...props}
      backBehavior="none"
      screenLayout={screenLayout}
      screenOptions={{ ...looks, ...screenOptions }}
    />
  );
  return { Navigator, Screen };
}

interface TopTabsProps {
  children: ReactNode;
  initialRouteName?: string;
  screenOptions?: MaterialTopTabNavigationOptions;
}
