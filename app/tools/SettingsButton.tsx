import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { IconSizes, Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';

export interface SettingsButtonProps {
  icon?: string;
  /** Takes the icon's place. */
  left?: ReactNode;
  label: string;
  subtitle?: string | null;
  /** With a chevron. */
  hasLink?: boolean;
  /** At the end of the row: a switch, or a sign of what a press does. */
  right?: ReactNode;
  disabled?: boolean;
  /** Without one only what stands at the right can be pressed. */
  onPress?: () => void;
  accessibilityLabel?: string;
}

/** A row of the tools and the settings. */
export function SettingsButton({
  icon,
  left,
  label,
  subtitle,
  hasLink = false,
  right,
  disabled = false,
  onPress,
  accessibilityLabel,
}: SettingsButtonProps) {
  const content = (
    <>
      {left || icon ? (
        <View
          style={[styles.square, !left && (disabled ? globalSS.bg_colorGray400 : globalSS.bg_color_action)]}
        >
          {left ?? <Icon name={icon!} size={IconSizes.SMALL} color={globalStyles.colorWhite} />}
        </View>
      ) : null}
      <View style={[globalSS.flex1, globalSS.pv8]}>
        <Text
          {...testProps(label)}
          style={[globalSS.fs3, disabled ? globalSS.color_label_disabled : globalSS.color_black]}
        >
          {label}
        </Text>
        {subtitle ? <Text style={[globalSS.fs2, globalSS.color_Gray700]}>{subtitle}</Text> : null}
      </View>
      {right}
      {hasLink ? <Icon name={Images.CHEVRON_RIGHT} color={globalStyles.colorIconSecondary} /> : null}
    </>
  );
  if (!onPress) return <View style={styles.row}>{content}</View>;
  return (
    <Pressable
      testID={accessibilityLabel}
      aria-label={subtitle ? `${label}, ${subtitle}` : label}
      disabled={disabled}
      onPress={preventDoubleTap(() => onPress())}
      style={styles.row}
    >
      {content}
    </Pressable>
  );
}

/** The label of a row that does nothing without a connection, which it says while there is none. */
export const needingConnection = (label: string, isAvailable: boolean): string =>
  isAvailable ? label : `${label} ${translator('scenes.reliability.assetdetails.requiresconnection')}`;

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', minHeight: TOUCH_SIZE },
  square: {
    width: 30,
    height: 30,
    borderRadius: 6,
    marginRight: 12,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
