import { type PressableProps, StyleSheet, Text, View } from 'react-native';

import { IconSizes } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';

interface HeaderRightLinkProps {
  label?: string;
  /** Takes the label's place. */
  icon?: string;
  rightIconColor?: string;
  /** Without one it is a caption. */
  onPress?: () => void;
  /** More settings of the pressable element. */
  pressableProps?: Omit<PressableProps, 'style' | 'onPress'>;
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
  const content = icon ? (
    <Icon
      name={icon}
      size={IconSizes.MEDIUM}
      color={disabled ? globalStyles.colorDisabled : rightIconColor}
      accessibilityLabel="headericon"
      style={styles.icon}
    />
  ) : (
    <Text style={[styles.label, disabled ? globalSS.color_label_disabled : globalSS.color_action]}>
      {label}
    </Text>
  );
  if (!onPress) return <View {...testProps(accessibilityLabel)}>{content}</View>;
  return (
    <Pressable
      {...pressableProps}
      {...testProps(accessibilityLabel)}
      disabled={disabled}
      onPress={() => onPress()}
    >
      {content}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  icon: { paddingVertical: 16, paddingHorizontal: 8 },
  label: { fontSize: 16, textTransform: 'uppercase', paddingLeft: 4, paddingRight: 10, paddingVertical: 16 },
});
