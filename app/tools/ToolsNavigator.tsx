import { createNativeStackNavigator } from '@react-navigation/native-stack';

import {
  AppRoute,
  CertificationsRoute,
  CommunicationHubRoute,
  PMSetupRoute,
  ReliabilityRoute,
  TabRoute,
  ToolsRoute,
} from '@/app/constants/routes';
import { stackOptions } from '@/app/kit/navigation/stackOptions';
import { ToolsScreen } from './ToolsScreen';

const { Navigator, Screen } = createNativeStackNavigator();

interface ToolsNavigatorProps {
  route: { params?: { initialRouteName?: string; bottomTabNavigation?: boolean } };
}

/** These have headers of their own. */
const area = { headerShown: false };

/** The tools, and every area that has no tab in the bar. Some tabs are this stack too, opened at another screen. */
export const ToolsNavigator = ({ route: { params } }: ToolsNavigatorProps) => (
  <Navigator initialRouteName={params?.initialRouteName ?? ToolsRoute.TOOLS} screenOptions={stackOptions}>
    <Screen name={ToolsRoute.TOOLS} component={ToolsScreen} options={{ title: TabRoute.TOOLS }} />
    <Screen
      name={ReliabilityRoute.TASKS_NAVIGATOR}
      getComponent={() => require('@/app/maintenance/TaskNavigator').TaskNavigator}
      options={area}
    />
    <Screen name={AppRoute.RECENT_LIST} getComponent={() => require('@/app/forms/RecentList').RecentList} />
    <Screen
      name={ToolsRoute.ASSETS}
      getComponent={() => require('@/app/assets/AssetsList').AssetsList}
      initialParams={{ ...params }}
    />
    <Screen
      name={ToolsRoute.ASSET_MAPS_LIST}
      getComponent={() => require('@/app/assets/AssetMapSplitView').AssetMapSplitView}
      initialParams={{ ...params }}
    />
    <Screen
      name={ToolsRoute.INVENTORY_NAVIGATOR}
      getComponent={() => require('@/app/inventory/InventoryNavigator').InventoryNavigator}
      options={area}
    />
    <Screen
      name={ToolsRoute.EMPLOYEES}
      getComponent={() => require('./EmployeeListScreen').EmployeeListScreen}
    />
    <Screen
      name={ToolsRoute.HOME_NAVIGATOR}
      getComponent={() => require('@/app/home/HomeNavigator').HomeNavigator}
      options={area}
    />
    <Screen
      name={ToolsRoute.TIME_NAVIGATOR}
      getComponent={() => require('@/app/time/TimeNavigator').TimeNavigator}
      options={area}
    />
    <Screen
      name={ToolsRoute.MAINTENANCE_NAVIGATOR}
      getComponent={() => require('@/app/maintenance/ReliabilityNavigator').ReliabilityNavigator}
      options={area}
    />
    <Screen
      name={ToolsRoute.DOCUMENTS_NAVIGATOR}
      getComponent={() => require('./DocumentsNavigator').DocumentsNavigator}
      options={area}
    />
    <Screen
      name={ToolsRoute.DISPATCH_NAVIGATOR}
      getComponent={() => require('@/app/dispatch/DispatchNavigator').DispatchNavigator}
      options={area}
    />
    <Screen
      name={ToolsRoute.JOBS_NAVIGATOR}
      getComponent={() => require('@/app/jobs/JobsNavigator').JobsNavigator}
      options={area}
    />
    <Screen
      name={ToolsRoute.FILE_MANAGER_NAVIGATOR}
      getComponent={() => require('./FileManagerNavigator').FileManagerNavigator}
      options={area}
    />
    <Screen
      name={ToolsRoute.REPORT_NAVIGATOR}
      getComponent={() => require('./ReportsNavigator').ReportsNavigator}
      options={area}
    />
    <Screen
      name={ToolsRoute.ASSET_DETAILS}
      getComponent={() => require('@/app/assets/AssetDetailsNavigator').AssetDetailsNavigator}
      options={area}
    />
    <Screen
      name={ToolsRoute.PM_CHARTS}
      getComponent={() => require('@/app/pmcharts/PMChartNavigator').PMChartNavigator}
      options={area}
    />
    <Screen
      name={CertificationsRoute.CERTIFICATIONS}
      getComponent={() =>
        require('@/app/certifications/CertificationsMobileNavigator').CertificationsMobileNavigator
      }
      options={area}
    />
    <Screen
      name={PMSetupRoute.PM_SETUP}
      getComponent={() => require('@/app/pmsetup/PMSetupNavigator').PMSetupNavigator}
      options={area}
    />
    <Screen
      name={ToolsRoute.NOTIFICATIONS}
      getComponent={() => require('@/app/hub/NotificationScreen').NotificationScreen}
    />
    <Screen
      name={CommunicationHubRoute.COMMUNICATIONS_HUB}
      getComponent={() => require('@/app/hub/CommunicationHubNavigator').CommunicationHubNavigator}
      options={area}
    />
  </Navigator>
);
