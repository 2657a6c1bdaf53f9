/*
 * Draws a short text on a coloured ground, and makes it pressable only when a handler is given.
 * The caller's styles are merged over the base, one part at a time.
 */
import { type StyleProp, Text, type TextStyle, View, type ViewStyle } from 'react-native';

import { Pressable } from '@/app/kit/controls/Pressable';
import { getStyles } from '@/app/kit/tokens/getStyles';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';

export interface TextBadgeStyles {
  badge?: ViewStyle;
  text?: TextStyle;
}

interface TextBadgeProps {
  text?: string | number | null;
  accessibilityLabel?: string;
  onPress?: () => void;
  /**
   * Keys left out keep the base: `{ text: { fontSize: 8 } }` still gives white letters on the
   * action colour.
   */
  addlStyles?: TextBadgeStyles;
}

const base = {
  badge: {
    backgroundColor: globalStyles.colorAction,
    borderRadius: 3,
    justifyContent: 'center',
    alignItems: 'center',
    paddingHorizontal: 8,
    paddingVertical: 4,
  } as StyleProp<ViewStyle> & object,
  text: { color: globalStyles.colorWhite } as StyleProp<TextStyle> & object,
};

export function TextBadge({ text, accessibilityLabel, onPress, addlStyles = {} }: TextBadgeProps) {
  const styles = getStyles(base, addlStyles);
  const badge = (
    <View style={styles.badge}>
      <Text {...testProps(accessibilityLabel)} style={styles.text}>
        {text}
      </Text>
    </View>
  );
  if (!onPress) return badge;
  return (
    <Pressable
      onPress={(event) => {
        // The handler gets no event and runs first; if it throws, `preventDefault` is not reached.
        onPress();
        event.preventDefault();
      }}
    >
      {badge}
    </Pressable>
  );
}
