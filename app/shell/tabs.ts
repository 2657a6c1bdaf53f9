/*
 * Describes the bottom tab of each menu area and picks those that the bar shows.
 * `configureTabItemsData` puts the order of the areas and the number of tabs into the store;
 * `visibleTabs` takes that many from the front, looks them up in the table and drops those that
 * the present rights forbid. `hasOnlyFileManager` serves both steps: there it keeps the file
 * manager out of the default order, here it lets the home tab open it.
 */
import type { ComponentType } from 'react';

import { CertificationsMobileNavigator } from '@/app/certifications/CertificationsMobileNavigator';
import { Images, type ImageName } from '@/app/constants/images';
import { CommunicationHubRoute, type TabName, TabRoute, ToolsRoute } from '@/app/constants/routes';
import { MenuSettingIDs, type MenuSettingID } from '@/app/constants/tabs';
import { DispatchNavigator } from '@/app/dispatch/DispatchNavigator';
import { FormsNavigator } from '@/app/forms/FormsNavigator';
import { HomeNavigator } from '@/app/home/HomeNavigator';
import { CommunicationHubNavigator } from '@/app/hub/CommunicationHubNavigator';
import { JobsNavigator } from '@/app/jobs/JobsNavigator';
import type { Routes, ScreenProps } from '@/app/kit/navigation/routes';
import { ReliabilityNavigator } from '@/app/maintenance/ReliabilityNavigator';
import { PMChartNavigator } from '@/app/pmcharts/PMChartNavigator';
import { PMSetupNavigator } from '@/app/pmsetup/PMSetupNavigator';
import type { CurrentUser, FeaturePermissions, ResourceGroupPermissions } from '@/app/store/currentUser';
import type { MenuSettings } from '@/app/store/menuSettings';
import { TimeNavigator } from '@/app/time/TimeNavigator';
import { DocumentsNavigator } from '@/app/tools/documents/DocumentsNavigator';
import { FileManagerNavigator } from '@/app/tools/files/FileManagerNavigator';
import { ReportsNavigator } from '@/app/tools/reports/ReportsNavigator';
import { ScannerNavigator } from '@/app/scanning/ScannerNavigator';
import { ToolsNavigator } from '@/app/tools/ToolsNavigator';

/**
 * `Name` ties the route to the props of its component and to its params, so that a tab can't be
 * given the params of another route.
 */
interface TabOf<Name extends TabName> {
  /** The route's name, and the label. */
  name: Name;
  icon: ImageName;
  testID: string;
  /** Loads the area when its tab is opened for the first time. */
  getComponent: () => ComponentType<ScreenProps<Name>>;
  params?: Routes[Name];
  /**
   * Left out, the tab is shown whenever it is among the chosen ones. Time, jobs, dispatch and
   * forms have no check here; their rights are applied when `configureTabItemsData` builds the
   * menu.
   */
  isAllowed?: (rights: FeaturePermissions & ResourceGroupPermissions, isTablet: boolean) => boolean;
}

/**
 * A union with one member for each route. `TabOf<TabName>` would be a single type in which the
 * name of one route could stand beside the component of another.
 */
type Tab = { [Name in TabName]: TabOf<Name> }[TabName];

/**
 * Typed by its own route and not as `Tab`, so that the copy in `visibleTabs` still has its
 * component checked against the props of the home route.
 */
const homeTab: TabOf<typeof TabRoute.HOME> = {
  name: TabRoute.HOME,
  icon: Images.VIEW_GRID,
  testID: 'hometab',
  getComponent: () => HomeNavigator,
};

/**
 * Not in the table, as it has no menu ID: the user can neither move it nor lose it.
 */
const toolsTab: Tab = {
  name: TabRoute.TOOLS,
  icon: Images.DOTS_HORIZONTAL,
  testID: 'toolstab',
  getComponent: () => ToolsNavigator,
};

