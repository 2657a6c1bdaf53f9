/*
 * Draws the heading line of one chart section: its name, an unlink button when the section is
 * linked, a menu, and an arrow that opens or closes it. It keeps no state; whether it is open
 * comes in as a prop, and a press goes out through a callback. The menu offers just those entries
 * for which the owner of the chart passed an action.
 */
import { StyleSheet, Text } from 'react-native';

import { Images } from '@/app/constants/images';
import { PMChartAssetSectionMenu } from '@/app/constants/menus';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { Row } from '@/app/kit/layouts/boxes';
import { memoRow } from '@/app/kit/lists/memoRow';
import { MenuButtonIcon } from '@/app/kit/menus/MenuButtonIcon';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';

import { CELL_ICON_SIZE, UnlinkButton } from './cellParts';
import type { ChartSection } from './chartRows';
import { askToDelete } from './selection';

interface AssetSectionCellProps {
  assetSection: ChartSection;
  isOpen: boolean;
  /**
   * While components are being selected, pressing the name no longer opens the editor. The menu
   * and the arrow go on working.
   */
  isMultiselectComponent: boolean;
  onToggle: () => void;
  onEdit: () => void;
  onDelete: () => void;
  onUnlink: () => void;
  /** These three are for an asset's sections only. */
  onDuplicate?: () => void;
  onAddComponent?: () => void;
  onQuickAdd?: () => void;
}

/** The line of a section. While it is open, its components follow as lines of their own. */
export const AssetSectionCell = memoRow((props: AssetSectionCellProps) => {
  const { assetSection, isOpen, onEdit } = props;
  // Keyed by the name of a menu entry, and used twice: to filter the menu and to run the pressed
  // entry. An entry with a submenu stays if at least one of its leaves has an action. Without
  // onDuplicate, for instance, a plain 'global.duplicate' entry disappears, and inside a submenu
  // that stays for another leaf its press does nothing.
  const actions: Record<string, (() => void) | undefined> = {
    'global.edit': onEdit,
    'global.duplicate': props.onDuplicate,
    'scenes.pmcharts.addcomponent': props.onAddComponent,
    'scenes.pmcharts.quickadd': props.onQuickAdd,
    'global.delete': () => askToDelete(props.onDelete),
  };
  const name = assetSection.name ?? '';

  return (
    <Row style={[globalSS.card, styles.row]}>
      <Pressable
        {...testProps(name)}
        disabled={props.isMultiselectComponent}
        onPress={onEdit}
        style={globalSS.flex1}
      >
        <Text style={[globalSS.fs3, globalSS.fw_bold, globalSS.color_black]}>{name}</Text>
      </Pressable>
      {assetSection.isLinked ? <UnlinkButton onUnlink={props.onUnlink} /> : null}
      <MenuButtonIcon
        accessibilityLabel={`${name} Menu`}
        iconName={Images.DOTS_HORIZONTAL_CIRCLE_OUTLINE}
        iconSize={CELL_ICON_SIZE}
        menuList={PMChartAssetSectionMenu.filter((entry) =>
          (entry.submenu ?? [entry]).some((leaf) => actions[leaf.name]),
        )}
        menuItemPressed={(entry) => actions[entry.name]?.()}
      />
      <Pressable {...testProps(`${name} Components`)} aria-expanded={isOpen} onPress={props.onToggle}>
        <Icon
          name={isOpen ? Images.CHEVRON_DOWN : Images.CHEVRON_RIGHT}
          size={CELL_ICON_SIZE}
          color={globalStyles.colorGray700}
        />
      </Pressable>
    </Row>
  );
});

const styles = StyleSheet.create({
  row: { marginHorizontal: 16, marginTop: 12, paddingVertical: 4, paddingLeft: 16, paddingRight: 8 },
});
