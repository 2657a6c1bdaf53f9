/*
 * Shows one menu list behind each way to open it: two icons, a long press, a section header and a
 * floating button. Whichever is used, the name of the chosen item ends up in the line at the top.
 * The long press differs from the rest, as its window is opened and closed by state held here.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Images } from '../../../constants/images';
import { TaskDetailsFloatingButtonMenuList } from '../../../constants/menus';
import { Pressable } from '../../controls/Pressable';
import { Card } from '../../layouts/Card';
import { Row } from '../../layouts/Row';
import { SectionHeader } from '../../layouts/SectionHeader';
import { FloatingButtonWithMenu } from '../../menus/FloatingButtonWithMenu';
import { LongPressModal } from '../../menus/LongPressModal';
import { MenuButtonIcon } from '../../menus/MenuButtonIcon';
import { MenuButtonLocations } from '../../menus/MenuButtonLocations';
import { DetailSectionBadgeLabel } from '../../rows/DetailSectionBadgeLabel';
import { globalSS } from '../../tokens/globalSS';
import { testProps } from '../../tokens/testProps';
import { renderModal } from '../../windows/renderModal';
import { Example } from '../Example';

export function Menus() {
  const [chosen, setChosen] = useState('Nothing chosen yet');
  // Decides alone whether the long press window shows. Holding the row sets it; back, cancel and a
  // choice clear it through `release`.
  const [isHeld, setIsHeld] = useState(false);
  const release = () => setIsHeld(false);
  // Used twice, in the card that is held and inside the window, so both show the same row.
  const row = (
    <DetailSectionBadgeLabel title="Replace the drive belt" subtitle="Due today" idBadgeNumber={10422} />
  );
  // Spread whole into the icon buttons, whose props have these names. The header and the floating
  // button call the handler `onMenuItemPressed`, so there the two are passed one by one.
  const menu = {
    menuList: TaskDetailsFloatingButtonMenuList,
    // Shows `name` as it stands in the list, without passing it through the translator.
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
            // Does more than `menu.menuItemPressed`: without `release`, `isHeld` would stay true
            // after a choice.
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

/**
 * A fixed height for the view that holds nothing but the floating button.
 */
const styles = StyleSheet.create({ screen: { height: 120 } });
