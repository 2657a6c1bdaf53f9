import { MAX_TAB_COUNT } from '@/app/constants/limits';
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { MenuSettingIDs, type MenuSettingID } from '@/app/constants/tabs';
import { getMenuSettingsData } from '@/app/kit/navigation/getMenuSettingsData';
import type { CurrentUser, FeaturePermissions, ResourceGroupPermissions } from '@/app/store/currentUser';
import { createMenuSettingsDetails, type MenuSettingsAction } from '@/app/store/menuSettings';
import Korvane from '@/KorvaneLib/server/Korvane';
import { keyValueStore } from '@/platform/keyValueStore';
import { hasOnlyFileManager } from './tabs';

const allIDs = Object.values(MenuSettingIDs);

/** The user's own order. Text that can't be read, or an area of another version, must not lock anybody out. */
function readOrder(text: string | null): MenuSettingID[] {
  if (!text) return [];
  try {
    const stored: unknown = JSON.parse(text);
    return Array.isArray(stored) ? allIDs.filter((id) => stored.includes(id)).sort(by(stored)) : [];
  } catch {
    return [];
  }
}

const by = (order: readonly unknown[]) => (one: unknown, other: unknown) =>
  order.indexOf(one) - order.indexOf(other);

function defaultOrder(permissions: FeaturePermissions): MenuSettingID[] {
  const last: MenuSettingID[] = [MenuSettingIDs.FileManager, MenuSettingIDs.PmSetup];
  const order = allIDs.filter((id) => !last.includes(id));
  const hasFileManagerTab = permissions.hasAccessToFileManager && !hasOnlyFileManager(permissions);
  return hasFileManagerTab ? [...order, MenuSettingIDs.FileManager] : order;
}

function excludedIDs(
  employeeID: string | null | undefined,
  rights: FeaturePermissions & ResourceGroupPermissions,
): MenuSettingID[] {
  const { Reliability, PmCharting, PmSetup, Forms, Production, Time, Dispatch, Reports } = MenuSettingIDs;
  const { Certifications, Assets, AssetMaps, Inventory, People } = MenuSettingIDs;
  const rules: [isAllowed: boolean, ...ids: MenuSettingID[]][] = [
    [rights.hasAccessToReliability && Boolean(employeeID), Reliability, PmCharting, PmSetup],
    [Korvane.isTabletDevice, PmCharting],
    [rights.hasAccessToForms, Forms],
    [rights.hasAccessToProduction && Boolean(employeeID), Production, Time],
    [rights.hasAccessToProduction && rights.canCreateProductionJobs, Dispatch],
    [rights.hasAccessToReports, Reports],
    [rights.canEditCertifications, Certifications],
    [rights.canViewAssets, Assets, AssetMaps],
    [rights.canViewProducts, Inventory],
    [rights.canViewEmployees, People],
  ];
  return rules.flatMap(([isAllowed, ...ids]) => (isAllowed ? [] : ids));
}

/**
 * Works out which areas the user may open, in the user's order, and how many of them are bottom tabs. Gives the name of
 * the first tab; null while the user's rights aren't known.
 */
export async function configureTabItemsData(
  user: CurrentUser,
  dispatch: (details: MenuSettingsAction) => void,
): Promise<string | null> {
  const { userID, employeeID, permissions, UserResourceGroupPermissions } = user;
  if (!permissions || !UserResourceGroupPermissions) return null;
  // Some areas are for tablets only.
  await Korvane.setDeviceType();
  const stored = (key: string) => (userID ? keyValueStore.get(`${key}-${userID}`) : null);
  const chosen = readOrder(await stored(AsyncStorageKeys.TAB_MENU_ORDER));
  const count = parseInt((await stored(AsyncStorageKeys.TAB_MENU_COUNT)) ?? '', 10);

  const excluded = excludedIDs(employeeID, { ...permissions, ...UserResourceGroupPermissions });
  const all = [...new Set([...chosen, ...defaultOrder(permissions)])].filter((id) => !excluded.includes(id));
  const tabCount = count || Math.min(MAX_TAB_COUNT, all.length);
  // In the bar it would keep its place; under the tools it would still open.
  const isGone = (id: MenuSettingID) =>
    id === MenuSettingIDs.FileManager && !permissions.hasAccessToFileManager;
  const order = all.filter((id, place) => place < tabCount || !isGone(id));
  const first = getMenuSettingsData(order)[0]?.title ?? null;
  dispatch(createMenuSettingsDetails(order, tabCount, first));
  return first;
}
