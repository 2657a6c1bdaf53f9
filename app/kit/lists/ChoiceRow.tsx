/*
 * Draws one pressable row of a list to choose from, and reports the press to its owner, who holds
 * the choice and hands it back as `isChosen`. The grey lines also go to screen readers, joined
 * into one value.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';

/**
 * Children take the place of the name's text only: the lines still follow below them, and the name
 * still serves as the test id.
 */
interface ChoiceRowProps extends PropsWithChildren {
  /** Its test id. */
  name: string | null | undefined;

  /**
   * Empty entries are dropped: "A", null and "B" show as two lines and are read out as "A, B".
   */
  lines?: readonly (string | null | undefined)[];
  isChosen?: boolean;
  /**
   * Called without the press event, and through `preventDoubleTap`.
   */
  onPress: () => void;
}

/** A row of a list to choose from: its name with grey lines below, or its children, and a tick when it is chosen. */
export const ChoiceRow = ({ name, lines = [], isChosen = false, onPress, children }: ChoiceRowProps) => (
  <Pressable
    {...testProps(name)}
    accessibilityValue={{ text: lines.filter(Boolean).join(', ') }}
    aria-selected={isChosen}
    onPress={preventDoubleTap(() => onPress())}
    style={styles.row}
  >
    <View style={globalSS.flex1}>
      {children ?? <Text style={globalSS.fs3}>{name}</Text>}
      {lines.filter(Boolean).map((line, index) => (
        <Text key={index} style={[globalSS.fs2point5, globalSS.color_Gray700]}>
          {line}
        </Text>
      ))}
    </View>
    {isChosen ? <Icon name={Images.CHECK} size={26} color={globalStyles.colorSuccess} /> : null}
  </Pressable>
);

const styles = StyleSheet.create({
  row: {
    ...globalSS.bg_color_primary,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 16,
    paddingVertical: 12,
  },
});
