import { createNativeStackNavigator } from '@react-navigation/native-stack';

import {
  AppRoute,
  CommunicationHubRoute,
  HomeRoute,
  ReliabilityRoute,
  TabRoute,
  ToolsRoute,
} from '@/app/constants/routes';
import { stackOptions } from '@/app/kit/navigation/stackOptions';
import { HomeScreen } from './HomeScreen';

const { Navigator, Screen } = createNativeStackNavigator<Record<string, object | undefined>>();

/** These have headers of their own. */
const area = { headerShown: false };

interface HomeNavigatorProps {
  /** `fromTab` is false where another stack shows the home screen. */
  route: { params?: { fromTab?: boolean } };
}

/** The home screen, and the areas that open from it when they have no tab. */
export const HomeNavigator = ({ route: { params } }: HomeNavigatorProps) => (
  <Navigator screenOptions={stackOptions}>
    <Screen
      name={HomeRoute.HOME}
      component={HomeScreen}
      options={{ title: TabRoute.HOME, headerShown: params?.fromTab === false }}
    />
    <Screen
      name={TabRoute.TIME}
      getComponent={() => require('@/app/time/TimeNavigator').TimeNavigator}
      options={area}
    />
    <Screen
      name={TabRoute.RELIBILITY}
      getComponent={() => require('@/app/maintenance/ReliabilityNavigator').ReliabilityNavigator}
      options={area}
    />
    <Screen
      name={TabRoute.JOBS}
      getComponent={() => require('@/app/jobs/JobsNavigator').JobsNavigator}
      options={area}
    />
    <Screen name={AppRoute.RECENT_LIST} getComponent={() => require('@/app/forms/RecentList').RecentList} />
    <Screen
      name={ToolsRoute.NOTIFICATIONS}
      getComponent={() => require('@/app/hub/NotificationScreen').NotificationScreen}
    />
    <Screen
      name={ToolsRoute.ASSET_DETAILS}
      getComponent={() => require('@/app/assets/AssetDetailsNavigator').AssetDetailsNavigator}
      options={area}
    />
    <Screen
      name={ReliabilityRoute.TASKS_NAVIGATOR}
      getComponent={() => require('@/app/maintenance/TaskNavigator').TaskNavigator}
      options={area}
    />
    <Screen
      name={CommunicationHubRoute.COMMUNICATIONS_HUB}
      getComponent={() => require('@/app/hub/CommunicationHubNavigator').CommunicationHubNavigator}
      options={area}
    />
  </Navigator>
);
