/*
 * Two checks of menus. The first drives a rendered `Menu` by presses and reads the order of its
 * rows, following one entry that unfolds and one that replaces the list. The second calls
 * `menuPlacement` with plain numbers, so positions are checked without any layout.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

import type { MenuEntry } from '@/app/constants/menus';
import { Menu } from './Menu';
import { menuPlacement } from './menuPlacement';

const menu: MenuEntry[] = [
  { name: 'Edit', accessibilityLabel: 'edit', id: 'edit' },
  {
    name: 'Photos',
    accessibilityLabel: 'photos',
    id: 'photos',
    collapsable: true,
    collapsed: true,
    submenu: [{ name: 'Camera', accessibilityLabel: 'camera', id: 'camera' }],
  },
  {
    name: 'Link to',
    accessibilityLabel: 'link',
    id: 'link',
    submenu: [{ name: 'Code', accessibilityLabel: 'code', id: 'code' }],
  },
];

test('a submenu opens below its entry or takes the place of the menu; the choice is handed back whole', () => {
  const chosen = jest.fn();
  render(<Menu menuList={menu} translate={false} onMenuitemPressed={chosen} />);
  // Queried afresh at each call, since a press changes the rows.
  const shown = () => screen.getAllByRole('menuitem').map((row) => row.props.testID);
  const press = (id: string) => fireEvent.press(screen.getByTestId(id));

  press('photos');
  expect(shown()).toEqual(['edit', 'photos', 'camera', 'link']);
  press('camera');
  // A child of an unfolded entry is handed over with the marks that `getMenuList` adds to it.
  expect(chosen).toHaveBeenLastCalledWith({ ...menu[1]!.submenu![0], child: true, parentID: 'photos' });
  press('photos');
  expect(shown()).toEqual(['edit', 'photos', 'link']);
  press('link');
  expect(shown()).toEqual(['code']);
  press('code');
  // After the list was replaced, Code is a top-level row and so carries no `child` or `parentID`.
  expect(chosen).toHaveBeenLastCalledWith(menu[2]!.submenu![0]);
  // The lists are shared by all menus.
  expect(menu[1]!.collapsed).toBe(true);
});

test.each([
  ['centred on its button', 3, 300, 'center', 240],
  ['hanging down from it', 3, 300, 'bottom', 300],
  ['at the bottom of the screen when it would reach past it', 3, 700, 'center', undefined],
  ['never above the screen', 5, 28, 'center', 24],
  ['at the bottom without a button', 3, null, 'center', undefined],
] as const)('a menu stands %s', (_, rows, anchor, location, top) => {
  // The heights differ, so all 740 count as available. Three rows of 40 at 700, centred, begin at
  // 640, and 640 + 120 + 40 is past 740. Five rows at 28 would begin at -72 and are moved to 24.
  const phone = { windowHeight: 740, screenHeight: 800, statusBarHeight: 24, topInset: 24 };
  expect(menuPlacement(rows, 40, anchor, location, phone).top).toBe(top);
});
