import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { Pressable } from '../controls/Pressable';
import { globalStyles } from '../tokens/globalStyles';

interface PageDotsProps {
  count: number;
  /** The index of the page in front. */
  current: number;
  /** A mouse can't swipe. */
  onPress: (index: number) => void;
}

function Dot({ isCurrent }: { isCurrent: boolean }) {
  const [emphasis] = useState(() => new Animated.Value(isCurrent ? 1 : 0));
  useEffect(() => {
    Animated.timing(emphasis, { toValue: isCurrent ? 1 : 0, duration: 180, useNativeDriver: false }).start();
  }, [emphasis, isCurrent]);
  const width = emphasis.interpolate({ inputRange: [0, 1], outputRange: [8, 20] });
  const backgroundColor = emphasis.interpolate({
    inputRange: [0, 1],
    outputRange: [globalStyles.colorGray400, globalStyles.colorAction],
  });
  return <Animated.View style={[styles.dot, { width, backgroundColor }]} />;
}

/** Which of several pages is in front. */
export const PageDots = ({ count, current, onPress }: PageDotsProps) => (
  <View testID="Pagination Dot" style={styles.row}>
    {Array.from({ length: count }, (_, index) => (
      <Pressable
        key={index}
        aria-label={`${index + 1} / ${count}`}
        aria-selected={index === current}
        onPress={() => onPress(index)}
        style={styles.target}
      >
        <Dot isCurrent={index === current} />
      </Pressable>
    ))}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'center' },
  target: { minWidth: 24, height: 28, alignItems: 'center', justifyContent: 'center' },
  dot: { height: 8, borderRadius: 4 },
});
