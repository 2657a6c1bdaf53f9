/*
 * Draws the minimum, current and maximum scan counts side by side, each through the same helper.
 * QRScanner hands its own props straight on to it.
 */
import { StyleSheet, Text, View } from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { translator } from '@/app/strings/translator';

export interface ScanCountersProps {
  currentScanCount?: number;
  minimumScanCount?: number;
  maximumScanCount?: number;
}

/** How many codes have been scanned, of how many. Nothing is said of a 0. */
export function ScanCounters({
  currentScanCount = 0,
  minimumScanCount = 0,
  maximumScanCount = 0,
}: ScanCountersProps) {
  // A count of 0 gives an empty Text instead of none, so the other counters keep their places in
  // the row.
  const counter = (key: 'min' | 'scanned' | 'max', count: number, isMissing = false) => (
    <Text
      style={[
        styles.counter,
        key === 'scanned' && globalSS.text_center,
        key === 'max' && globalSS.text_end,
        isMissing && { color: globalStyles.colorError },
      ]}
    >
      {count ? `${translator(`scenes.tools.scanner.${key}`)} ${count}` : ''}
    </Text>
  );
  // The minimum turns to the error colour while it is unmet: with 3 scanned of at least 5 it is
  // coloured, at 5 it is not.
  return (
    <View style={globalSS.flex_row}>
      {counter('min', minimumScanCount, currentScanCount < minimumScanCount)}
      {counter('scanned', currentScanCount)}
      {counter('max', maximumScanCount)}
    </View>
  );
}

const styles = StyleSheet.create({
  counter: { ...globalSS.flex1, ...globalSS.fs3, ...globalSS.color_white, fontWeight: '600', padding: 6 },
});
