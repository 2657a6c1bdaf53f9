/*
 * Draws one header link from either an icon or a label, and picks the element around it by whether
 * there is a handler. With `onPress` it is a pressable element, and the press goes through
 * `useReadyHandler`, with a cancelling label taking its own path out. Without `onPress` the same
 * content stands in a plain view of the same size.
 */
import { type PressableProps, StyleSheet, Text, View } from 'react-native';

import { IconSizes } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { useReadyHandler } from '@/app/kit/hooks/useAfterTyping';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
import { testProps } from '@/app/kit/tokens/testProps';
import { HEADER_FONT_SCALE } from './HeaderBar';
import { leaveUnasked, saysCancel } from './useUnsavedInput';

interface HeaderRightLinkProps {
  label?: string;
  /** Takes the label's place. */
  icon?: string;
  rightIconColor?: string;
  /** Without one it is a caption. */
  onPress?: () => void;
  /** More settings of the pressable element. */
  pressableProps?: Omit<PressableProps, 'style' | 'onPress' | 'hitSlop'>;
  accessibilityLabel?: string;
  disabled?: boolean;
}

/** A link at either end of a screen's header. */
export function HeaderRightLink({
  label,
  icon,
  rightIconColor = globalStyles.colorIconPrimary,
  onPress,
  pressableProps,
  accessibilityLabel,
  disabled = false,
}: HeaderRightLinkProps) {
  // The hook runs before the early return below, so the order of hooks stays the same when
  // `onPress` comes or goes. The label is tested at the press, even where an icon has taken its
  // place on the screen, so a label that `saysCancel` accepts hands `onPress` to `leaveUnasked`
  // instead of calling it directly.
  const press = useReadyHandler(onPress && (() => (saysCancel(label) ? leaveUnasked(onPress) : onPress())), {
    main: true,
  });
  // An empty `icon` counts as none and the label is drawn. `disabled` greys the content of a
  // caption too, though nothing there can be pressed.
  const content = icon ? (
    <Icon
      name={icon}
      size={IconSizes.MEDIUM}
      color={disabled ? globalStyles.colorDisabled : rightIconColor}
      accessibilityLabel="headericon"
    />
  ) : (
    <Text
      maxFontSizeMultiplier={HEADER_FONT_SCALE}
      style={[styles.label, disabled ? globalSS.color_label_disabled : globalSS.color_action]}
    >
      {label}
    </Text>
  );
  if (!onPress)
    return (
      <View {...testProps(accessibilityLabel)} style={styles.link}>
        {content}
      </View>
    );
  // The order of the props matters: what comes after the spread wins, so a `disabled` inside
  // `pressableProps` is overridden by the link's own, which is false when left out.
  return (
    <Pressable
      {...pressableProps}
      {...testProps(accessibilityLabel)}
      disabled={disabled}
      onPress={() => press()}
      style={styles.link}
    >
      {content}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  link: {
    minWidth: TOUCH_SIZE,
    minHeight: TOUCH_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 24,
  },
  label: { fontSize: 16, textTransform: 'uppercase', paddingHorizontal: 12 },
});
