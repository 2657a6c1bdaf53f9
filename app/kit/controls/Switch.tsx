/*
 * Draws a track with a thumb that slides between its ends. The value belongs to the parent: a
 * press asks for the opposite value, and the colour and the thumb follow when that value comes
 * back. The thumb's place is kept in an animated value that outlives the single drawings.
 */
import { useEffect, useState } from 'react';
import { Animated, Platform, StyleSheet, View } from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { Pressable } from './Pressable';

interface SwitchProps {
  value: boolean;
  onValueChange?: (value: boolean) => void;
  disabled?: boolean;
  accessibilityLabel?: string;
}

const TRACK_WIDTH = 40;
const THUMB = 22;

/** Drawn here, since the platform's switch takes a press only on its own 20 points of height. */
export function Switch({ value, onValueChange, disabled = false, accessibilityLabel }: SwitchProps) {
  // The thumb's left edge travels from 0 to 40 - 22 = 18, where its right edge meets the end of
  // the track.
  const toValue = value ? TRACK_WIDTH - THUMB : 0;
  // Made once and already at the right end, so a switch that starts switched on does not slide
  // there when it first appears.
  const [offset] = useState(() => new Animated.Value(toValue));
  useEffect(() => {
    const movement = Animated.timing(offset, {
      toValue,
      duration: 120,
      useNativeDriver: Platform.OS !== 'web',
    });
    movement.start();
    // A change in mid-slide stops the old movement, and the next one starts from where the thumb
    // is.
    return () => movement.stop();
  }, [offset, toValue]);
  return (
    <Pressable
      {...testProps(accessibilityLabel)}
      role="switch"
      aria-checked={value}
      disabled={disabled}
      onPress={() => onValueChange?.(!value)}
      style={[styles.target, disabled && styles.disabled]}
    >
      <View style={styles.box}>
        <View style={[styles.track, value && globalSS.bg_color_success]} />
        <Animated.View style={[styles.thumb, { transform: [{ translateX: offset }] }]} />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  target: { alignItems: 'center', borderRadius: 24 },
  disabled: { opacity: 0.4 },
  box: { width: TRACK_WIDTH, height: THUMB, justifyContent: 'center' },
  track: { height: 16, borderRadius: 8, backgroundColor: globalStyles.lightGray },
  thumb: {
    position: 'absolute',
    width: THUMB,
    height: THUMB,
    borderRadius: THUMB / 2,
    backgroundColor: globalStyles.grayColor,
  },
});
