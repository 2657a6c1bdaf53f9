/*
 * Draws one row of a picker from its props and keeps no state: the caller says whether it is
 * selected, and gets `item` back on a tap. `isMultiSelect` chooses between two forms, a check box
 * that takes every tap, or a button with a value, a check mark and a chevron, each drawn only when
 * asked for.
 */
import { StyleSheet, Text } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { FormCheckboxView } from '@/app/kit/inputs/FormCheckboxView';
import { memoRow } from '@/app/kit/lists/memoRow';
import { DetailSectionLabel } from '@/app/kit/rows/DetailSectionLabel';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';

interface SimpleSelectorCellProps<Item> {
  /** Handed to `onPress`. */
  item?: Item;
  /**
   * Also begins the accessibility labels of the check box and icons, so rows with equal text share
   * those labels.
   */
  text: string;
  subtitleText?: string | null;
  /** Shown at the right end of a row that is picked alone. */
  value?: string | number | null;
  /**
   * A tap doesn't change it here; the mark moves when the caller passes a new value.
   */
  isSelected?: boolean;
  /** With a check box. */
  isMultiSelect?: boolean;
  /** With a chevron. */
  hasLink?: boolean;
  /**
   * Without it the row is still drawn, but disabled.
   */
  onPress?: (item: Item) => void;
}

/** The row of a picker. */
export const SimpleSelectorCell = memoRow(function SimpleSelectorCell<Item>({
  item,
  text,
  subtitleText,
  value,
  isSelected = false,
  isMultiSelect = false,
  hasLink = false,
  onPress,
}: SimpleSelectorCellProps<Item>) {
  // The cast hides that `item` is optional: a caller that leaves it out gets undefined in
  // `onPress`.
  const press = () => onPress?.(item as Item);
  // The label joins the parts that aren't empty: 'Seal' with no subtitle and the value 'Qty: 4'
  // gives "Seal, Qty: 4". In a single-choice row a null, undefined or empty value draws nothing,
  // while the number 0 is drawn.
  return (
    <Pressable
      // Or a screen reader would read the test ids of its parts.
      aria-label={[text, subtitleText, value].filter(Boolean).join(', ')}
      role={isMultiSelect ? 'checkbox' : 'button'}
      aria-checked={isMultiSelect ? isSelected : undefined}
      aria-selected={isMultiSelect ? undefined : isSelected}
      disabled={!onPress}
      // A second tap would take a single choice back.
      onPress={isMultiSelect ? press : preventDoubleTap(press)}
      style={styles.row}
    >
      <DetailSectionLabel title={text} subtitle={subtitleText} />
      {isMultiSelect ? (
        <FormCheckboxView value={isSelected} checkBoxAccessibilityLabel={`${text}-CheckBox`} />
      ) : (
        <>
          {(value ?? '') === '' ? null : (
            <Text style={[globalSS.fs3, globalSS.color_Gray700, globalSS.ml8]}>{value}</Text>
          )}
          {isSelected ? (
            <Icon
              name={Images.CHECK}
              size={26}
              color={globalStyles.colorSuccess}
              accessibilityLabel={`${text}-checkImage`}
              style={globalSS.ml8}
            />
          ) : null}
          {hasLink ? (
            <Icon
              name={Images.CHEVRON_RIGHT}
              size={26}
              color={globalStyles.colorIconSecondary}
              accessibilityLabel={`${text}-chevornImage`}
            />
          ) : null}
        </>
      )}
    </Pressable>
  );
});

/**
 * The height is a minimum, so a row with a subtitle can grow past 50.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 50,
    paddingVertical: 6,
    paddingHorizontal: 16,
    backgroundColor: globalStyles.colorBackgroundPrimary,
  },
});
