/*
 * Shows one chosen asset group at a time, beside or behind a drawer from which it is picked. The
 * chosen group, the mode (image or list) and the drawer's state live in the screen component and
 * are independent: another group keeps the mode, and another mode keeps the group. Both the drawer
 * and the map hand a chosen group to the same function, and both views open an asset through the
 * same callback.
 */
import { useLayoutEffect, useState } from 'react';
import { View } from 'react-native';

import { Images } from '@/app/constants/images';
import type { ToolsRoute } from '@/app/constants/routes';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { Page, Row } from '@/app/kit/layouts/boxes';
import { EmptyState } from '@/app/kit/lists/EmptyState';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { HeaderBack } from '@/app/kit/navigation/HeaderBack';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { noHeader } from '@/app/kit/navigation/stackOptions';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf } from '@/app/strings/translator';
import type { AssetGroupRow } from '@/KorvaneLib/Database/tables/pm/AssetGroupsTable';
import Korvane from '@/KorvaneLib/server/Korvane';
import { openAsset } from './openAsset';
import { AssetMapAssetGroupList } from './siteMaps/AssetMapAssetGroupList';
import { AssetMapListView } from './siteMaps/AssetMapListView';
import { AssetMapMapView } from './siteMaps/AssetMapMapView';
import { SplitView } from './siteMaps/SplitView';

declare global {
  interface RouteParams {
    [ToolsRoute.ASSET_MAPS_LIST]: { bottomTabNavigation?: boolean; hideBack?: boolean } | undefined;
  }
}

const text = textsOf('scenes.assetmaps.assetmap');

/**
 * The label isn't drawn; it only goes to `testProps`, while the icon is what one sees. Together
 * the two buttons act as radio buttons: pressing the active one sets the value it already has, so
 * nothing changes.
 */
const ModeButton = ({
  label,
  icon,
  isActive,
  onPress,
}: {
  label: string;
  icon: string;
  isActive: boolean;
  onPress: () => void;
}) => (
  <Pressable {...testProps(label)} role="radio" aria-checked={isActive} onPress={onPress}>
    <View
      style={[globalSS.ai_center, globalSS.pv8, globalSS.b_radius8, isActive && globalSS.bg_color_action]}
    >
      <Icon name={icon} size={20} color={isActive ? globalStyles.colorWhite : globalStyles.colorAction} />
    </View>
  </Pressable>
);

/** The site images of asset groups: a drawer to choose one, and its assets on the image or as a list. */
export function AssetMapSplitView({ navigation, route }: ScreenProps<typeof ToolsRoute.ASSET_MAPS_LIST>) {
  // Either flag is enough to drop the back button. Opened without parameters, both are undefined
  // and the button is there.
  const hasBack = !route.params?.bottomTabNavigation && !route.params?.hideBack;
  // Counts as off for as long as the setting isn't there.
  const showsHealth = useAppSelector((state) => state.globalSettings.useHealthScores?.value ?? false);
  const [group, setGroup] = useState<AssetGroupRow | null>(null);
  const [mapPageSelected, setMapPageSelected] = useState(true);
  const [drawerOpen, setDrawerOpen] = useState(true);
  // The page draws its own bar with the drawer and mode buttons, so the stack's header has to go,
  // and before the first paint, or both would show for a moment.
  useLayoutEffect(() => navigation.setOptions(noHeader), [navigation]);

  // Also called from the map, when a group is pressed there, so it must not assume that the drawer
  // is open.
  const choose = (chosen: AssetGroupRow) => {
    setGroup(chosen);
    // On a phone the drawer makes way for what was chosen; on a tablet it stays as it was, ready
    // for the next choice.
    if (!Korvane.isTabletDevice) setDrawerOpen(false);
  };
  // Spread into both views, so that they can't differ in what they show of health or in how they
  // open an asset.
  const shared = { showsHealth, onAssetPressed: (assetID: string | null) => openAsset(navigation, assetID) };

  const content = () => {
    // A group without an ID counts as none chosen, since both views need the ID. The placeholder
    // follows the mode: a hint to choose on the map's side, the usual empty list on the other.
    if (!group?.assetGroupID)
      return mapPageSelected ? (
        <EmptyState icon={Images.MAP_OUTLINE} text={text('selectmap')} />
      ) : (
        <ListEmptyComponent />
      );
    if (!mapPageSelected) return <AssetMapListView assetGroupID={group.assetGroupID} {...shared} />;
    // The key makes React build the map anew for each group, so nothing the view remembers of one
    // image carries over to the next. The list above has no key: it stays mounted and gets the new
    // ID as a property.
    return (
      <AssetMapMapView key={group.assetGroupID} assetGroup={group} onAssetGroupPressed={choose} {...shared} />
    );
  };

  return (
    <Page wide>
      <FormModalHeader
        label={group?.description ?? text('title')}
        leftView={
          <Row>
            {hasBack ? <HeaderBack /> : null}
            <Pressable
              {...testProps('Asset Maps Drawer')}
              aria-expanded={drawerOpen}
              onPress={() => setDrawerOpen(!drawerOpen)}
            >
              <Icon name={Images.DOCK_LEFT} size={28} />
            </Pressable>
          </Row>
        }
        rightView={
          <Row style={globalSS.pr4}>
            <ModeButton
              label="Map View"
              icon={Images.MAP}
              isActive={mapPageSelected}
              onPress={() => setMapPageSelected(true)}
            />
            <ModeButton
              label="List View"
              icon={Images.FORMAT_LIST_BULLETED}
              isActive={!mapPageSelected}
              onPress={() => setMapPageSelected(false)}
            />
          </Row>
        }
      />
      <SplitView
        isOpen={drawerOpen}
        onClose={() => setDrawerOpen(false)}
        drawer={<AssetMapAssetGroupList assetGroupSelected={group} onAssetGroupSelectedEvent={choose} />}
      >
        {content()}
      </SplitView>
    </Page>
  );
}
