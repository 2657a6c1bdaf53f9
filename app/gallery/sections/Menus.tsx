/*
 * Shows the ways a menu can be opened: by an icon, a long press, a section header and a floating
 * button. They all offer the same list of items and write the chosen name into one state, shown at
 * the top, so whichever menu was used last sets the text. The long press differs in that its modal
 * is opened and closed by state kept here.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { TaskDetailsFloatingButtonMenuList } from '@/app/constants/menus';
import { Example } from '@/app/gallery/Example';
import { Pressable } from '@/app/kit/controls/Pressable';
import { Card, Row } from '@/app/kit/layouts/boxes';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { FloatingButtonWithMenu } from '@/app/kit/menus/FloatingButtonWithMenu';
import { LongPressModal } from '@/app/kit/menus/LongPressModal';
import { MenuButtonIcon } from '@/app/kit/menus/MenuButtonIcon';
import { MenuButtonLocations } from '@/app/kit/menus/menuPlacement';
import { DetailSectionBadgeLabel } from '@/app/kit/rows/DetailSectionBadgeLabel';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { renderModal } from '@/app/kit/windows/renderModal';

export function Menus() {
  const [chosen, setChosen] = useState('Nothing chosen yet');
  // Set by the long press and passed on as showModal. Back, cancel and a choice all end in
  // release, so a further way out of the modal should call it too.
  const [isHeld, setIsHeld] = useState(false);
  const release = () => setIsHeld(false);
  // One element used twice, in the card on the page and in the modal, so the row that was held
  // looks the same above its menu.
  const row = (
    <DetailSectionBadgeLabel title="Replace the drive belt" subtitle="Due today" idBadgeNumber={10422} />
  );
  // The icon buttons take this object whole. The section header and the floating button call the
  // handler onMenuItemPressed, so they are given its parts one by one.
  const menu = {
    menuList: TaskDetailsFloatingButtonMenuList,
    menuItemPressed: (item: { name: string }) => setChosen(item.name),
  };
  return (
    <>
      <Text style={globalSS.color_label_secondary}>{chosen}</Text>
      <Example state="Opened by an icon: centred, or hanging down">
        <Row spaceBetween>
          <MenuButtonIcon {...menu} iconName={Images.PLUS} accessibilityLabel="Centred" />
          <MenuButtonIcon
            {...menu}
            iconName={Images.DOTS_VERTICAL}
            menuButtonLocation={MenuButtonLocations.BOTTOM}
            accessibilityLabel="Below"
          />
        </Row>
      </Example>
      <Example state="Opened by a long press">
        <Pressable {...testProps('Row')} onLongPress={() => setIsHeld(true)}>
          <Card>{row}</Card>
        </Pressable>
        {renderModal(
          { showModal: isHeld, type: null, transparent: true, padding: 0, onBackPressed: release },
          LongPressModal,
          {
            menuList: menu.menuList,
            componentToPassDown: <View style={globalSS.p16}>{row}</View>,
            onModalCancelPressed: release,
            // The modal stays up while isHeld is true, so a choice has to clear the flag as well
            // as record the name. React batches the two updates into one render.
            onMenuPressed: (item: { name: string }) => {
              release();
              setChosen(item.name);
            },
          },
        )}
      </Example>
      <Example state="Opened by the header of a section, and by a floating button">
        <SectionHeader
          sectionHeaderTitle="Parts used"
          isRequired
          actionTitle="Add"
          menuList={menu.menuList}
          onMenuItemPressed={menu.menuItemPressed}
        />
        <View style={styles.screen}>
          <FloatingButtonWithMenu
            buttonType={Images.DOTS_VERTICAL}
            menuList={menu.menuList}
            onMenuItemPressed={menu.menuItemPressed}
          />
        </View>
      </Example>
    </>
  );
}

const styles = StyleSheet.create({ screen: { height: 120 } });
