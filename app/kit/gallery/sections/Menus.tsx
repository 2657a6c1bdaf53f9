import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Images } from '../../../constants/images';
import { TaskDetailsFloatingButtonMenuList } from '../../../constants/menus';
import { Row } from '../../layouts/Row';
import { SectionHeader } from '../../layouts/SectionHeader';
import { FloatingButtonWithMenu } from '../../menus/FloatingButtonWithMenu';
import { MenuButtonIcon } from '../../menus/MenuButtonIcon';
import { MenuButtonLocations } from '../../menus/MenuButtonLocations';
import { globalSS } from '../../tokens/globalSS';
import { Example } from '../Example';

export function Menus() {
  const [chosen, setChosen] = useState('Nothing chosen yet');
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
