/*
 * Draws one row of a menu from the entry it is given and keeps no state. What a press does is
 * decided by `Menu`, which also owns the folding; the row only shows the result.
 */
import { StyleSheet, Text } from 'react-native';

import { IconSizes, Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { Row } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { translateIfKey } from '@/app/strings/translator';
import { type MenuRow, unfolds } from './getMenuList';

interface MenuItemProps {
  item: MenuRow;
  translate: boolean;
  onPress: () => void;
}

export function MenuItem({ item, translate, onPress }: MenuItemProps) {
  const text = translate ? translateIfKey(item.name) : item.name;
  // An entry whose submenu takes the place of the menu gets no arrow and no expanded state, since
  // nothing opens below it. A missing `collapsed` counts as open, as it does in `getMenuList`.
  const hasFold = unfolds(item);
  return (
    <Pressable
      {...testProps(item.accessibilityLabel)}
      role="menuitem"
      accessibilityValue={item.accessibilityLabel ? { text } : undefined}
      aria-expanded={hasFold ? !item.collapsed : undefined}
      onPress={onPress}
      style={styles.row}
    >
      <Row style={globalSS.flex_shrink1}>
        {hasFold ? (
          <Icon
            name={item.collapsed ? Images.MENU_UP : Images.MENU_DOWN}
            size={IconSizes.SMALL}
            color={globalStyles.colorLabelSecondary}
          />
        ) : null}
        <Text
          style={[
            styles.text,
            item.child && globalSS.pl16,
            hasFold && globalSS.color_label_secondary,
            globalSS.flex_shrink1,
          ]}
        >
          {text}
        </Text>
      </Row>
      {item.icon ? (
        <Icon name={item.icon} size={IconSizes.SMALL} accessibilityLabel={item.icon} style={globalSS.pl10} />
      ) : null}
    </Pressable>
  );
}

/**
 * `Menu` reckons a row as 24 + 16 times the font scale, and the two vertical paddings of 12 make
 * up that 24. Changing them here alone would put the placement off.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', paddingHorizontal: 16 },
  text: { fontSize: 12, fontWeight: '500', textTransform: 'uppercase', paddingVertical: 12 },
});
