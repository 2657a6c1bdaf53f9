import { type PropsWithChildren, useRef } from 'react';
import { type AccessibilityActionEvent, type LayoutChangeEvent, Platform, type View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { type SharedValue, useAnimatedStyle, withTiming } from 'react-native-reanimated';

import { useHeldScroll } from './useHeldScroll';

interface ReorderableRowProps extends PropsWithChildren {
  isDragged: boolean;
  /** How far it makes room for the dragged row; null while nothing is dragged. */
  shift: number | null;
  /** How far the dragged row is from its place. */
  distance: SharedValue<number>;
  onLayout: (event: LayoutChangeEvent) => void;
  onDragStart: () => void;
  onDrag: (distance: number) => void;
  /** False when a call or another window has broken the drag off: the row goes back. */
  onDragEnd: (isDropped: boolean) => void;
  /** Moves it by one place without a finger. */
  onStep: (step: -1 | 1) => void;
}

/** Alt with an arrow key moves the row that has the focus. */
const arrowKeys = (onStep: (step: -1 | 1) => void) => ({
  tabIndex: 0 as const,
  onKeyDown: (event: { key: string; altKey: boolean; preventDefault: () => void }) => {
    if (!event.altKey || (event.key !== 'ArrowUp' && event.key !== 'ArrowDown')) return;
    event.preventDefault();
    onStep(event.key === 'ArrowUp' ? -1 : 1);
  },
});

export function ReorderableRow({
  isDragged,
  shift,
  distance,
  onLayout,
  onDragStart,
  onDrag,
  onDragEnd,
  onStep,
  children,
}: ReorderableRowProps) {
  const row = useRef<View>(null);
  useHeldScroll(row, isDragged);
  const pan = Gesture.Pan()
    .activateAfterLongPress(300)
    .runOnJS(true)
    .onStart(onDragStart)
    .onUpdate(({ translationY }) => onDrag(translationY))
    .onEnd((_, isDropped) => onDragEnd(isDropped));

  const style = useAnimatedStyle(() => {
    // Once dropped, the rows stand in their new places already.
    const makingRoom = shift === null ? 0 : withTiming(shift, { duration: 150 });
    return {
      zIndex: isDragged ? 1 : 0,
      transform: [
        { translateY: isDragged ? distance.get() : makingRoom },
        { scale: withTiming(isDragged ? 0.95 : 1, { duration: 150 }) },
      ],
    };
  });

  return (
    <GestureDetector gesture={pan} touchAction="pan-y">
      <Animated.View
        ref={row}
        accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
        onAccessibilityAction={({ nativeEvent }: AccessibilityActionEvent) =>
          onStep(nativeEvent.actionName === 'increment' ? -1 : 1)
        }
        {...(Platform.OS === 'web' && arrowKeys(onStep))}
        onLayout={onLayout}
        style={style}
      >
        {children}
      </Animated.View>
    </GestureDetector>
  );
}
