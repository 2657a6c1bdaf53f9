import { type ReactNode, useEffect, useState } from 'react';
import { Animated, Platform, StyleSheet, useWindowDimensions } from 'react-native';

import { globalStyles } from '@/app/kit/tokens/globalStyles';

interface FloatingTitleProps {
  title: string;
  /** Above the text; otherwise in its place, as a placeholder. */
  floats: boolean;
  color?: string;
  /** Stands before the title. */
  badge?: ReactNode;
}

/** The title of a text field. It makes room for the text that is typed. The field itself carries it as its label. */
export function FloatingTitle({
  title,
  floats,
  color = floats ? globalStyles.colorAction : globalStyles.colorLabelSecondary,
  badge,
}: FloatingTitleProps) {
  const [height] = useState(() => new Animated.Value(floats ? 1 : 0));
  useEffect(() => {
    const movement = Animated.timing(height, {
      toValue: floats ? 1 : 0,
      duration: 120,
      useNativeDriver: Platform.OS !== 'web',
    });
    movement.start();
    return () => movement.stop();
  }, [floats, height]);

  const { fontScale } = useWindowDimensions();
  const transform = [
    { translateY: height.interpolate({ inputRange: [0, 1], outputRange: [10 + 7 * fontScale, 6] }) },
    { scale: height.interpolate({ inputRange: [0, 1], outputRange: [1, 14 / 16] }) },
  ];
  return (
    <Animated.View aria-hidden pointerEvents="none" style={[styles.title, { transform }]}>
      {badge}
      <Animated.Text numberOfLines={1} style={[styles.text, { color }]}>
        {title}
      </Animated.Text>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  title: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    flexDirection: 'row',
    alignItems: 'center',
    transformOrigin: 'left top',
  },
  text: { flexShrink: 1, fontSize: 16 },
});
