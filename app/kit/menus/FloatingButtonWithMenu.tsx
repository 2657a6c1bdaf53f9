/*
 * Wraps an icon in a `MenuButton` and gives that button its place, round shape and shadow. The
 * entries and the press handler pass straight through, so the menu itself is left to `MenuButton`.
 */
import type { MenuEntry } from '@/app/constants/menus';
import { IconButton } from '@/app/kit/controls/IconButton';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { MenuButton, type MenuButtonProps } from './MenuButton';

/**
 * Takes just these two inputs of `MenuButton`; the label and the style are set here, after the
 * spread, so they are the ones that count.
 */
interface FloatingButtonWithMenuProps<Entry extends MenuEntry> extends Pick<
  MenuButtonProps<Entry>,
  'menuList' | 'onMenuItemPressed'
> {
  /** The name of its icon. */
  buttonType: string;
  /**
   * Goes into the style as `bottom`: a greater value lifts the button higher.
   */
  bottomValue?: number;
}

/** The round button over the lower right corner of a screen. */
export const FloatingButtonWithMenu = <Entry extends MenuEntry>({
  buttonType,
  bottomValue = 15,
  ...menu
}: FloatingButtonWithMenuProps<Entry>) => (
  <MenuButton
    {...menu}
    accessibilityLabel="Floating Menu Button"
    buttonStyle={[
      globalSS.positionAbs,
      globalSS.right15,
      { bottom: bottomValue, borderRadius: 70 },
      globalSS.shadow,
    ]}
  >
    <IconButton name={buttonType} accessibilityLabel={buttonType} />
  </MenuButton>
);
