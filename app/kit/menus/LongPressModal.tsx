import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import type { MenuEntry } from '@/app/constants/menus';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { Backdrop } from '@/app/kit/windows/Backdrop';
import type { MenuRow } from './getMenuList';
import { Menu } from './Menu';

interface LongPressModalProps<Entry extends MenuEntry> {
  menuList: readonly Entry[];
  onModalCancelPressed: () => void;
  onMenuPressed?: (item: MenuRow<Entry>) => void;
  /** The pressed row, drawn once more. */
  componentToPassDown: ReactNode;
}

/** What a see-through window shows after a long press on a row: the row, and what can be done with it. */
export const LongPressModal = <Entry extends MenuEntry>({
  menuList,
  onModalCancelPressed,
  onMenuPressed,
  componentToPassDown,
}: LongPressModalProps<Entry>) => (
  <View style={styles.screen}>
    <Backdrop onPress={onModalCancelPressed} />
    <View pointerEvents="box-none" style={globalSS.readable}>
      <View style={styles.card}>{componentToPassDown}</View>
      <Menu
        menuList={menuList}
        locationY={15}
        menuButtonLocation="top"
        flex1={false}
        disableParentTouchableOpacity
        closeModal={onModalCancelPressed}
        onMenuitemPressed={preventDoubleTap((item: MenuRow<Entry>) => onMenuPressed?.(item))}
      />
    </View>
  </View>
);

const styles = StyleSheet.create({
  screen: { flex: 1, justifyContent: 'center' },
  // The row brings room of its own.
  card: { ...globalSS.card, ...globalSS.mh16, padding: 0, overflow: 'hidden' },
});
