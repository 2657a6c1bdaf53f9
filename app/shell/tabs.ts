import type { ComponentType } from 'react';

import { Images, type ImageName } from '@/app/constants/images';
import { CommunicationHubRoute, TabRoute, ToolsRoute } from '@/app/constants/routes';
import { MenuSettingIDs, type MenuSettingID } from '@/app/constants/tabs';
import type { CurrentUser, FeaturePermissions, ResourceGroupPermissions } from '@/app/store/currentUser';
import type { MenuSettings } from '@/app/store/menuSettings';

interface Tab {
  /** The route's name, and the label. */
  name: string;
  icon: ImageName;
  testID: string;
  /** Loads the area when its tab is opened for the first time. */
  getComponent: () => ComponentType<object>;
  params?: object;
  isAllowed?: (rights: FeaturePermissions & ResourceGroupPermissions, isTablet: boolean) => boolean;
}

const toolsNavigator = () => require('@/app/tools/ToolsNavigator').ToolsNavigator;
const fileManagerNavigator = () => require('@/app/tools/FileManagerNavigator').FileManagerNavigator;

const homeTab: Tab = {
  name: TabRoute.HOME,
  icon: Images.VIEW_GRID,
  testID: 'hometab',
  getComponent: () => require('@/app/home/HomeNavigator').HomeNavigator,
};

const toolsTab: Tab = {
  name: TabRoute.TOOLS,
  icon: Images.DOTS_HORIZONTAL,
  testID: 'toolstab',
  getComponent: toolsNavigator,
};

const tabs: Record<MenuSettingID, Tab> = {
  [MenuSettingIDs.Home]: homeTab,
  [MenuSettingIDs.Time]: {
    name: TabRoute.TIME,
    icon: Images.CLOCK_TIME_NINE,
    testID: 'timetab',
    getComponent: () => require('@/app/time/TimeNavigator').TimeNavigator,
  },
  [MenuSettingIDs.Reliability]: {
    name: TabRoute.RELIBILITY,
    icon: Images.CHECKBOX_MARKED,
    testID: 'maintenancetab',
    getComponent: () => require('@/app/maintenance/ReliabilityNavigator').ReliabilityNavigator,
  },
  [MenuSettingIDs.Production]: {
    name: TabRoute.JOBS,
    icon: Images.CLIPBOARD_LIST,
    testID: 'jobstab',
    getComponent: () => require('@/app/jobs/JobsNavigator').JobsNavigator,
  },
  [MenuSettingIDs.Dispatch]: {
    name: TabRoute.DISPATCH,
    icon: Images.NEAR_ME,
    testID: 'dispatchtab',
    getComponent: () => require('@/app/dispatch/DispatchNavigator').DispatchNavigator,
  },
  [MenuSettingIDs.Forms]: {
    name: TabRoute.FORMS,
    icon: Images.FILE_DOCUMENT,
    testID: 'formstab',
    getComponent: () => require('@/app/forms/FormsNavigator').FormsNavigator,
  },
  [MenuSettingIDs.Documents]: {
    name: TabRoute.DOCUMENTS,
    icon: Images.FOLDER,
    testID: 'documentstab',
    getComponent: () => require('@/app/tools/DocumentsNavigator').DocumentsNavigator,
  },
  [MenuSettingIDs.Scanner]: {
    name: TabRoute.SCANNER,
    icon: Images.QRCODE_SCAN,
    testID: 'scannertab',
    getComponent: () => require('@/app/tools/ScannerNavigator').ScannerNavigator,
  },
  [MenuSettingIDs.FileManager]: {
    name: TabRoute.FILE_MANAGER,
    icon: Images.FOLDER_COG,
    testID: 'filemanagertab',
    getComponent: fileManagerNavigator,
    isAllowed: ({ hasAccessToFileManager }) => hasAccessToFileManager,
  },
  [MenuSettingIDs.Reports]: {
    name: TabRoute.REPORTS,
    icon: Images.CHART_PIE,
    testID: 'reporttab',
    getComponent: () => require('@/app/tools/ReportsNavigator').ReportsNavigator,
    isAllowed: ({ hasAccessToReports }) => hasAccessToReports,
  },
  [MenuSettingIDs.PmCharting]: {
    name: TabRoute.PM_CHARTING,
    icon: Images.MENU,
    testID: 'pmc11',
    getComponent: () => require('@/app/pmcharts/PMChartNavigator').PMChartNavigator,
    params: { hideBack: true },
    isAllowed: ({ hasAccessToReliability }, isTablet) => hasAccessToReliability && isTablet,
  },
  [MenuSettingIDs.PmSetup]: {
    name: TabRoute.PM_SETUP,
    icon: Images.SITE_MAP_OUTLINE,
    testID: 'pmsetup13',
    getComponent: () => require('@/app/pmsetup/PMSetupNavigator').PMSetupNavigator,
    params: { hideBack: true },
    isAllowed: ({ hasAccessToReliability }) => hasAccessToReliability,
  },
  [MenuSettingIDs.Certifications]: {
    name: TabRoute.CERTIFICATIONS,
    icon: Images.CERTIFICATE,
    testID: 'certifications12',
    getComponent: () =>
      require('@/app/certifications/CertificationsMobileNavigator').CertificationsMobileNavigator,
    params: { hideBack: true },
    isAllowed: ({ canEditCertifications }) => canEditCertifications,
  },
  [MenuSettingIDs.CommsHub]: {
    name: CommunicationHubRoute.COMMUNICATIONS_HUB,
    icon: Images.MESSAGE,
    testID: 'commhubtab',
    getComponent: () => require('@/app/hub/CommunicationHubNavigator').CommunicationHubNavigator,
  },
  [MenuSettingIDs.Assets]: {
    name: TabRoute.ASSETS,
    icon: Images.CUBE,
    testID: 'assets15',
    getComponent: toolsNavigator,
    params: { initialRouteName: ToolsRoute.ASSETS, bottomTabNavigation: true },
    isAllowed: ({ canViewAssets }) => canViewAssets,
  },
  [MenuSettingIDs.AssetMaps]: {
    name: TabRoute.ASSET_MAPS,
    icon: Images.MAP,
    testID: 'assetmap16',
    getComponent: toolsNavigator,
    params: { initialRouteName: ToolsRoute.ASSET_MAPS_LIST, bottomTabNavigation: true },
    isAllowed: ({ canViewAssets }) => canViewAssets,
  },
  [MenuSettingIDs.People]: {
    name: TabRoute.PEOPLE,
    icon: Images.ACCOUNT,
    testID: 'people17',
    getComponent: toolsNavigator,
    params: { initialRouteName: ToolsRoute.EMPLOYEES },
    isAllowed: ({ canViewEmployees }) => canViewEmployees,
  },
  [MenuSettingIDs.Inventory]: {
    name: TabRoute.INVENTORY,
    icon: Images.ALPHA_I_BOX,
    testID: 'inventory18',
    getComponent: toolsNavigator,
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
  if (!permissions || !UserResourceGroupPermissions) return [toolsTab];
  const rights = { ...permissions, ...UserResourceGroupPermissions };
  const home = hasOnlyFileManager(permissions) ? { ...homeTab, getComponent: fileManagerNavigator } : homeTab;
  const chosen = menuItems
    .slice(0, tabCount)
    .map((id) => (id === MenuSettingIDs.Home ? home : tabs[id]))
    .filter((tab) => tab.isAllowed?.(rights, isTablet) ?? true);
  return [...chosen, toolsTab];
}
