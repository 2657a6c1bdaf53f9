import { type PropsWithChildren, useRef, useState } from 'react';
import {
  type GestureResponderEvent,
  type RefreshControlProps,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';

import { Spinner } from '@/app/kit/controls/Spinner';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';

/** So far, in points, the list must be pulled. */
const DISTANCE = 64;
/** A finger that moves less may still mean a tap. */
const SLIP = 10;

/** The browser has none. The list comes as the child, with its style; a mouse pulls as a finger does. */
export function RefreshControl({
  refreshing,
  onRefresh,
  style,
  children,
}: PropsWithChildren<RefreshControlProps>) {
  const frame = useRef<View>(null);
  const startY = useRef(0);
  const [pulled, setPulled] = useState(0);

  const distance = ({ nativeEvent }: GestureResponderEvent) => nativeEvent.pageY - startY.current;
  const isAtTop = () => {
    const list = (frame.current as unknown as HTMLElement | null)?.lastElementChild;
    return list?.scrollTop === 0;
  };
  const release = () => {
    if (pulled >= DISTANCE) onRefresh?.();
    setPulled(0);
  };
  return (
    <View
      ref={frame}
      style={[style, styles.frame]}
      onStartShouldSetResponderCapture={({ nativeEvent }) => {
        startY.current = nativeEvent.pageY;
        return false;
      }}
      onMoveShouldSetResponderCapture={(event) => !refreshing && distance(event) > SLIP && isAtTop()}
      onResponderMove={(event) => setPulled(Math.min(Math.max(distance(event) - SLIP, 0), DISTANCE))}
      onResponderRelease={release}
      onResponderTerminate={() => setPulled(0)}
    >
      {refreshing || pulled > 0 ? (
        <View style={[styles.indicator, { height: refreshing ? DISTANCE : pulled }]}>
          <Spinner
            {...testProps(refreshing ? 'refreshing' : undefined)}
            animating={refreshing || pulled >= DISTANCE}
            hidesWhenStopped={false}
            color={globalStyles.colorAction}
          />
        </View>
      ) : null}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: {
    overflow: 'hidden',
    // Or the browser would load the whole page anew.
    overscrollBehaviorY: 'contain',
    // Or a mouse would mark texts.
    userSelect: 'none',
  } as ViewStyle,
  indicator: { justifyContent: 'center', overflow: 'hidden' },
});
