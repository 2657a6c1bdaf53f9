import { PMChartRoute, PMSetupRoute, type TabRoute } from '@/app/constants/routes';
import { createStack } from '@/app/kit/navigation/createStack';
import { stackOptions } from '@/app/kit/navigation/stackOptions';
import { ComponentAndSectionScreen } from '@/app/pmcharts/chart/ComponentAndSectionScreen';
import { PMAssetGroup } from './PMAssetGroup';
import { PMAssetGroupUnscheduled } from './PMAssetGroupUnscheduled';
import { PMNewRoute } from './PMNewRoute';
import { PMRoute } from './PMRoute';
import { PMSetupScreen } from './PMSetupScreen';
import { PMUngroupedAssetsScreen } from './PMUngroupedAssetsScreen';

type PMSetupNavigatorParams = { hideBack?: boolean } | undefined;

declare global {
  interface RouteParams {
    [TabRoute.PM_SETUP]: PMSetupNavigatorParams;
    [PMSetupRoute.PM_SETUP]: PMSetupNavigatorParams;
  }
}

const { Navigator, Screen } = createStack();

/** Where assets are sorted into groups, and their recurring tasks into routes. */
export const PMSetupNavigator = () => (
  <Navigator screenOptions={stackOptions}>
    <Screen
      name={PMSetupRoute.LANDING}
      getComponent={() => PMSetupScreen}
      options={{ title: PMSetupRoute.PM_SETUP }}
    />
    <Screen name={PMSetupRoute.PM_UNGROUPED_ASSETS} getComponent={() => PMUngroupedAssetsScreen} />
    <Screen name={PMSetupRoute.PM_ASSET_GROUP} getComponent={() => PMAssetGroup} />
    <Screen name={PMSetupRoute.PM_ASSET_GROUP_UNSCHEDULED} getComponent={() => PMAssetGroupUnscheduled} />
    <Screen name={PMSetupRoute.PM_NEW_ROUTE} getComponent={() => PMNewRoute} />
    <Screen name={PMSetupRoute.PM_ROUTE} getComponent={() => PMRoute} />
    <Screen name={PMChartRoute.ASSET_PM_CHART} getComponent={() => ComponentAndSectionScreen} />
  </Navigator>
);
