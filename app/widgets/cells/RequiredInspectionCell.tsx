/*
 * Draws a row for a form template, with its name, an outline icon and a word at the right for how
 * much it is needed. The flag `required` alone picks the color, the test id and that word, and a
 * press hands the template back through `onPress`.
 */
import { Text } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { DetailSectionLabel } from '@/app/kit/rows/DetailSectionLabel';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';

interface RequiredInspectionCellProps<Item> {
  /** The template. */
  item: Item;
  /**
   * Without it the row is drawn but can't be pressed.
   */
  onPress?: (item: Item) => void;
  required?: boolean;
}

/** A form that is asked for and that nobody has begun. */
export function RequiredInspectionCell<Item extends { name?: string | null }>({
  item,
  onPress,
  required = true,
}: RequiredInspectionCellProps<Item>) {
  // Part of the test id and of the translation key alike: with `required` false these are
  // `optionalinspection` and `scenes.reliability.taskdetails.optional`. Renaming a kind therefore
  // needs a matching text.
  const kind = required ? 'required' : 'optional';
  const color = required ? globalStyles.colorError : globalStyles.colorAction;
  const need = translator(`scenes.reliability.taskdetails.${kind}`);
  return (
    <Pressable
      {...testProps(`${kind}inspection`)}
      accessibilityValue={{ text: `${item.name ?? ''}, ${need}` }}
      disabled={!onPress}
      onPress={() => onPress?.(item)}
      style={globalSS.pv8}
    >
      <DetailSectionLabel
        title={item.name ?? ''}
        leftView={<Icon name={Images.FILE_DOCUMENT_OUTLINE} color={color} />}
        rightView={<Text style={[globalSS.fs2point5, globalSS.ml8, { color }]}>{need}</Text>}
      />
    </Pressable>
  );
}
