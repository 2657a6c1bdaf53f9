/*
 * Draws a bar whose filled part takes its width and its opacity from a percentage, and gives
 * screen readers the rounded number.
 */
import { type DimensionValue, StyleSheet, View } from 'react-native';

import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { translator } from '@/app/strings/translator';

interface PercentDoneBarProps {
  /** Without a number the bar is empty. */
  percent?: number;
  width?: DimensionValue;
  height?: number;
  color?: string;
  backgroundColor?: string;
  borderRadius?: number;
}

/** How much is done. The more it is, the stronger the colour. */
export function PercentDoneBar({
  percent = 50,
  width = 100,
  height = 10,
  color = globalStyles.colorAction,
  backgroundColor = globalStyles.lightGray,
  borderRadius = 1,
}: PercentDoneBarProps) {
  // NaN and the infinities, as a division by zero gives them, count as 0, since they make no valid
  // width. Up to 30 the opacity stays at 0.3, so that a short bar can still be seen; 80 gives 0.8.
  const done = Number.isFinite(percent) ? percent : 0;
  return (
    <View
      role="progressbar"
      aria-label={translator('spoken.progress')}
      aria-valuenow={Math.round(done)}
      style={[styles.track, { width, height, backgroundColor, borderRadius }]}
    >
      <View
        style={[
          styles.done,
          { width: `${done}%`, backgroundColor: color, opacity: done > 30 ? done / 100 : 0.3 },
        ]}
      />
    </View>
  );
}

/**
 * The hidden overflow cuts the filled part at the track's rounded corners.
 */
const styles = StyleSheet.create({ track: { overflow: 'hidden' }, done: { height: '100%' } });
