import { Images, type ImageName } from '@/app/constants/images';
import { CommunicationHubRoute, type TabName, TabRoute } from '@/app/constants/routes';
import { MenuSettingIDs, type MenuSettingID } from '@/app/constants/tabs';

interface MenuSetting {
  id: MenuSettingID;
  /** The tab's name, which is its route's too. */
  title: TabName;
  icon: ImageName;
  /** It stands in the bottom bar. */
  isActive: boolean;
}

const labels: Record<MenuSettingID, readonly [title: TabName, icon: ImageName]> = {
  [MenuSettingIDs.Home]: [TabRoute.HOME, Images.VIEW_GRID],
  [MenuSettingIDs.Time]: [TabRoute.TIME, Images.CLOCK_TIME_NINE],
  [MenuSettingIDs.Reliability]: [TabRoute.RELIBILITY, Images.CHECKBOX_MARKED],
  [MenuSettingIDs.Production]: [TabRoute.JOBS, Images.CLIPBOARD_LIST],
  [MenuSettingIDs.Dispatch]: [TabRoute.DISPATCH, Images.NEAR_ME],
  [MenuSettingIDs.Forms]: [TabRoute.FORMS, Images.FILE_DOCUMENT],
  [MenuSettingIDs.Documents]: [TabRoute.DOCUMENTS, Images.FOLDER],
  [MenuSettingIDs.Scanner]: [TabRoute.SCANNER, Images.QRCODE_SCAN],
  [MenuSettingIDs.FileManager]: [TabRoute.FILE_MANAGER, Images.FOLDER_COG],
  // The bar itself has another icon for it.
  [MenuSettingIDs.Reports]: [TabRoute.REPORTS, Images.ACCOUNT],
  [MenuSettingIDs.PmCharting]: [TabRoute.PM_CHARTING, Images.MENU],
  [MenuSettingIDs.Certifications]: [TabRoute.CERTIFICATIONS, Images.CERTIFICATE],
  [MenuSettingIDs.PmSetup]: [TabRoute.PM_SETUP, Images.SITE_MAP_OUTLINE],
  [MenuSettingIDs.CommsHub]: [CommunicationHubRoute.COMMUNICATIONS_HUB, Images.MESSAGE],
  [MenuSettingIDs.Assets]: [TabRoute.ASSETS, Images.CUBE],
  [MenuSettingIDs.AssetMaps]: [TabRoute.ASSET_MAPS, Images.MAP],
  [MenuSettingIDs.People]: [TabRoute.PEOPLE, Images.ACCOUNT],
  [MenuSettingIDs.Inventory]: [TabRoute.INVENTORY, Images.ALPHA_I_BOX],
};

/** How the tabs are shown where the user arranges them. The first `activeCount` stand in the bottom bar. */
export function getMenuSettingsData(ids: readonly MenuSettingID[], activeCount = 0): MenuSetting[] {
  return ids.map((id, position) => {
    const [title, icon] = labels[id];
    return { id, title, icon, isActive: position < activeCount };
  });
}
