/*
 * Lays out a row of picture, two lines of text and whatever the caller puts at the right end. The
 * same text block is used bare or wrapped in a `Pressable`, depending on `readOnly` and `onPress`.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';

import { ImageSizes } from '@/app/constants/images';
import { Pressable } from '@/app/kit/controls/Pressable';
import { Row } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { FileView } from '@/app/widgets/attachments/FileView';

interface EntityInfoCellProps<Item> {
  imageID?: string | null;
  primaryText?: string | null;
  secondaryText?: string | null;
  /** At the right end. */
  children?: ReactNode;
  /**
   * Wins over `onPress`: the texts then don't react to a press.
   */
  readOnly?: boolean;
  /**
   * Handed back to `onPress` unchanged, and undefined there if it was left out.
   */
  item?: Item;
  onPress?: (item: Item | undefined) => void;
}

/** The second line of a part. */
export const partNumber = (number: string | null | undefined): string => (number ? `#${number}` : '');

/** A picture with two lines beside it. */
export function EntityInfoCell<Item>(props: EntityInfoCellProps<Item>) {
  const { imageID, primaryText, secondaryText, children, readOnly = false, item, onPress } = props;
  const texts = (
    <View style={[globalSS.flex1, globalSS.mh10]}>
      <Text {...testProps(primaryText)} style={globalSS.fs3}>
        {primaryText}
      </Text>
      {secondaryText ? <Text style={[globalSS.fs2point5, globalSS.color_Gray700]}>{secondaryText}</Text> : null}
    </View>
  );
  // Picture and children stay outside the `Pressable`, so a control among the children keeps its
  // own presses.
  return (
    <Row style={globalSS.pv8}>
      <FileView fileID={imageID || null} imageSize={ImageSizes.small} imageTypeOnly readOnly />
      {readOnly || !onPress ? (
        texts
      ) : (
        <Pressable onPress={() => onPress(item)} style={[globalSS.flex1, globalSS.flex_row]}>
          {texts}
        </Pressable>
      )}
      {children}
    </Row>
  );
}
