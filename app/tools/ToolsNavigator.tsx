/*
 * Builds one stack that holds the tools screen and the areas reached from it, and that also serves
 * as the content of the assets, asset maps, people and inventory tabs. The tab's route params
 * decide where it opens: initialRouteName picks the first screen, and without it the stack starts
 * at the tools. The bottomTabNavigation flag is handed down as an initial param to the two asset
 * lists. Components that are navigators themselves are registered with noHeader, while single
 * screens keep the header of this stack.
 */
import { AssetDetailsNavigator } from '@/app/assets/AssetDetailsNavigator';
import { AssetMapSplitView } from '@/app/assets/AssetMapSplitView';
import { AssetsList } from '@/app/assets/AssetsList';
import { CertificationsMobileNavigator } from '@/app/certifications/CertificationsMobileNavigator';
import {
  AppRoute,
  CertificationsRoute,
  CommunicationHubRoute,
  JobsRoute,
  PMSetupRoute,
  ReliabilityRoute,
  TabRoute,
  ToolsRoute,
} from '@/app/constants/routes';
import { DispatchNavigator } from '@/app/dispatch/DispatchNavigator';
import { FormList } from '@/app/forms/browser/FormList';
import { RecentList } from '@/app/forms/RecentList';
import { HomeNavigator } from '@/app/home/HomeNavigator';
import { CommunicationHubNavigator } from '@/app/hub/CommunicationHubNavigator';
import { NotificationScreen } from '@/app/hub/NotificationScreen';
import { InventoryNavigator } from '@/app/inventory/InventoryNavigator';
import { AssignmentDetail } from '@/app/jobs/assignment/AssignmentDetail';
import { JobsNavigator } from '@/app/jobs/JobsNavigator';
import { createStack } from '@/app/kit/navigation/createStack';
import type { ScreenProps, StackParams } from '@/app/kit/navigation/routes';
import { noHeader, stackOptions } from '@/app/kit/navigation/stackOptions';
import { ReliabilityNavigator } from '@/app/maintenance/ReliabilityNavigator';
import { TaskNavigator } from '@/app/maintenance/TaskNavigator';
import { PMChartNavigator } from '@/app/pmcharts/PMChartNavigator';
import { PMSetupNavigator } from '@/app/pmsetup/PMSetupNavigator';
import { EquipmentAssociation } from '@/app/scanning/EquipmentAssociation';
import { EquipmentList } from '@/app/scanning/EquipmentList';
import { translator } from '@/app/strings/translator';
import { TimeNavigator } from '@/app/time/TimeNavigator';
import { DocumentsNavigator } from './documents/DocumentsNavigator';
import { FileManagerNavigator } from './files/FileManagerNavigator';
import { EmployeeDetailsScreen } from './people/EmployeeDetailsScreen';
import { EmployeeListScreen } from './people/EmployeeListScreen';
import { ProfileScreen } from './profile/ProfileScreen';
import { ReportsNavigator } from './reports/ReportsNavigator';
import { AdvancedSettingsScreen } from './settings/AdvancedSettingsScreen';
import { Settings } from './settings/Settings';
import { ToolsScreen } from './ToolsScreen';

/**
 * Created once, when the module loads. Doing it inside the component would give new component
 * types on each render, and React would then unmount the whole stack and lose its history and the
 * state of its screens.
 */
const { Navigator, Screen } = createStack();

/**
 * The screens a tab may open in place of the tools. Each has to be registered as a Screen in the
 * stack below, since the value goes straight into initialRouteName. ToolsRoute.TOOLS needs no
 * place here: leaving the name out already leads there.
 */
type FirstRoute = (typeof ToolsRoute)['ASSETS' | 'ASSET_MAPS_LIST' | 'EMPLOYEES' | 'INVENTORY_NAVIGATOR'];

/**
 * Params of a tab that shows this stack. The first argument indexes ToolsRoute with its keys, so
 * it holds the route values and not the keys. The second holds what the component itself reads,
 * both optional: a tab opened with neither starts at the tools and passes undefined on as
 * bottomTabNavigation.
 */
type ToolsNavigatorParams = StackParams<
  (typeof ToolsRoute)['TOOLS' | 'NOTIFICATIONS' | 'JOBS_NAVIGATOR'] | typeof JobsRoute.ASSIGNMENT_DETAILS,
  { initialRouteName?: FirstRoute; bottomTabNavigation?: boolean }
>;

/**
 * Merges into the global RouteParams, which other modules extend with their own routes in the same
 * way. TypeScript accepts a route declared twice only if both declarations give it the same type,
 * so a change here has to match any other declaration of these tabs.
 */
declare global {
  interface RouteParams {
    [TabRoute.TOOLS]: ToolsNavigatorParams;
    /**
     * The flag reaches AssetsList through initialParams, as it does AssetMapSplitView for the
     * maps.
     */
    [TabRoute.ASSETS]: ToolsNavigatorParams;
    [TabRoute.ASSET_MAPS]: ToolsNavigatorParams;
    /**
     * The employee list, like the inventory, is registered without initialParams, so
     * bottomTabNavigation isn't handed on to it.
     */
    [TabRoute.PEOPLE]: ToolsNavigatorParams;
    [TabRoute.INVENTORY]: ToolsNavigatorParams;
  }
}

