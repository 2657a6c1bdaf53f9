/*
 * Draws one row of the group tree as two separate press areas, so that opening a group never
 * chooses it. The row keeps no state: whether it is open or chosen comes in as props, and presses
 * go back out through the callbacks. With multiple choice it acts as a checkbox, otherwise as a
 * button with a check mark on the chosen row.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { CheckBox } from '@/app/kit/controls/CheckBox';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { memoRow } from '@/app/kit/lists/memoRow';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import type { GroupRow } from './groupTree';

interface AssetGroupCellProps extends GroupRow {
  isSelected: boolean;
  /**
   * Decides the role, the kind of mark and the tap handling. Only the button is guarded against
   * double taps; a checkbox must take a quick second tap, which undoes the first.
   */
  isMultiSelect: boolean;
  /**
   * Reached only for a node with children, as other rows have no chevron to press.
   */
  onToggle: () => void;
  onPress: () => void;
  onLongPress?: () => void;
}

/**
 * Left padding for each level: a group at depth 2 starts at 2 * 32 = 64.
 */
const INDENT = 32;

/** A group of the tree: the chevron opens it, its name chooses it. */
export const AssetGroupCell = memoRow(
  ({
    node,
    depth,
    isOpen,
    isSelected,
    isMultiSelect,
    onToggle,
    onPress,
    onLongPress,
  }: AssetGroupCellProps) => (
    <View style={[styles.row, { paddingLeft: depth * INDENT }]}>
      {node.children.length > 0 ? (
        <Pressable
          {...testProps(`${node.name} Chevron`)}
          aria-expanded={isOpen}
          onPress={onToggle}
          style={styles.chevron}
        >
          <Icon
            name={isOpen ? Images.CHEVRON_DOWN : Images.CHEVRON_RIGHT}
            size={24}
            color={globalStyles.colorAction}
          />
        </Pressable>
      ) : (
        <View style={styles.chevron} />
      )}
      <Pressable
        aria-label={node.name}
        role={isMultiSelect ? 'checkbox' : 'button'}
        aria-checked={isMultiSelect ? isSelected : undefined}
        aria-selected={isMultiSelect ? undefined : isSelected}
        onPress={isMultiSelect ? onPress : preventDoubleTap(onPress)}
        onLongPress={onLongPress}
        style={styles.group}
      >
        <Text {...testProps(node.name)} style={[globalSS.fs3, globalSS.flex1]}>
          {node.name}
        </Text>
        {isMultiSelect ? (
          <CheckBox
            value={isSelected}
            accessibilityLabel={isSelected ? `${node.name}-checkImage` : undefined}
          />
        ) : isSelected ? (
          <Icon
            name={Images.CHECK}
            color={globalStyles.colorSuccess}
            accessibilityLabel={`${node.name}-checkImage`}
          />
        ) : null}
      </Pressable>
    </View>
  ),
);

/**
 * The chevron style also sizes the blank view of a group without children, so names on the same
 * level line up. The name area takes all the remaining width, which makes the space beside a short
 * name pressable too.
 */
const styles = StyleSheet.create({
  row: { ...globalSS.bg_color_primary, flexDirection: 'row', alignItems: 'stretch', minHeight: 50 },
  chevron: { width: 48, alignItems: 'center', justifyContent: 'center' },
  group: { flex: 1, flexDirection: 'row', alignItems: 'center', paddingVertical: 6, paddingRight: 16 },
});
