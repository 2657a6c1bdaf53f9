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

import { pressing } from '@/app/kit/hooks/preventDoubleTap';
import { flushPendingWrites } from '@/app/kit/hooks/usePendingWrite';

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

/** Without a finger, the menu key and the right button of a mouse stand for a long press. */
const menuKey = (longPress: PressHandler) => ({
  onContextMenu: (event: GestureResponderEvent) => {
    // A long press by finger has come as such already.
    if (event.isDefaultPrevented()) return;
    event.preventDefault();
    longPress(event);
  },
});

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
  const longPress = guarded(onLongPress);
  const isUsedInBrowser = Platform.OS === 'web' && !settings.disabled;
  return (
    <PlatformPressable
      role={role}
      {...settings}
      {...(isUsedInBrowser && role !== 'button' && press && spaceKey(press))}
      {...(isUsedInBrowser && longPress && menuKey(longPress))}
      onPress={press}
      onLongPress={longPress}
      onPressIn={(event) => {
        void flushPendingWrites();
        onPressIn?.(event);
      }}
      style={({ pressed }) => [{ opacity: pressed ? pressedOpacity : 1 }, style]}
    />
  );
}
