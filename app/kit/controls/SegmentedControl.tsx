/*
 * Lays equally wide segments on a tinted track and gives the chosen one a background and bold
 * text. The parent owns the index, so a press changes nothing on screen until a new index is
 * passed in.
 */
import { StyleSheet, Text, View } from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';
import { Pressable } from './Pressable';

interface SegmentedControlProps {
  /**
   * Each text is also the key and the test id of its segment, so no two may be equal.
   */
  values: readonly string[];
  selectedIndex: number;
  /** Not called for the segment that is chosen already. */
  onChange: (index: number) => void;
}

/** A few choices side by side, of which one holds. */
export const SegmentedControl = ({ values, selectedIndex, onChange }: SegmentedControlProps) => (
  <View role="tablist" style={styles.track}>
    {values.map((value, index) => (
      <Pressable
        key={value}
        testID={value}
        role="tab"
        aria-selected={index === selectedIndex}
        onPress={() => index === selectedIndex || onChange(index)}
        style={[styles.segment, index === selectedIndex && globalSS.bg_color_primary]}
      >
        <Text allowFontScaling={false} style={index === selectedIndex && globalSS.fw_bold}>
          {value}
        </Text>
      </Pressable>
    ))}
  </View>
);

/**
 * The segment's radius of 8 is the track's 10 less its padding of 2, which keeps the two curves
 * parallel.
 */
const styles = StyleSheet.create({
  track: { flexDirection: 'row', padding: 2, borderRadius: 10, ...globalSS.bg_color_tertiary },
  segment: { flex: 1, alignItems: 'center', borderRadius: 8 },
});
