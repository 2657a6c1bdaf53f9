import { type PropsWithChildren, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  useAnimatedReaction,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { useWheel } from './useWheel';
import { held, type Placement, type Size, zoomedAt } from './zoom';
import { IsEnlarged } from './ZoomPicture';

interface ZoomViewProps extends PropsWithChildren {
  /** Of the content at zoom 1. */
  size: Size;
  maximumZoom?: number;
  /** Hears of every change; 1 is the start. */
  onZoom?: (zoom: number) => void;
}

const DOUBLE_TAP = { zoom: 2.5, delay: 500, distance: 16 };
/** A browser's own movements with one finger. The library's types know only one direction at a time. */
const SCROLL = 'pan-x pan-y' as 'pan-x';
const start: Placement = { zoom: 1, x: 0, y: 0 };

/**
 * Its content in the middle, to be enlarged with two fingers, a double tap or the wheel, and moved with one finger while
 * it is. What can be tapped in the content stays so, and grows with it.
 */
export function ZoomView({ size, maximumZoom = 4, onZoom, children }: ZoomViewProps) {
  const view = useRef<View>(null);
  const [area, setArea] = useState<Size>({ width: 0, height: 0 });
  const [isZoomed, setIsZoomed] = useState(false);
  const placement = useSharedValue(start);
  const before = useSharedValue(start);

  const report = (zoom: number) => {
    setIsZoomed(zoom > 1);
    onZoom?.(zoom);
  };
  useAnimatedReaction(
    () => placement.get().zoom,
    (zoom, previous) => {
      if (previous !== null && zoom !== previous) scheduleOnRN(report, zoom);
    },
  );

  const pinch = Gesture.Pinch()
    .onStart(() => before.set(placement.get()))
    .onUpdate(({ scale, focalX, focalY }) => {
      const [x, y] = [focalX - area.width / 2, focalY - area.height / 2];
      const from = before.get();
      placement.set(
        held(zoomedAt(from, Math.min(from.zoom * scale, maximumZoom), x, y), size, area, maximumZoom),
      );
    });
  // Until it is enlarged, one finger belongs to whatever is around: a page that scrolls, a list of pictures.
  const pan = Gesture.Pan()
    .enabled(isZoomed)
    .maxPointers(1)
    .onStart(() => before.set(placement.get()))
    .onUpdate(({ translationX, translationY }) => {
      const { zoom, x, y } = before.get();
      placement.set(held({ zoom, x: x + translationX, y: y + translationY }, size, area, maximumZoom));
    });
  const doubleTap = Gesture.Tap()
    .numberOfTaps(2)
    .maxDelay(DOUBLE_TAP.delay)
    // Two quick pulls at the content are no taps.
    .maxDistance(DOUBLE_TAP.distance)
    .onEnd(({ x, y }) => {
      const from = placement.get();
      const zoom = from.zoom > 1 ? 1 : DOUBLE_TAP.zoom;
      const target = zoomedAt(from, zoom, x - area.width / 2, y - area.height / 2);
      placement.set(withTiming(held(target, size, area, maximumZoom), { duration: 200 }));
    });

  useWheel(view, ({ x, y, growth }) => {
    const from = placement.get();
    // Beyond the limit the content would slide away instead of growing.
    const target = zoomedAt(
      from,
      Math.min(from.zoom * growth, maximumZoom),
      x - area.width / 2,
      y - area.height / 2,
    );
    placement.set(held(target, size, area, maximumZoom));
  });

  const style = useAnimatedStyle(() => {
    const { zoom, x, y } = placement.get();
    return { transform: [{ translateX: x }, { translateY: y }, { scale: zoom }] };
  });

  return (
    <GestureDetector
      gesture={Gesture.Simultaneous(pinch, pan, doubleTap)}
      touchAction={isZoomed ? 'none' : SCROLL}
    >
      <View
        ref={view}
        collapsable={false}
        onLayout={({ nativeEvent }) => setArea(nativeEvent.layout)}
        style={styles.area}
      >
        <Animated.View style={[size, style]}>
          <IsEnlarged value={isZoomed}>{children}</IsEnlarged>
        </Animated.View>
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  area: { flex: 1, alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
});
