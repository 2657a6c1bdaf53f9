/*
 * Sets up the stack of screens for asset groups and routes, and holds it behind a gate for the
 * chart data. The header handed to the gate is separate from those of the stack, which exists only
 * inside it. The landing screen comes first and so is where the stack starts. The chart screen is
 * registered here as well, so that opening an asset from a group stays in this stack and back
 * returns to the group.
 */
import { PMChartRoute, PMSetupRoute, type TabRoute } from '@/app/constants/routes';
import { createStack } from '@/app/kit/navigation/createStack';
import { HeaderBack } from '@/app/kit/navigation/HeaderBack';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { stackOptions } from '@/app/kit/navigation/stackOptions';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { ChartDataGate } from '@/app/pmcharts/chart/ChartDataGate';
import { ComponentAndSectionScreen } from '@/app/pmcharts/chart/ComponentAndSectionScreen';
import { PMAssetGroup } from './PMAssetGroup';
import { PMAssetGroupUnscheduled } from './PMAssetGroupUnscheduled';
import { PMNewRoute } from './PMNewRoute';
import { PMRoute } from './PMRoute';
import { PMSetupScreen } from './PMSetupScreen';
import { PMUngroupedAssetsScreen } from './PMUngroupedAssetsScreen';

/**
 * The parameters may be missing altogether, which is why they are read with optional chaining.
 * Without hideBack the header has its back button.
 */
type PMSetupNavigatorParams = { hideBack?: boolean } | undefined;

declare global {
  // The navigator can be reached under two names, as a tab and as a screen, and both take the same
  // parameters.
  interface RouteParams {
    [TabRoute.PM_SETUP]: PMSetupNavigatorParams;
    [PMSetupRoute.PM_SETUP]: PMSetupNavigatorParams;
  }
}

/**
 * Created once for the module. Made during a render, Navigator and Screen would be new component
 * types each time, and React would remount the stack and lose the open screens.
 */
const { Navigator, Screen } = createStack();

/**
 * Where assets are sorted into groups, and their recurring tasks into routes. Without the chart data, tasks that have a
 * route would be offered as unscheduled, and get a second one.
 */
export const PMSetupNavigator = ({
  route,
}: ScreenProps<typeof TabRoute.PM_SETUP | typeof PMSetupRoute.PM_SETUP>) => (
  <ChartDataGate
    header={
      <FormModalHeader
        label={PMSetupRoute.PM_SETUP}
        leftView={route.params?.hideBack ? null : <HeaderBack />}
      />
    }
  >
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
  </ChartDataGate>
);
