/*
 * Puts an icon on a coloured disc, and makes the disc pressable when a handler is given. Both
 * forms share the same icon, style and label, so they look alike.
 */
import { StyleSheet, View } from 'react-native';

import { IconSizes } from '@/app/constants/images';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { Icon } from './Icon';
import { Pressable } from './Pressable';

interface IconButtonProps {
  name: string;
  size?: number;
  color?: string;
  backgroundColor?: string;
  padding?: number;
  /** Without one it is a picture. */
  onPress?: () => void;
  accessibilityLabel?: string;
}

/** An icon on a round disc. */
export function IconButton({
  name,
  size = IconSizes.MEDIUM,
  color = globalStyles.colorWhite,
  backgroundColor = globalStyles.colorAction,
  padding = 20,
  onPress,
  accessibilityLabel,
}: IconButtonProps) {
  const icon = <Icon name={name} size={size} color={color} />;
  // The padding makes the disc: an icon of 24 with the default 20 on each side gives 64 across.
  const style = [styles.disc, { backgroundColor, padding }];
  if (!onPress) {
    return (
      <View {...testProps(accessibilityLabel)} style={style}>
        {icon}
      </View>
    );
  }
  // The wrapper drops the press event, so the handler runs without arguments.
  return (
    <Pressable {...testProps(accessibilityLabel)} onPress={() => onPress()} style={style}>
      {icon}
    </Pressable>
  );
}

/**
 * Without flex-start a parent column could stretch the disc to its full width.
 */
const styles = StyleSheet.create({ disc: { borderRadius: 70, alignSelf: 'flex-start' } });