/**
 * The `Record` demands an entry for each menu ID, so a new area doesn't compile until it has its
 * tab.
 */
const tabs: Record<MenuSettingID, Tab> = {
  [MenuSettingIDs.Home]: homeTab,
  [MenuSettingIDs.Time]: {
    name: TabRoute.TIME,
    icon: Images.CLOCK_TIME_NINE,
    testID: 'timetab',
    getComponent: () => TimeNavigator,
  },
  [MenuSettingIDs.Reliability]: {
    name: TabRoute.RELIBILITY,
    icon: Images.CHECKBOX_MARKED,
    testID: 'maintenancetab',
    getComponent: () => ReliabilityNavigator,
  },
  [MenuSettingIDs.Production]: {
    name: TabRoute.JOBS,
    icon: Images.CLIPBOARD_LIST,
    testID: 'jobstab',
    getComponent: () => JobsNavigator,
  },
  [MenuSettingIDs.Dispatch]: {
    name: TabRoute.DISPATCH,
    icon: Images.NEAR_ME,
    testID: 'dispatchtab',
    getComponent: () => DispatchNavigator,
  },
  [MenuSettingIDs.Forms]: {
    name: TabRoute.FORMS,
    icon: Images.FILE_DOCUMENT,
    testID: 'formstab',
    getComponent: () => FormsNavigator,
  },
  [MenuSettingIDs.Documents]: {
    name: TabRoute.DOCUMENTS,
    icon: Images.FOLDER,
    testID: 'documentstab',
    getComponent: () => DocumentsNavigator,
  },
  [MenuSettingIDs.Scanner]: {
    name: TabRoute.SCANNER,
    icon: Images.QRCODE_SCAN,
    testID: 'scannertab',
    getComponent: () => ScannerNavigator,
  },
  [MenuSettingIDs.FileManager]: {
    name: TabRoute.FILE_MANAGER,
    icon: Images.FOLDER_COG,
    testID: 'filemanagertab',
    getComponent: () => FileManagerNavigator,
    // `configureTabItemsData` leaves this ID in the menu without the right to it, as long as its
    // place is in the bar. This check then hides it: with `flm9 sm8 hm1` and two tabs, only the
    // scanner and the tools are shown.
    isAllowed: ({ hasAccessToFileManager }) => hasAccessToFileManager,
  },
  [MenuSettingIDs.Reports]: {
    name: TabRoute.REPORTS,
    icon: Images.CHART_PIE,
    testID: 'reporttab',
    getComponent: () => ReportsNavigator,
    // The menu was built earlier, perhaps with other rights; the check here goes by those of the
    // user passed in now.
    isAllowed: ({ hasAccessToReports }) => hasAccessToReports,
  },
  [MenuSettingIDs.PmCharting]: {
    name: TabRoute.PM_CHARTING,
    icon: Images.MENU,
    testID: 'pmc11',
    getComponent: () => PMChartNavigator,
    params: { hideBack: true },
    // Needs both: on a phone the right alone doesn't show it. The default order can hold this
    // area, but `configureTabItemsData` takes it out on anything but a tablet.
    isAllowed: ({ hasAccessToReliability }, isTablet) => hasAccessToReliability && isTablet,
  },
  [MenuSettingIDs.PmSetup]: {
    name: TabRoute.PM_SETUP,
    icon: Images.SITE_MAP_OUTLINE,
    testID: 'pmsetup13',
    getComponent: () => PMSetupNavigator,
    params: { hideBack: true },
    // The default order leaves this area out, so it gets into the bar only through an order that
    // the user has stored.
    isAllowed: ({ hasAccessToReliability }) => hasAccessToReliability,
  },
  [MenuSettingIDs.Certifications]: {
    name: TabRoute.CERTIFICATIONS,
    icon: Images.CERTIFICATE,
    testID: 'certifications12',
    getComponent: () => CertificationsMobileNavigator,
    params: { hideBack: true },
    isAllowed: ({ canEditCertifications }) => canEditCertifications,
  },
  [MenuSettingIDs.CommsHub]: {
    name: CommunicationHubRoute.COMMUNICATIONS_HUB,
    icon: Images.MESSAGE,
    testID: 'commhubtab',
    getComponent: () => CommunicationHubNavigator,
  },
  [MenuSettingIDs.Assets]: {
    name: TabRoute.ASSETS,
    icon: Images.CUBE,
    testID: 'assets15',
    // Assets, asset maps, people and inventory share the navigator of the tools tab. Each has a
    // route name of its own, and `initialRouteName` says which screen it begins with.
    getComponent: () => ToolsNavigator,
    params: { initialRouteName: ToolsRoute.ASSETS, bottomTabNavigation: true },
    isAllowed: ({ canViewAssets }) => canViewAssets,
  },
  [MenuSettingIDs.AssetMaps]: {
    name: TabRoute.ASSET_MAPS,
    icon: Images.MAP,
    testID: 'assetmap16',
    getComponent: () => ToolsNavigator,
    params: { initialRouteName: ToolsRoute.ASSET_MAPS_LIST, bottomTabNavigation: true },
    isAllowed: ({ canViewAssets }) => canViewAssets,
  },
  [MenuSettingIDs.People]: {
    name: TabRoute.PEOPLE,
    icon: Images.ACCOUNT,
    testID: 'people17',
    getComponent: () => ToolsNavigator,
    params: { initialRouteName: ToolsRoute.EMPLOYEES },
    isAllowed: ({ canViewEmployees }) => canViewEmployees,
  },
  [MenuSettingIDs.Inventory]: {
    name: TabRoute.INVENTORY,
    icon: Images.ALPHA_I_BOX,
    testID: 'inventory18',
    getComponent: () => ToolsNavigator,
    params: { initialRouteName: ToolsRoute.INVENTORY_NAVIGATOR },
    isAllowed: ({ canViewProducts }) => canViewProducts,
  },
};

