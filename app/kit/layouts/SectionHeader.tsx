/*
 * Draws a section's title at the left, with a mark before it if the section is required, and an
 * optional link at the right. The link's text is built once and wrapped in a plain button, a menu
 * button or both, depending on which props are given. The title may shrink, so a long one wraps
 * and leaves the link its room.
 */
import { StyleSheet, Text, View } from 'react-native';

import type { MenuEntry } from '@/app/constants/menus';
import { Pressable } from '@/app/kit/controls/Pressable';
import type { MenuRow } from '@/app/kit/menus/getMenuList';
import { MenuButton } from '@/app/kit/menus/MenuButton';
import { FormRequiredView } from '@/app/kit/rows/FormRequiredView';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { Row } from './boxes';

interface SectionHeaderProps<Entry extends MenuEntry> {
  sectionHeaderTitle: string;
  /** The link at the right; it needs an event, a menu or both. */
  actionTitle?: string;
  /**
   * Has no effect without `actionTitle`, since the whole right side depends on that text; the same
   * goes for `menuList`.
   */
  actionTitleClickedEvent?: () => void;
  /**
   * With an event as well, the link's text appears twice, once for each. The menu button gets the
   * title as its label only when it stands alone, so the two don't both carry it.
   */
  menuList?: readonly Entry[];
  onMenuItemPressed?: (item: MenuRow<Entry>) => void;
  isRequired?: boolean;
}

export function SectionHeader<Entry extends MenuEntry>({
  sectionHeaderTitle,
  actionTitle,
  actionTitleClickedEvent,
  menuList,
  onMenuItemPressed,
  isRequired = false,
}: SectionHeaderProps<Entry>) {
  const link = (
    <Text style={[globalSS.sectionHeaderActionText, globalSS.ph4, globalSS.text_right]}>{actionTitle}</Text>
  );
  return (
    <Row spaceBetween style={globalSS.mb8}>
      <Row style={globalSS.flex_shrink1}>
        {isRequired ? (
          <View style={[globalSS.mr4, globalSS.jc_center]}>
            <FormRequiredView visible accessibilityLabel={`${sectionHeaderTitle}-ReqView`} />
          </View>
        ) : null}
        <Text
          {...testProps(`${sectionHeaderTitle} Section`)}
          role="heading"
          aria-level={2}
          style={[globalSS.sectionHeaderText, globalSS.flex_shrink1]}
        >
          {sectionHeaderTitle}
        </Text>
      </Row>
      {actionTitle ? (
        <Row style={styles.links}>
          {actionTitleClickedEvent ? (
            <Pressable {...testProps(actionTitle)} onPress={() => actionTitleClickedEvent()}>
              {link}
            </Pressable>
          ) : null}
          {menuList ? (
            <MenuButton
              accessibilityLabel={actionTitleClickedEvent ? undefined : actionTitle}
              menuList={menuList}
              onMenuItemPressed={(item) => onMenuItemPressed?.(item)}
            >
              {link}
            </MenuButton>
          ) : null}
        </Row>
      ) : null}
    </Row>
  );
}

// They reach into the room above and below, up to the cards there.
const styles = StyleSheet.create({ links: { marginVertical: -8 } });
