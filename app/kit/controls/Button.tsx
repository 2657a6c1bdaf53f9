import {
  type GestureResponderEvent,
  type StyleProp,
  StyleSheet,
  Text,
  View,
  type ViewStyle,
} from 'react-native';

import { IconSizes } from '@/app/constants/images';
import { useReadyHandler } from '@/app/kit/hooks/useAfterTyping';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
import { testProps } from '@/app/kit/tokens/testProps';
import { Icon } from './Icon';
import { Pressable } from './Pressable';

/** The secondary one does what its page is for. As a card, it is filled. */
export const ButtonTypes = { PRIMARY: 'primary', SECONDARY: 'secondary', ERROR: 'error' } as const;

export type ButtonType = (typeof ButtonTypes)[keyof typeof ButtonTypes];

interface ButtonProps {
  /** Where the text alone would not tell it apart. */
  testID?: string;
  /** Without one the button shows its icon alone. */
  text?: string;
  buttonType?: ButtonType | null;
  onPress?: (event: GestureResponderEvent) => void;
  /** Changes the looks only, so that a press may tell why it can't be done. Give no `onPress` to block it. */
  disabled?: boolean;
  /** A raised card (the default), or a bare label. */
  showCardStyle?: boolean;
  iconName?: string;
  iconOnLeft?: boolean;
  style?: StyleProp<ViewStyle>;
}

function labelColor(buttonType: ButtonProps['buttonType'], disabled: boolean, card: boolean): string {
  // On the grey face a label of the same grey could not be read.
  if (disabled) return card ? globalStyles.colorGray700 : globalStyles.colorDisabled;
  if (buttonType === ButtonTypes.ERROR) return globalStyles.colorError;
  if (buttonType === ButtonTypes.SECONDARY && card) return globalStyles.colorWhite;
  return globalStyles.colorAction;
}

function faceColor(buttonType: ButtonProps['buttonType'], disabled: boolean) {
  if (disabled) return globalSS.buttonDisabledColor;
  return buttonType === ButtonTypes.SECONDARY ? globalSS.buttonSecondaryColor : globalSS.buttonPrimaryColor;
}

export function Button({
  testID,
  text,
  buttonType,
  onPress,
  disabled = false,
  showCardStyle = true,
  iconName,
  iconOnLeft = true,
  style,
}: ButtonProps) {
  const press = useReadyHandler(onPress, { main: buttonType === ButtonTypes.SECONDARY });
  const color = labelColor(buttonType, disabled, showCardStyle);
  const icon = iconName ? (
    <Icon
      name={iconName}
      size={IconSizes.SMALL}
      color={color}
      style={text ? (iconOnLeft ? globalSS.pr4 : globalSS.pl4) : undefined}
    />
  ) : null;
  return (
    <Pressable
      {...testProps(testID ?? text)}
      accessibilityValue={testID && text ? { text } : undefined}
      onPress={onPress && press}
      disabled={!onPress}
      // Large letters must not push it off the screen, or its neighbour in a row.
      style={[globalSS.flex_shrink1, showCardStyle && globalSS.buttonCard, style]}
    >
      <View style={[globalSS.button, styles.face, showCardStyle && faceColor(buttonType, disabled)]}>
        {iconOnLeft ? icon : null}
        {text ? (
          <Text
            style={[
              globalSS.buttonText,
              globalSS.fw_bold,
              globalSS.text_center,
              globalSS.flex_shrink1,
              { color },
            ]}
          >
            {text}
          </Text>
        ) : null}
        {iconOnLeft ? null : icon}
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  face: { alignItems: 'center', minHeight: TOUCH_SIZE },
});
