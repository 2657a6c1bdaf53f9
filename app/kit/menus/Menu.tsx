import { useState } from 'react';
import { Dimensions, StatusBar, StyleSheet, useWindowDimensions, View } from 'react-native';

import type { MenuEntry } from '@/app/constants/menus';
import { Divider } from '@/app/kit/layouts/dividers';
import { useSystemBars } from '@/app/kit/layouts/SafeFrame';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { MapBase } from '@/app/kit/lists/MapBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
import { Backdrop } from '@/app/kit/windows/Backdrop';
import { useWindowName } from '@/app/kit/windows/useWindowName';
import { translator } from '@/app/strings/translator';
import { getMenuList, type MenuRow, unfolds } from './getMenuList';
import { MenuItem } from './MenuItem';
import { type MenuButtonLocation, MenuButtonLocations, menuPlacement } from './menuPlacement';

interface MenuProps<Entry extends MenuEntry> {
  /** Read when the menu opens. */
  menuList: readonly Entry[];
  /** Gets the whole entry. Closing the menu is up to whoever opened it. */
  onMenuitemPressed?: (item: MenuRow<Entry>) => void;
  /** A tap beside the menu. */
  closeModal?: () => void;
  /** How far down the screen the menu was opened; without it the menu stands at the bottom. */
  locationY?: number | null;
  menuButtonLocation?: MenuButtonLocation;
  /** False: names are shown as they are. */
  translate?: boolean;
  disableParentTouchableOpacity?: boolean;
  /** False: the menu takes only its own height. */
  flex1?: boolean;
}

export function Menu<Entry extends MenuEntry>({
  menuList,
  onMenuitemPressed,
  closeModal,
  locationY,
  menuButtonLocation = MenuButtonLocations.CENTER,
  translate = true,
  disableParentTouchableOpacity = false,
  flex1 = true,
}: MenuProps<Entry>) {
  const [entries, setEntries] = useState(menuList);
  const { height: windowHeight, fontScale } = useWindowDimensions();
  const bars = useSystemBars();
  // Its window begins below the status bar. A menu that doesn't fill the window counts from its own place.
  const topInset = flex1 ? bars.top : 0;

  useWindowName(translator('spoken.menu'));

  const rows = getMenuList(entries);
  const rowHeight = Math.max(TOUCH_SIZE, 24 + 16 * fontScale);
  const { top, maxHeight } = menuPlacement(rows.length, rowHeight, locationY, menuButtonLocation, {
    windowHeight,
    screenHeight: Dimensions.get('screen').height,
    statusBarHeight: StatusBar.currentHeight ?? 0,
    topInset,
  });

  const press = (row: MenuRow<Entry>) => {
    if (!row.submenu) {
      onMenuitemPressed?.(row);
    } else if (unfolds(row)) {
      const turned = { ...row, collapsed: !row.collapsed };
      setEntries(entries.map((entry) => (entry.id === row.id ? turned : entry)));
    } else {
      setEntries(row.submenu as readonly Entry[]);
    }
  };

  return (
    <View
      pointerEvents="box-none"
      style={[flex1 && globalSS.flex1, top === undefined && globalSS.jc_flex_end]}
    >
      {disableParentTouchableOpacity ? null : <Backdrop onPress={closeModal} />}
      <View
        role="menu"
        style={[styles.box, top === undefined ? globalSS.mb16 : { marginTop: top - topInset }, { maxHeight }]}
      >
        <ScrollViewBase style={globalSS.flex_grow0}>
          <MapBase
            data={rows}
            keyExtractor={(row) => row.name}
            renderItem={({ item }) => (
              <MenuItem item={item} translate={translate} onPress={() => press(item)} />
            )}
            ItemSeparatorComponent={Divider}
          />
        </ScrollViewBase>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    alignSelf: 'flex-end',
    flexShrink: 1,
    minWidth: 200,
    marginHorizontal: 16,
    borderRadius: 10,
    overflow: 'hidden',
    backgroundColor: globalStyles.colorBackgroundPrimary,
    ...globalSS.shadow,
  },
});
