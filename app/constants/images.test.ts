/*
 * Checks the icon names of the image table and the menus against the glyph map. Submenus are
 * covered because they are exported lists themselves.
 */
import glyphs from '@expo/vector-icons/build/vendor/react-native-vector-icons/glyphmaps/MaterialCommunityIcons.json';

import { Images } from './images';
import * as menus from './menus';
import type { MenuList } from './menus';

test('the icon set draws every icon', () => {
  const lists = Object.values(menus).filter((list): list is MenuList => Array.isArray(list));
  const icons = [...Object.values(Images), ...lists.flat().map(({ icon }) => icon)];
  // An entry without an icon passes.
  expect(icons.filter((icon) => icon && !(icon in glyphs))).toEqual([]);
});