/** Nothing on the home screen would concern such a user, so the file manager takes its place. */
export const hasOnlyFileManager = (permissions: FeaturePermissions): boolean =>
  permissions.hasAccessToFileManager &&
  !permissions.hasAccessToForms &&
  !permissions.hasAccessToProduction &&
  !permissions.hasAccessToReliability &&
  !permissions.hasAccessToReports;

/**
 * The tabs of the bar. An area that the user may no longer open keeps its place in the count, so that no other one
 * moves up uncalled.
 */
export function visibleTabs(
  { menuItems, tabCount }: MenuSettings,
  { permissions, UserResourceGroupPermissions }: CurrentUser,
  isTablet: boolean,
): Tab[] {
  // While the rights aren't known, `configureTabItemsData` stores nothing either; the tools tab
  // alone keeps the bar from being empty.
  if (!permissions || !UserResourceGroupPermissions) return [toolsTab];
  // Merged in the same order as in `configureTabItemsData`: for a right with the same name in
  // both, the resource group's value counts.
  const rights = { ...permissions, ...UserResourceGroupPermissions };
  // Only the component is exchanged. Name, icon and test ID stay, so whatever navigates to the
  // home route still arrives.
  const home = hasOnlyFileManager(permissions)
    ? { ...homeTab, getComponent: () => FileManagerNavigator }
    : homeTab;
  // Cut first, then filtered. With five areas, a count of 4 and the second one forbidden, three
  // remain and the fifth stays out; the other way round it would move up. A count beyond the end
  // of the menu just gives all of it.
  const chosen = menuItems
    .slice(0, tabCount)
    .map((id) => (id === MenuSettingIDs.Home ? home : tabs[id]))
    .filter((tab) => tab.isAllowed?.(rights, isTablet) ?? true);
  // Added after the cut, so it takes none of the counted places: four chosen areas make five tabs.
  return [...chosen, toolsTab];
}
