/*
 * Wraps an icon in a `MenuButton` and passes the menu's own props straight through, so opening,
 * measuring and closing all happen there.
 */
import type { MenuEntry } from '@/app/constants/menus';
import { Icon } from '@/app/kit/controls/Icon';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { MenuButton, type MenuButtonProps } from './MenuButton';

/**
 * Picked from the button's props, so their types stay in step; `children` and `buttonStyle` are
 * left out because they are set here.
 */
interface MenuButtonIconProps<Entry extends MenuEntry> extends Pick<
  MenuButtonProps<Entry>,
  'menuList' | 'menuButtonLocation' | 'accessibilityLabel'
> {
  iconName: string;
  iconSize?: number;
  color?: string;
  /**
   * Handed on as `onMenuItemPressed`.
   */
  menuItemPressed: MenuButtonProps<Entry>['onMenuItemPressed'];
}

/** The icon in a header that opens more actions. */
export const MenuButtonIcon = <Entry extends MenuEntry>({
  iconName,
  iconSize,
  color = globalStyles.colorAction,
  menuItemPressed,
  ...menu
}: MenuButtonIconProps<Entry>) => (
  <MenuButton {...menu} buttonStyle={globalSS.b_radius24} onMenuItemPressed={menuItemPressed}>
    <Icon name={iconName} size={iconSize} color={color} />
  </MenuButton>
);
