/*
 * Stacks the home screen and the areas that can be opened from it, so that going back from them
 * leads home and not to another tab. The home screen is given directly, while the others are given
 * through `getComponent`, which looks them up only when they are to be rendered. Nested navigators
 * are registered with `noHeader`; the recent list and the notifications keep the header of this
 * stack.
 */
import { AssetDetailsNavigator } from '@/app/assets/AssetDetailsNavigator';
import {
  AppRoute,
  CommunicationHubRoute,
  HomeRoute,
  ReliabilityRoute,
  TabRoute,
  ToolsRoute,
} from '@/app/constants/routes';
import { RecentList } from '@/app/forms/RecentList';
import { CommunicationHubNavigator } from '@/app/hub/CommunicationHubNavigator';
import { NotificationScreen } from '@/app/hub/NotificationScreen';
import { JobsNavigator } from '@/app/jobs/JobsNavigator';
import { createStack } from '@/app/kit/navigation/createStack';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { noHeader, stackOptions } from '@/app/kit/navigation/stackOptions';
import { ReliabilityNavigator } from '@/app/maintenance/ReliabilityNavigator';
import { TaskNavigator } from '@/app/maintenance/TaskNavigator';
import { TimeNavigator } from '@/app/time/TimeNavigator';
import { HomeScreen } from './HomeScreen';

/**
 * Made at module level, since a stack created during rendering would be a new component type each
 * time and lose its history.
 */
const { Navigator, Screen } = createStack();

/** `fromTab` is false where another stack shows the home screen. */
type HomeNavigatorParams = { fromTab?: boolean } | undefined;

/**
 * The same navigator is registered under two names, and both take the same parameters. The header
 * of the home screen appears only if `fromTab` is exactly `false`: leaving the parameters out
 * counts as coming from the tab.
 */
declare global {
  interface RouteParams {
    [TabRoute.HOME]: HomeNavigatorParams;
    [ToolsRoute.HOME_NAVIGATOR]: HomeNavigatorParams;
  }
}

/**
 * Either name may have led here, so the props accept both.
 */
type Name = typeof TabRoute.HOME | typeof ToolsRoute.HOME_NAVIGATOR;

/** The home screen, and what its cards, its bell and its announcements open. */
export const HomeNavigator = ({ route: { params } }: ScreenProps<Name>) => (
  <Navigator screenOptions={stackOptions}>
    <Screen
      name={HomeRoute.HOME}
      component={HomeScreen}
      options={{ title: TabRoute.HOME, headerShown: params?.fromTab === false }}
    />
    <Screen name={TabRoute.TIME} getComponent={() => TimeNavigator} options={noHeader} />
    <Screen name={TabRoute.RELIBILITY} getComponent={() => ReliabilityNavigator} options={noHeader} />
    <Screen name={TabRoute.JOBS} getComponent={() => JobsNavigator} options={noHeader} />
    <Screen name={AppRoute.RECENT_LIST} getComponent={() => RecentList} />
    <Screen name={ToolsRoute.NOTIFICATIONS} getComponent={() => NotificationScreen} />
    <Screen name={ToolsRoute.ASSET_DETAILS} getComponent={() => AssetDetailsNavigator} options={noHeader} />
    <Screen name={ReliabilityRoute.TASKS_NAVIGATOR} getComponent={() => TaskNavigator} options={noHeader} />
    <Screen
      name={CommunicationHubRoute.COMMUNICATIONS_HUB}
      getComponent={() => CommunicationHubNavigator}
      options={noHeader}
    />
  </Navigator>
);
