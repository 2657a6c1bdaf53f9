import { type PropsWithChildren, useEffect, useState } from 'react';
import { Animated, type StyleProp, type ViewStyle } from 'react-native';

interface ValidationFlashProps extends PropsWithChildren {
  /** Whether what stands inside can't be accepted as it is. */
  invalid: boolean;
  /** Each new value flashes again, as when somebody has tried to submit once more. */
  attempt?: number | object;
  style?: StyleProp<ViewStyle>;
}

/** From nothing to red and back, over one run from 0 to 1. */
const validationFlash = {
  inputRange: [0, 0.2, 1],
  outputRange: ['rgba(255, 0, 0, 0)', 'rgba(255, 0, 0, 0.4)', 'rgba(255, 0, 0, 0)'],
};

/** Draws the eye to a field that has to be corrected. */
export function ValidationFlash({ invalid, attempt, style, children }: ValidationFlashProps) {
  const [run] = useState(() => new Animated.Value(0));
  useEffect(() => {
    if (!invalid) return undefined;
    run.setValue(0);
    const flash = Animated.timing(run, { toValue: 1, duration: 1000, useNativeDriver: false });
    flash.start();
    return () => flash.stop();
  }, [invalid, attempt, run]);
  const backgroundColor = invalid ? run.interpolate(validationFlash) : 'transparent';
  return <Animated.View style={[style, { backgroundColor }]}>{children}</Animated.View>;
}
