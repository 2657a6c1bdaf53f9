/*
 * Draws one choice of an action sheet and reports a press by the index it was given, so that the
 * sheet can hand the same function to all its buttons. It keeps no state and doesn't guard against
 * a second press; `ActionSheet` does that in its `choose`.
 */
import type { ReactNode } from 'react';
// eslint-disable-next-line own/phone-views -- the sheet hears one tap only, and colours what is under the finger
import { Pressable, type StyleProp, Text, type TextStyle, type ViewStyle } from 'react-native';

import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { MAX_FONT_SCALE } from './actionSheetStyles';

interface ActionSheetButtonProps {
  /**
   * Only a string gets test props and the one-line text with `textStyle`; any other node is drawn
   * as it is, and must bring its own style.
   */
  title: ReactNode;
  index: number;
  onPress?: (index: number) => void;
  buttonBoxStyle?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  /** Its colour under the finger. */
  buttonUnderlayColor?: string;
}

/**
 * The pressed colour comes last in the style list, so it wins over a background from
 * `buttonBoxStyle` while the finger is down.
 */
export const ActionSheetButton = ({
  title,
  index,
  onPress,
  buttonBoxStyle,
  textStyle,
  buttonUnderlayColor = globalStyles.buttonUnderlayColor,
}: ActionSheetButtonProps) => (
  <Pressable
    {...(typeof title === 'string' && testProps(title))}
    role="button"
    android_ripple={{ color: globalStyles.colorGray400 }}
    onPress={() => onPress?.(index)}
    style={({ pressed }) => [buttonBoxStyle, pressed && { backgroundColor: buttonUnderlayColor }]}
  >
    {typeof title === 'string' ? (
      <Text
        {...testProps('draftsbadge')}
        maxFontSizeMultiplier={MAX_FONT_SCALE}
        numberOfLines={1}
        style={textStyle}
      >
        {title}
      </Text>
    ) : (
      title
    )}
  </Pressable>
);
