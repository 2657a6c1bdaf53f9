/*
 * Darkens the camera's picture except for a window, using four dimmed strips around it, a border
 * and an instruction above. Every vertical position follows from top, which is worked out from the
 * measured size that QRScanner passes in.
 */
import { StyleSheet, Text, View } from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { translator } from '@/app/strings/translator';

interface ScanFrameProps {
  /** Of the camera's picture. */
  width: number;
  height: number;
}

/** The bright window over the camera's picture into which a code is to be held. */
const WINDOW_HEIGHT = 220;
/**
 * Left free at each side, so the window's width follows the screen while its height is fixed.
 */
const WINDOW_INSET = 25;
/** Above the middle, where thumbs and buttons leave it free. */
const RAISED = 25;

export function ScanFrame({ width, height }: ScanFrameProps) {
  // A height of 800 gives (800 - 220) / 2 - 25 = 265. Before the first layout the height is 0, and
  // the negative result becomes 0.
  const top = Math.max(0, (height - WINDOW_HEIGHT) / 2 - RAISED);
  // Leaves 60 above the border in portrait, 40 in landscape: a top of 265 puts the text at 203 in
  // portrait. It stays at least 8 from the edge, even if it then overlaps the window.
  const instructionTop = Math.max(8, top - 2 - (width > height ? 40 : 60));
  const dimmed = [globalSS.positionAbs, styles.dimmed];
  return (
    <View style={[StyleSheet.absoluteFill, styles.frame]}>
      <View style={[dimmed, { top: 0, left: 0, right: 0, height: top }]} />
      <View style={[dimmed, { top, left: 0, width: WINDOW_INSET, height: WINDOW_HEIGHT }]} />
      <View style={[dimmed, { top, right: 0, width: WINDOW_INSET, height: WINDOW_HEIGHT }]} />
      <View style={[dimmed, { top: top + WINDOW_HEIGHT, left: 0, right: 0, bottom: 0 }]} />
      <View style={[styles.border, { top: top - 2 }]} />
      <View style={[styles.instruction, { top: instructionTop }]}>
        <Text style={styles.instructionText}>{translator('utils.nfc.scanbarcodemessage')}</Text>
      </View>
    </View>
  );
}

/**
 * The frame takes no touches, so they reach what lies beneath it. The border sits 2 outside the
 * window on each side, hence the height of 4 more.
 */
const styles = StyleSheet.create({
  frame: { pointerEvents: 'none', overflow: 'hidden' },
  dimmed: { backgroundColor: globalStyles.colorBackgroundTransparentDark },
  border: {
    position: 'absolute',
    left: WINDOW_INSET - 2,
    right: WINDOW_INSET - 2,
    height: WINDOW_HEIGHT + 4,
    borderWidth: 2,
    borderRadius: 5,
    borderColor: globalStyles.colorWhite,
  },
  instruction: {
    position: 'absolute',
    alignSelf: 'center',
    borderRadius: 8,
    paddingHorizontal: 16,
    paddingVertical: 8,
    backgroundColor: globalStyles.colorAction,
  },
  instructionText: { ...globalSS.fs2point5, ...globalSS.color_white, fontWeight: '600' },
});
