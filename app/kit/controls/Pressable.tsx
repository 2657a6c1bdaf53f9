import { isValidElement, type Ref, useContext, useId, useRef } from 'react';
import {
  type GestureResponderEvent,
  Platform,
  // eslint-disable-next-line own/phone-views -- this is the one place
  Pressable as PlatformPressable,
  type PressableProps,
  type StyleProp,
  StyleSheet,
  type View,
  type ViewStyle,
} from 'react-native';

import { pressing } from '@/app/kit/hooks/preventDoubleTap';
import { flushPendingWrites } from '@/app/kit/hooks/usePendingWrite';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
import { isCovered } from '@/app/kit/windows/covering';
import { LayerContext } from '@/app/kit/windows/LayerContext';
import { Icon } from './Icon';

/** No `hitSlop`: a browser ignores it, and on Android it ends at the parent's edge. */
export interface KitPressableProps extends Omit<PressableProps, 'style' | 'hitSlop'> {
  style?: StyleProp<ViewStyle>;
  /** How far it dims under the finger. */
  pressedOpacity?: number;
  ref?: Ref<View>;
}

type PressHandler = (event: GestureResponderEvent) => void;

/** Points that a mouse may slip during a press. */
const SLIP = 10;

/** A browser takes the end of a mouse's drag for a press, too, when what was dragged has come along. */
function wasDragged({ nativeEvent }: GestureResponderEvent, start: { pageX: number; pageY: number } | null) {
  const { pageX, pageY, detail } = nativeEvent as GestureResponderEvent['nativeEvent'] & { detail?: number };
  // Without a count of clicks it was a key.
  return Boolean(start && detail) && Math.hypot(pageX - start!.pageX, pageY - start!.pageY) > SLIP;
}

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

/** A browser tells the value of no button, so there it joins the name. */
function spokenValue({ accessibilityValue, accessibilityLabel, 'aria-label': label }: KitPressableProps) {
  const name = label ?? accessibilityLabel;
  return name && accessibilityValue?.text ? { 'aria-label': `${name}, ${accessibilityValue.text}` } : null;
}

const atLeastAFinger = (size: ViewStyle['minWidth']) =>
  typeof size === 'number' ? Math.max(size, TOUCH_SIZE) : (size ?? TOUCH_SIZE);

const ripple = { color: 'rgba(0,0,0,0.12)', foreground: true };

/**
 * What every control is pressed through. It is never smaller than a finger, and keeps its content in the middle of that
 * room: what should look smaller is drawn by a view inside it.
 */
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
  const layer = useContext(LayerContext);
  const guarded = (handler: PressHandler | null | undefined) =>
    handler &&
    ((event: GestureResponderEvent) => {
      // Keys and screen readers reach beneath a cover.
      if (isCovered(layer)) return;
      void flushPendingWrites();
      pressing(control, () => handler(event));
    });
  const pressedAt = useRef<{ pageX: number; pageY: number }>(null);
  const press = guarded(onPress);
  const longPress = guarded(onLongPress);
  const isUsedInBrowser = Platform.OS === 'web' && !settings.disabled;
  const ripples = Platform.OS === 'android' && !settings.disabled && Boolean(press ?? longPress);
  const { flexDirection, borderRadius, minWidth, minHeight } = StyleSheet.flatten(style) ?? {};
  const room = { minWidth: atLeastAFinger(minWidth), minHeight: atLeastAFinger(minHeight) };
  const frame = [
    flexDirection !== 'row' && styles.middle,
    isValidElement(settings.children) && settings.children.type === Icon && styles.icon,
    // Or the ripple would fill the corners.
    ripples && Boolean(borderRadius) && styles.clipped,
  ];
  return (
    <PlatformPressable
      role={role}
      android_ripple={ripples ? ripple : undefined}
      {...settings}
      {...(Platform.OS === 'web' && spokenValue(settings))}
      {...(isUsedInBrowser && role !== 'button' && press && spaceKey(press))}
      {...(isUsedInBrowser && longPress && menuKey(longPress))}
      onPress={
        isUsedInBrowser && press
          ? (event) => (wasDragged(event, pressedAt.current) ? undefined : press(event))
          : press
      }
      onLongPress={longPress}
      onPressIn={(event) => {
        void flushPendingWrites();
        if (isUsedInBrowser) pressedAt.current = event.nativeEvent;
        onPressIn?.(event);
      }}
      style={({ pressed }) => [frame, { opacity: pressed ? pressedOpacity : 1 }, style, room]}
    />
  );
}

const styles = StyleSheet.create({
  middle: { justifyContent: 'center' },
  icon: { alignItems: 'center' },
  clipped: { overflow: 'hidden' },
});
