/*
 * Wraps a text label in a menu button and passes the chosen entry on to the caller, which decides
 * what to open.
 */
import { Text } from 'react-native';

import type { MenuEntry, MenuList } from '@/app/constants/menus';
import { MenuButton } from '@/app/kit/menus/MenuButton';
import { globalSS } from '@/app/kit/tokens/globalSS';

interface AddButtonProps {
  label: string;
  /**
   * Falls back to the label and is handed on as the accessibility label, so by default it follows
   * the language of the label.
   */
  testID?: string;
  menuList: MenuList;
  onChosen: (entry: MenuEntry) => void;
}

/** Offers what can be added to a page of the ticket. */
export const AddButton = ({ label, testID = label, menuList, onChosen }: AddButtonProps) => (
  <MenuButton
    accessibilityLabel={testID}
    menuList={menuList}
    onMenuItemPressed={onChosen}
    buttonStyle={globalSS.flex_shrink1}
  >
    <Text style={[globalSS.sectionHeaderActionText, globalSS.uppercase, globalSS.text_right]}>{label}</Text>
  </MenuButton>
);
