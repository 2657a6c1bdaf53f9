/*
 * Shows the two rows and, after a tap on either, a menu that leads to the picker for jobs or for
 * work orders. The tap delivers the row's position, which `ask` stores together with the chosen
 * action; that one state both opens the menu and places it. Picking an entry closes the menu and
 * navigates on with the action and the part, if there is one.
 */
import { useState } from 'react';

import { Images } from '@/app/constants/images';
import { InventoryAction } from '@/app/constants/inventory';
import { InventoryScreenButtonMenuList, type MenuEntry } from '@/app/constants/menus';
import { InventoryRoute } from '@/app/constants/routes';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { Menu } from '@/app/kit/menus/Menu';
import { useStackNavigation } from '@/app/kit/navigation/routes';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import type { FlowPart, InventoryFlow } from './InventoryFlow';
import { InventoryFlowButton } from './InventoryFlowButton';

interface CheckButtonsProps {
  selectedProduct?: FlowPart;
}

/** The rows that start a check-out and a check-in, with the question whether for a work order or for a job. */
export function CheckButtons({ selectedProduct }: CheckButtonsProps) {
  const navigation = useStackNavigation();
  const [menu, setMenu] = useState<(InventoryFlow & { yCoord: number }) | null>(null);
  const close = () => setMenu(null);
  // Takes the action now and the position at the tap: a check-out row that begins at 240 sets `{
  // inventoryAction: InventoryAction.CHECKOUT, yCoord: 240 }`.
  const ask = (inventoryAction: InventoryFlow['inventoryAction']) => (yCoord: number) =>
    setMenu({ inventoryAction, yCoord });

  return (
    <>
      <InventoryFlowButton title="checkout" icon={Images.ARROW_UP} onPress={ask(InventoryAction.CHECKOUT)} />
      <InventoryFlowButton title="checkin" icon={Images.ARROW_DOWN} onPress={ask(InventoryAction.CHECKIN)} />
      {menu ? (
        <RenderModalView type="none" paddingTop={0} onBackPressed={close}>
          <Menu
            menuList={InventoryScreenButtonMenuList}
            locationY={menu.yCoord}
            closeModal={close}
            onMenuitemPressed={preventDoubleTap(({ accessibilityLabel }: MenuEntry) => {
              // `menu` is still the value from the render that drew this entry, so its action can
              // be read after closing. A label other than 'job' leads to the work orders.
              close();
              navigation.navigate(
                accessibilityLabel === 'job' ? InventoryRoute.SELECT_JOB : InventoryRoute.SELECT_WORK_ORDER,
                { inventoryAction: menu.inventoryAction, selectedProduct },
              );
            })}
          />
        </RenderModalView>
      ) : null}
    </>
  );
}
