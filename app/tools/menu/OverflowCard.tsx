/*
 * Builds a row for each area that can stand outside the tab bar, then picks those whose place in
 * the user's order lies beyond the tab count. The rows are made anew on each render, because
 * labels and presses depend on the connection, the user's permissions and the state of the chart
 * data. Most rows simply navigate; the two for PM charts go through a hook that may put a download
 * in place of the link.
 */
import { Images } from '@/app/constants/images';
import {
  AppRoute,
  CertificationsRoute,
  CommunicationHubRoute,
  PMSetupRoute,
  TabRoute,
  ToolsRoute,
} from '@/app/constants/routes';
import { type MenuSettingID, MenuSettingIDs } from '@/app/constants/tabs';
import { useStackNavigation } from '@/app/kit/navigation/routes';
import type { FeaturePermissions } from '@/app/store/currentUser';
import { useAppSelector } from '@/app/store/hooks';
import { translator } from '@/app/strings/translator';
import { needingConnection, type SettingsButtonProps } from '@/app/tools/SettingsButton';
import { DownloadSign, useChartData } from '@/app/widgets/hooks/useChartData';
import { useHookInternetReachable } from '@/app/widgets/hooks/useHookInternetReachable';
import { RowsCard } from './RowsCard';

/**
 * The plain form of a row, on which the special ones build by spreading it and overriding what
 * differs.
 */
const link = (icon: string, label: string, onPress: () => void): SettingsButtonProps => ({
  icon,
  label,
  onPress,
  hasLink: true,
});

/**
 * True for someone who has the file manager but none of forms, production and reliability; access
 * to any one of those three brings back the usual home. While the permissions are null the result
 * is undefined, which also leads to the usual home.
 */
const livesInFileManager = (rights: FeaturePermissions | null) =>
  rights?.hasAccessToFileManager &&
  !(rights.hasAccessToForms || rights.hasAccessToProduction || rights.hasAccessToReliability);

/** Makes the rows of areas that work on the PM chart data: until those are here, a press offers to download them. */
function useChartRow(isOnline: boolean): typeof link {
  // While isHere is undefined it counts as true, so the rows act as ordinary links until the hook
  // says that the data is absent.
  const { isHere = true, isComing, offerDownload } = useChartData();
  // The order of the checks matters: data that is here opens even without a connection. Only when
  // it is absent does the connection count, and then the row is disabled offline. Online, a press
  // offers the download instead of opening the area, and the row is disabled while the data is
  // coming.
  return (icon, label, open) => {
    if (isHere) return link(icon, label, open);
    if (!isOnline) return { ...link(icon, needingConnection(label, false), open), disabled: true };
    return {
      icon,
      label,
      onPress: offerDownload,
      disabled: isComing,
      right: <DownloadSign isComing={isComing} />,
    };
  };
}

/** The areas for which the bar has no room, in the user's order. The resources among them have a card of their own. */
export function OverflowCard({ onScan }: { onScan: () => void }) {
  const { navigate } = useStackNavigation();
  const { menuItems, tabCount } = useAppSelector((state) => state.menuSettings);
  const permissions = useAppSelector((state) => state.currentUser.permissions);
  const isOnline = useHookInternetReachable();
  // The hook runs once and the function it returns makes both chart rows, so they share one
  // download state.
  const chartLink = useChartRow(isOnline);

  // Tells the home, time and maintenance navigators that they were not opened from a tab.
  const asGuest = { fromTab: false };
  const reportsLabel = isOnline
    ? TabRoute.REPORTS
    : `${TabRoute.REPORTS} ${translator('scenes.reports.requiresinternet')}`;
  // Keyed by id, so the order in which rows are written here has no effect on the screen. The type
  // is partial: an area without an entry is allowed, and looking it up gives undefined.
  const rows: Partial<Record<MenuSettingID, SettingsButtonProps>> = {
    [MenuSettingIDs.Home]: link(Images.VIEW_GRID, TabRoute.HOME, () =>
      livesInFileManager(permissions)
        ? navigate(ToolsRoute.FILE_MANAGER_NAVIGATOR)
        : navigate(ToolsRoute.HOME_NAVIGATOR, asGuest),
    ),
    [MenuSettingIDs.Time]: link(Images.CLOCK_TIME_NINE, TabRoute.TIME, () =>
      navigate(ToolsRoute.TIME_NAVIGATOR, asGuest),
    ),
    [MenuSettingIDs.Reliability]: link(Images.CHECKBOX_MARKED, TabRoute.RELIBILITY, () =>
      navigate(ToolsRoute.MAINTENANCE_NAVIGATOR, asGuest),
    ),
    [MenuSettingIDs.Production]: link(Images.CLIPBOARD_LIST, TabRoute.JOBS, () =>
      navigate(ToolsRoute.JOBS_NAVIGATOR),
    ),
    [MenuSettingIDs.Forms]: link(Images.FILE_DOCUMENT, TabRoute.FORMS, () =>
      navigate(AppRoute.FORMS, { isFromToolsTab: true }),
    ),
    [MenuSettingIDs.Dispatch]: link(Images.NEAR_ME, TabRoute.DISPATCH, () =>
      navigate(ToolsRoute.DISPATCH_NAVIGATOR),
    ),
    [MenuSettingIDs.Documents]: link(Images.FOLDER, TabRoute.DOCUMENTS, () =>
      navigate(ToolsRoute.DOCUMENTS_NAVIGATOR),
    ),
    [MenuSettingIDs.Scanner]: link(Images.QRCODE_SCAN, TabRoute.SCANNER, onScan),
    [MenuSettingIDs.FileManager]: link(Images.FOLDER_COG, TabRoute.FILE_MANAGER, () =>
      navigate(ToolsRoute.FILE_MANAGER_NAVIGATOR),
    ),
    [MenuSettingIDs.Certifications]: link(Images.CERTIFICATE, TabRoute.CERTIFICATIONS, () =>
      navigate(CertificationsRoute.CERTIFICATIONS),
    ),
    [MenuSettingIDs.Reports]: {
      ...link(Images.CHART_PIE, reportsLabel, () => navigate(ToolsRoute.REPORT_NAVIGATOR)),
      disabled: !isOnline,
    },
    [MenuSettingIDs.PmCharting]: chartLink(Images.MENU, TabRoute.PM_CHARTING, () =>
      navigate(ToolsRoute.PM_CHARTS),
    ),
    [MenuSettingIDs.PmSetup]: chartLink(Images.SITE_MAP_OUTLINE, TabRoute.PM_SETUP, () =>
      navigate(PMSetupRoute.PM_SETUP),
    ),
    [MenuSettingIDs.CommsHub]: link(Images.MESSAGE, CommunicationHubRoute.COMMUNICATIONS_HUB, () =>
      navigate(CommunicationHubRoute.COMMUNICATIONS_HUB),
    ),
  };
  // The first tabCount areas are in the bar. With six areas and a count of 4, the slice keeps the
  // fifth and sixth; with a count of 6 or more it is empty. RowsCard also receives the undefined
  // entries of areas that have no row here.
  return <RowsCard rows={menuItems.slice(tabCount).map((id) => rows[id])} />;
}
