import MaterialCommunityIcons from '@expo/vector-icons/MaterialCommunityIcons';
import type { ComponentProps } from 'react';
import type { StyleProp, TextStyle } from 'react-native';

import { IconSizes } from '@/app/constants/images';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';

type Glyph = ComponentProps<typeof MaterialCommunityIcons>['name'];

interface IconProps {
  /** One of `Images`, or a name that came from the server. */
  name: string;
  size?: number;
  color?: string;
  style?: StyleProp<TextStyle>;
  /** Without one the icon is decoration, and screen readers skip it. */
  accessibilityLabel?: string;
}

export function Icon({
  name,
  size = IconSizes.MEDIUM,
  color = globalStyles.colorIconPrimary,
  style,
  accessibilityLabel,
}: IconProps) {
  const label = accessibilityLabel ? testProps(accessibilityLabel) : { 'aria-hidden': true };
  return (
    <MaterialCommunityIcons
      name={name as Glyph}
      size={size}
      color={color}
      style={style}
      // Icons stand in boxes made for their size.
      allowFontScaling={false}
      {...label}
    />
  );
}
