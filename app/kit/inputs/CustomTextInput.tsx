import { useEffect, useEffectEvent, useState } from 'react';
import {
  Platform,
  type StyleProp,
  StyleSheet,
  Text,
  TextInput,
  type TextStyle,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { shownNumber } from '@/app/strings/decimalMark';
import { FormRequiredView } from '@/app/kit/rows/FormRequiredView';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import { noOutline, underTitle } from './fieldLooks';
import { FloatingTitle } from './FloatingTitle';
import { validationForNumericValue, withDecimalPoint } from './numbers';

export interface CustomTextInputProps {
  /** Also the field's test id. */
  title?: string;
  /** The test id of a field whose title stands beside it. */
  name?: string;
  value?: string | null;
  isEditable?: boolean;
  onChangeText?: (text: string, title: string) => void;
  /** What may be typed: anything, or a number with two decimals. */
  keyboardType?: 'default' | 'numeric';
  /** With the keys for an address, and no capitals or corrections of the keyboard's own. */
  isEmail?: boolean;
  multiline?: boolean;
  style?: StyleProp<ViewStyle>;
  textInputStyle?: StyleProp<TextStyle>;
  /** Whether the title stays, above the text, once there is one. */
  showTitle?: boolean;
  /** A check of the caller's own, in place of those above. Its answer is shown. */
  textValidationFunction?: (title: string, text: string) => string;
  placeholder?: string;
  /** Called whenever the field is left, and once at the start: for callers that keep an edit until then. */
  focusLostEvent?: () => void;
  /** Called first when the field is left, so that `focusLostEvent` already sees what it changes. */
  onBlur?: () => void;
  /** Longer texts are cut. Fields for numbers take any length. */
  maximumLength?: number;
  /** Shows how many characters are asked for. */
  minimumLength?: number;
  /** Each new number shows the caller's value again. */
  valueChanged?: number;
  required?: boolean;
}

function cut(text: string, maximumLength: number): string {
  if (text.length <= maximumLength) return text;
  showAutoDismissAlert(
    translator('utils.alerts.title.invalidlength'),
    translator('utils.alerts.messages.invalidlength', { maximumLength }),
  );
  // Half a character would not survive its way to the server.
  return text.slice(0, maximumLength).replace(/[\uD800-\uDBFF]$/, '');
}

/** A text field that carries its title. */
export function CustomTextInput({
  title = '',
  name = title,
  value,
  isEditable = true,
  onChangeText,
  keyboardType = 'default',
  isEmail = false,
  multiline = false,
  style,
  textInputStyle,
  showTitle = true,
  textValidationFunction,
  placeholder,
  focusLostEvent,
  onBlur,
  maximumLength,
  minimumLength,
  valueChanged,
  required = false,
}: CustomTextInputProps) {
  const given = [value ?? '', title, valueChanged] as const;
  const [held, setHeld] = useState({ given, text: given[0] });
  if (held.given.some((part, index) => part !== given[index])) setHeld({ given, text: given[0] });
  const { text } = held;

  const [focused, setFocused] = useState(false);
  const left = useEffectEvent(() => focusLostEvent?.());
  useEffect(() => {
    if (!focused) left();
  }, [focused]);

  const accepted = (typed: string): string => {
    if (textValidationFunction) return textValidationFunction(title, typed);
    if (keyboardType === 'numeric') return validationForNumericValue(typed);
    return maximumLength === undefined ? typed : cut(typed, maximumLength);
  };
  const change = (typed: string) => {
    const next = accepted(keyboardType === 'numeric' ? withDecimalPoint(typed) : typed);
    setHeld({ given, text: next });
    onChangeText?.(next, title);
  };

  const { fontScale } = useWindowDimensions();
  const floats = showTitle && (focused || text !== '');
  const isTitleInside = !floats && text === '' && title !== '';
  return (
    <View style={[styles.box, style]}>
      {title && (floats || isTitleInside) ? (
        <FloatingTitle
          title={title}
          floats={floats}
          badge={required && text === '' ? <FormRequiredView visible /> : null}
        />
      ) : null}
      <TextInput
        {...testProps(name)}
        value={keyboardType === 'numeric' ? shownNumber(text) : text}
        onChangeText={change}
        onFocus={() => setFocused(true)}
        onBlur={() => {
          onBlur?.();
          setFocused(false);
        }}
        editable={isEditable}
        keyboardType={keyboardType}
        {...(isEmail && emailKeyboard)}
        multiline={multiline}
        placeholder={isTitleInside ? undefined : placeholder}
        placeholderTextColor={globalStyles.colorGray700}
        style={[
          styles.input,
          // A tap on the title is a tap on the field.
          underTitle(fontScale, 4, 6, multiline),
          isEditable ? globalSS.color_black : globalSS.color_label_disabled,
          noOutline,
          multiline && growing,
          textInputStyle,
        ]}
      />
      <View style={[styles.line, focused && globalSS.bg_color_action]} />
      {minimumLength ? (
        <Text
          style={[
            globalSS.fs2,
            globalSS.pb4,
            text.length < minimumLength ? globalSS.color_error : globalSS.color_label_secondary,
          ]}
        >
          {translator('utils.input.minimumlength', { count: minimumLength })}
        </Text>
      ) : null}
    </View>
  );
}

const emailKeyboard = { keyboardType: 'email-address', autoCapitalize: 'none', autoCorrect: false } as const;

/** A phone's input grows with its text by itself. */
const growing = Platform.OS === 'web' ? ({ fieldSizing: 'content' } as TextStyle) : undefined;

const styles = StyleSheet.create({
  // Takes the free room of its parent, yet never less than its text needs.
  box: { flexGrow: 1, flexShrink: 1, minHeight: 54, justifyContent: 'flex-end' },
  line: { height: 2 },
  input: {
    ...globalSS.fs3,
    minHeight: 52,
    paddingHorizontal: 0,
    textAlignVertical: 'top',
  },
});