/**
 * The tabs this stack can be mounted under. A new one needs an entry both here and in RouteParams
 * above. Since all five share one params type, the component can read params without asking which
 * tab it is under.
 */
type Name =
  | typeof TabRoute.TOOLS
  | typeof TabRoute.ASSETS
  | typeof TabRoute.ASSET_MAPS
  | typeof TabRoute.PEOPLE
  | typeof TabRoute.INVENTORY;

/** The tools, and every area that has no tab in the bar. Some tabs are this stack too, opened at another screen. */
export const ToolsNavigator = ({ route: { params } }: ScreenProps<Name>) => (
  <Navigator initialRouteName={params?.initialRouteName ?? ToolsRoute.TOOLS} screenOptions={stackOptions}>
    <Screen name={ToolsRoute.TOOLS} getComponent={() => ToolsScreen} options={{ title: TabRoute.TOOLS }} />
    <Screen name={ReliabilityRoute.TASKS_NAVIGATOR} getComponent={() => TaskNavigator} options={noHeader} />
    <Screen
      name={ToolsRoute.SETTINGS}
      getComponent={() => Settings}
      options={{ title: translator('scenes.tools.settings.title') }}
    />
    <Screen name={ToolsRoute.ADVANCED} getComponent={() => AdvancedSettingsScreen} />
    <Screen name={ToolsRoute.PROFILE} getComponent={() => ProfileScreen} />
    <Screen name={ToolsRoute.JOBS} getComponent={() => JobsNavigator} options={noHeader} />
    <Screen name={ReliabilityRoute.EQUIPMENT} getComponent={() => EquipmentList} />
    <Screen name={ToolsRoute.EQUIP_ASSOC} getComponent={() => EquipmentAssociation} />
    <Screen name={AppRoute.FORMS} getComponent={() => FormList} />
    <Screen name={AppRoute.RECENT_LIST} getComponent={() => RecentList} />
    <Screen
      name={ToolsRoute.ASSETS}
      getComponent={() => AssetsList}
      initialParams={{ bottomTabNavigation: params?.bottomTabNavigation }}
    />
    <Screen
      name={ToolsRoute.ASSET_MAPS_LIST}
      getComponent={() => AssetMapSplitView}
      initialParams={{ bottomTabNavigation: params?.bottomTabNavigation }}
    />
    <Screen
      name={ToolsRoute.INVENTORY_NAVIGATOR}
      getComponent={() => InventoryNavigator}
      options={noHeader}
    />
    <Screen
      name={ToolsRoute.EMPLOYEES}
      getComponent={() => EmployeeListScreen}
      options={{ title: translator('scenes.jobs.share.employees') }}
    />
    <Screen name={ToolsRoute.EMPLOYEE_DETAILS} getComponent={() => EmployeeDetailsScreen} />
    <Screen name={ToolsRoute.HOME_NAVIGATOR} getComponent={() => HomeNavigator} options={noHeader} />
    <Screen name={ToolsRoute.TIME_NAVIGATOR} getComponent={() => TimeNavigator} options={noHeader} />
    <Screen
      name={ToolsRoute.MAINTENANCE_NAVIGATOR}
      getComponent={() => ReliabilityNavigator}
      options={noHeader}
    />
    <Screen
      name={ToolsRoute.DOCUMENTS_NAVIGATOR}
      getComponent={() => DocumentsNavigator}
      options={noHeader}
    />
    <Screen name={ToolsRoute.DISPATCH_NAVIGATOR} getComponent={() => DispatchNavigator} options={noHeader} />
    <Screen name={ToolsRoute.JOBS_NAVIGATOR} getComponent={() => JobsNavigator} options={noHeader} />
    <Screen
      name={ToolsRoute.FILE_MANAGER_NAVIGATOR}
      getComponent={() => FileManagerNavigator}
      options={noHeader}
    />
    <Screen name={ToolsRoute.REPORT_NAVIGATOR} getComponent={() => ReportsNavigator} options={noHeader} />
    <Screen name={ToolsRoute.ASSET_DETAILS} getComponent={() => AssetDetailsNavigator} options={noHeader} />
    <Screen name={ToolsRoute.PM_CHARTS} getComponent={() => PMChartNavigator} options={noHeader} />
    <Screen
      name={CertificationsRoute.CERTIFICATIONS}
      getComponent={() => CertificationsMobileNavigator}
      options={noHeader}
    />
    <Screen name={PMSetupRoute.PM_SETUP} getComponent={() => PMSetupNavigator} options={noHeader} />
    <Screen name={ToolsRoute.NOTIFICATIONS} getComponent={() => NotificationScreen} />
    <Screen
      name={CommunicationHubRoute.COMMUNICATIONS_HUB}
      getComponent={() => CommunicationHubNavigator}
      options={noHeader}
    />
    <Screen name={JobsRoute.ASSIGNMENT_DETAILS} getComponent={() => AssignmentDetail} />
  </Navigator>
);
