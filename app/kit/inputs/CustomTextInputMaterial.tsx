/*
 * Draws a text field whose title floats while the field has the cursor or holds a text. Focus is
 * its only state; the text stays with the caller, through `value` and `onChangeText`. Props that
 * aren't taken out by name go on to the `TextInput`, after the test props made from the label, so
 * a given `testID` wins over those.
 */
import { useState } from 'react';
import {
  type StyleProp,
  StyleSheet,
  TextInput,
  type TextInputProps,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { noOutline, underTitle } from './fieldLooks';
import { FloatingTitle } from './FloatingTitle';

interface CustomTextInputMaterialProps extends Pick<
  TextInputProps,
  | 'value'
  | 'onChangeText'
  | 'textContentType'
  | 'inputMode'
  | 'autoCapitalize'
  | 'autoFocus'
  | 'onSubmitEditing'
  | 'readOnly'
  | 'testID'
> {
  label: string;
  error?: boolean;
  /**
   * Kept apart from the picked props because the field needs the event itself: the title sinks
   * back if there is no text, and the line goes from 2 to 1.
   */
  onBlur?: () => void;
  style?: StyleProp<ViewStyle>;
}

/** A filled text field with a line under it, for screens that are not made of cards. */
export function CustomTextInputMaterial({
  label,
  error = false,
  style,
  value,
  onBlur,
  ...input
}: CustomTextInputMaterialProps) {
  const [focused, setFocused] = useState(false);
  const { fontScale } = useWindowDimensions();
  // Title, text and line share this colour, so an error shows in all three.
  const color = error ? globalStyles.colorError : globalStyles.colorGray600;
  return (
    <View style={[styles.box, { borderBottomColor: color, borderBottomWidth: focused ? 2 : 1 }, style]}>
      <View>
        <FloatingTitle title={label} floats={focused || Boolean(value)} color={color} />
        <TextInput
          {...testProps(label)}
          {...input}
          value={value}
          onFocus={() => setFocused(true)}
          onBlur={() => {
            setFocused(false);
            onBlur?.();
          }}
          style={[styles.input, { color }, underTitle(fontScale, 2, 4), noOutline]}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    ...globalSS.bg_color_secondary,
    borderTopLeftRadius: 4,
    borderTopRightRadius: 4,
    paddingHorizontal: 12,
  },
  input: { minHeight: 56, paddingHorizontal: 0, fontSize: 16 },
});
