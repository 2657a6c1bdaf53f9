import { type Ref, useId } from 'react';
import {
  type GestureResponderEvent,
  Pressable as PlatformPressable,
  type PressableProps,
  type StyleProp,
  type View,
  type ViewStyle,
} from 'react-native';

import { pressing } from '../hooks/preventDoubleTap';
import { flushPendingWrites } from '../hooks/usePendingWrite';

interface Props extends Omit<PressableProps, 'style'> {
  style?: StyleProp<ViewStyle>;
  /** How far it dims under the finger. */
  pressedOpacity?: number;
  ref?: Ref<View>;
}

/** What every control of the kit is pressed through. */
export function Pressable({
  onPress,
  onLongPress,
  onPressIn,
  style,
  pressedOpacity = 0.6,
  ...settings
}: Props) {
  const control = useId();
  const guarded = (handler: typeof onPress) =>
    handler && ((event: GestureResponderEvent) => pressing(control, () => handler(event)));
  return (
    <PlatformPressable
      role="button"
      {...settings}
      onPress={guarded(onPress)}
      onLongPress={guarded(onLongPress)}
      onPressIn={(event) => {
        void flushPendingWrites();
        onPressIn?.(event);
      }}
      style={({ pressed }) => [{ opacity: pressed ? pressedOpacity : 1 }, style]}
    />
  );
}
