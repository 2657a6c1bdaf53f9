/*
 * A press measures where the button is in the window, and the measured height, kept as state, is
 * what makes the menu appear. A choice, a tap beside the menu or the back key sets it to null
 * again. That unmounts `Menu`, so submenus opened earlier are folded back to what `menuList` says
 * at the next opening.
 */
import { type ReactNode, useRef, useState } from 'react';
import type { StyleProp, View, ViewStyle } from 'react-native';

import type { MenuEntry } from '@/app/constants/menus';
import { Pressable } from '@/app/kit/controls/Pressable';
import { testProps } from '@/app/kit/tokens/testProps';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import type { MenuRow } from './getMenuList';
import { Menu } from './Menu';
import type { MenuButtonLocation } from './menuPlacement';

export interface MenuButtonProps<Entry extends MenuEntry> {
  children: ReactNode;
  menuList: readonly Entry[];
  /** Called once the menu is closed. */
  onMenuItemPressed: (item: MenuRow<Entry>) => void;
  menuButtonLocation?: MenuButtonLocation;
  buttonStyle?: StyleProp<ViewStyle>;
  accessibilityLabel?: string;
}

/** Opens a menu beside itself. */
export function MenuButton<Entry extends MenuEntry>({
  children,
  menuList,
  onMenuItemPressed,
  menuButtonLocation,
  buttonStyle,
  accessibilityLabel,
}: MenuButtonProps<Entry>) {
  const button = useRef<View>(null);
  // Null means closed. Zero is a valid height, so this is compared with null and not tested for
  // truth.
  const [anchor, setAnchor] = useState<number | null>(null);
  const close = () => setAnchor(null);
  // The middle of the button: one at 100 that is 48 high gives 124. Measured at each press,
  // because the button may have moved since the last one.
  const open = () => button.current?.measureInWindow((_x, y, _width, height) => setAnchor(y + height / 2));
  return (
    <>
      <Pressable
        ref={button}
        {...testProps(accessibilityLabel)}
        aria-haspopup="menu"
        onPress={open}
        style={buttonStyle}
      >
        {children}
      </Pressable>
      {anchor === null ? null : (
        <RenderModalView type="none" paddingTop={0} onBackPressed={close}>
          <Menu
            menuList={menuList}
            locationY={anchor}
            menuButtonLocation={menuButtonLocation}
            closeModal={close}
            onMenuitemPressed={(item) => {
              // `Menu` doesn't close itself. Presses that only open or fold a submenu don't come
              // here, so the menu stays up for them.
              close();
              onMenuItemPressed(item);
            }}
          />
        </RenderModalView>
      )}
    </>
  );
}
