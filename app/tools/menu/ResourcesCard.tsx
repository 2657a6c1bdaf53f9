/*
 * Offers the way to assets, asset maps, inventory and people for users who would otherwise have no
 * entry to them. Permissions and menu settings come from the store, so a change to either redraws
 * the card. An entry is a row where both the right and the missing tab hold, else a falsy value
 * that RowsCard drops; if all four drop out, no card is drawn.
 */
import { Images } from '@/app/constants/images';
import { ToolsRoute } from '@/app/constants/routes';
import { type MenuSettingID, MenuSettingIDs } from '@/app/constants/tabs';
import { useStackNavigation } from '@/app/kit/navigation/routes';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf } from '@/app/strings/translator';
import { RowsCard } from './RowsCard';

const text = textsOf('scenes.tools.toolsscreen');

/** The lists that the user may see and that have no tab in the bar. */
export function ResourcesCard() {
  const { push } = useStackNavigation();
  const { menuItems, tabCount } = useAppSelector((state) => state.menuSettings);
  // Without permissions in the store each `rights?.` gives undefined, so no row is offered.
  const rights = useAppSelector((state) => state.currentUser.UserResourceGroupPermissions);
  // Just the first tabCount items sit in the bar: with a tabCount of 4, the item at index 4 is
  // listed here, and so is one that menuItems lacks.
  const hasNoTab = (id: MenuSettingID) => !menuItems.slice(0, tabCount).includes(id);
  return (
    <RowsCard
      title={text('resource')}
      rows={[
        rights?.canViewAssets &&
          hasNoTab(MenuSettingIDs.Assets) && {
            icon: Images.CUBE,
            label: text('assetsbutton'),
            accessibilityLabel: 'assetsbutton',
            hasLink: true,
            onPress: () => push(ToolsRoute.ASSETS),
          },
        rights?.canViewAssets &&
          hasNoTab(MenuSettingIDs.AssetMaps) && {
            icon: Images.MAP,
            label: text('assetmapbutton'),
            accessibilityLabel: 'assetmapbutton',
            hasLink: true,
            onPress: () => push(ToolsRoute.ASSET_MAPS_LIST),
          },
        rights?.canViewProducts &&
          hasNoTab(MenuSettingIDs.Inventory) && {
            icon: Images.ALPHA_I_BOX,
            label: text('inventorybutton'),
            hasLink: true,
            onPress: () => push(ToolsRoute.INVENTORY_NAVIGATOR),
          },
        rights?.canViewEmployees &&
          hasNoTab(MenuSettingIDs.People) && {
            icon: Images.ACCOUNT,
            label: text('peoplebutton'),
            hasLink: true,
            onPress: () => push(ToolsRoute.EMPLOYEES),
          },
      ]}
    />
  );
}
