/*
 * Draws a bar with two links, one to show the chosen rows and one to clear them. It keeps no
 * state, so the count must come from whoever holds the choice.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Pressable } from '@/app/kit/controls/Pressable';
import { Divider } from '@/app/kit/layouts/dividers';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';

interface MultiSelectBarProps {
  /** How many rows are chosen. */
  count: number;
  /**
   * Stays available at a count of 0, while clearing is disabled then.
   */
  onShow: () => void;
  onClear: () => void;
}

/**
 * The text doubles as the test id; disabled blocks the press and greys the text.
 */
const Link = ({ text, disabled, onPress }: { text: string; disabled?: boolean; onPress: () => void }) => (
  <Pressable {...testProps(text)} disabled={disabled} onPress={onPress} style={globalSS.ph8}>
    <Text style={[globalSS.fs2point5, disabled ? globalSS.color_label_disabled : globalSS.color_action]}>
      {text}
    </Text>
  </Pressable>
);

/** Over a list where several rows can be chosen. */
export const MultiSelectBar = ({ count, onShow, onClear }: MultiSelectBarProps) => (
  <>
    <View style={styles.bar}>
      <Link text={translator('global.showselectedcount', { count })} onPress={onShow} />
      <Link text={translator('global.clearselection')} disabled={count === 0} onPress={onClear} />
    </View>
    <Divider />
  </>
);

/**
 * Wrapping lets the second link move to a new line when the texts are too wide for one.
 */
const styles = StyleSheet.create({
  bar: {
    ...globalSS.bg_color_secondary,
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    paddingHorizontal: 8,
  },
});
