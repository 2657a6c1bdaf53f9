import type { PropsWithChildren } from 'react';
import { type GestureResponderEvent, View } from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';
import { type Met, touchCancelled, touchCounts, touchEnded } from './secondTouch';

/** Keeps a touch that doesn't count from all that is drawn inside, windows included. It may scroll all the same. */
function takesTouch({ nativeEvent, target }: GestureResponderEvent): boolean {
  const { pageX: x, pageY: y, timestamp: at, touches } = nativeEvent;
  // A second finger belongs to a gesture.
  return touches.length === 1 && !touchCounts({ x, y, at, on: target as unknown as Met });
}

/** Stands around the whole app, and passes over the second touch of a double tap where something else lies by then. */
export const TouchGuard = ({ children }: PropsWithChildren) => (
  <View
    style={globalSS.flex1}
    collapsable={false}
    onStartShouldSetResponderCapture={takesTouch}
    onTouchEnd={({ nativeEvent: { pageX: x, pageY: y, timestamp: at } }) => touchEnded({ x, y, at })}
    onTouchCancel={touchCancelled}
  >
    {children}
  </View>
);
