import { useRef, useState } from 'react';
import type { View } from 'react-native';

import type { MenuEntry } from '@/app/constants/menus';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';

import { Menu } from './Menu';

/**
 * A menu that opens at the height of a view, where no `MenuButton` fits: on a long press, or from a part of a row.
 * Give `anchor` to that view as its ref, and draw `menu` anywhere.
 */
export function useAnchoredMenu<Entry extends MenuEntry>(
  menuList: readonly Entry[],
  onChosen: (entry: Entry) => void,
) {
  const anchor = useRef<View>(null);
  const [locationY, setLocationY] = useState<number | null>(null);
  const open = () => anchor.current?.measureInWindow((_x, y, _width, height) => setLocationY(y + height / 2));
  const close = () => setLocationY(null);
  const menu =
    locationY === null ? null : (
      <RenderModalView type="none" paddingTop={0} onBackPressed={close}>
        <Menu
          menuList={menuList}
          locationY={locationY}
          closeModal={close}
          onMenuitemPressed={(entry) => {
            close();
            onChosen(entry);
          }}
        />
      </RenderModalView>
    );
  return { anchor, open, menu };
}
