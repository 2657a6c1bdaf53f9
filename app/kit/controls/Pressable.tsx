import { type Ref, useId } from 'react';
import {
  type GestureResponderEvent,
  Platform,
  Pressable as PlatformPressable,
  type PressableProps,
  type StyleProp,
  type View,
  type ViewStyle,
} from 'react-native';

import { pressing } from '../hooks/preventDoubleTap';
import { flushPendingWrites } from '../hooks/usePendingWrite';

export interface KitPressableProps extends Omit<PressableProps, 'style'> {
  style?: StyleProp<ViewStyle>;
  /** How far it dims under the finger. */
  pressedOpacity?: number;
  ref?: Ref<View>;
}

type PressHandler = (event: GestureResponderEvent) => void;

/** Browsers let the space key press buttons, but not check boxes and entries of menus. */
function spaceKey(press: PressHandler) {
  return {
    onKeyDown: (event: GestureResponderEvent & { key: string }) => {
      if (event.key !== ' ' || event.target !== event.currentTarget) return;
      event.preventDefault();
      press(event);
    },
  };
}

/** What every control of the kit is pressed through. */
export function Pressable({
  role = 'button',
  onPress,
  onLongPress,
  onPressIn,
  style,
  pressedOpacity = 0.6,
  ...settings
}: KitPressableProps) {
  const control = useId();
  const guarded = (handler: PressHandler | null | undefined) =>
    handler &&
    ((event: GestureResponderEvent) => {
      void flushPendingWrites();
      pressing(control, () => handler(event));
    });
  const press = guarded(onPress);
  return (
    <PlatformPressable
      role={role}
      {...settings}
      {...(Platform.OS === 'web' && role !== 'button' && press && !settings.disabled && spaceKey(press))}
      onPress={press}
      onLongPress={guarded(onLongPress)}
      onPressIn={(event) => {
        void flushPendingWrites();
        onPressIn?.(event);
      }}
      style={({ pressed }) => [{ opacity: pressed ? pressedOpacity : 1 }, style]}
    />
  );
}
