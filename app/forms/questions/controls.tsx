/*
 * Holds the parts that questions are built from: label, error line, text field, scan button and
 * row styles. A keystroke in an `AnswerField` goes to `useTypedAnswer`, which shows it at once and
 * hands it to a pending write. After the pause, or when the field is left, the text is written as
 * the answer and the field shows the answer again.
 */
import { useState } from 'react';
import { StyleSheet, Text, TextInput, type TextInputProps } from 'react-native';

import { shownNumber } from '@/app/strings/decimalMark';
import { Images } from '@/app/constants/images';
import { Button } from '@/app/kit/controls/Button';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { usePendingWrite } from '@/app/kit/hooks/usePendingWrite';
import { withDecimalPoint } from '@/app/kit/inputs/numbers';
import { FormRequiredView } from '@/app/kit/rows/FormRequiredView';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';

export const QuestionLabel = ({ label, required }: { label: string; required: boolean }) => (
  <FormRequiredView visible={required} accessibilityLabel={`${label}-ReqView`}>
    <Text {...testProps(label)} style={[globalSS.fs3, globalSS.flex_shrink1]}>
      {label}
    </Text>
  </FormRequiredView>
);

export const ErrorLine = ({ text, id }: { text: string; id?: string }) => (
  <Text testID={id} role="alert" style={[globalSS.fs2point5, globalSS.color_error]}>
    {text}
  </Text>
);

/** Milliseconds without typing after which a text becomes the answer. */
const PAUSE = 300;

/** The text of a field, which runs ahead of its answer while somebody types. Spread it onto an `AnswerField`. */
export function useTypedAnswer(answer: string, write: (text: string) => void, isNumber = false) {
  // Null means that nothing is being typed, so the answer is shown. An emptied field holds ''
  // instead, which `??` keeps: with the answer "abc" deleted, the field stays empty and doesn't
  // jump back to "abc".
  const [typed, setTyped] = useState<string | null>(null);
  // The answer is written before the typed text is dropped. The other way round, the field could
  // fall back to the old answer.
  const pending = usePendingWrite((text: string) => {
    write(text);
    setTyped(null);
  }, PAUSE);
  return {
    value: isNumber ? shownNumber(typed ?? answer) : (typed ?? answer),
    onChangeText: (keyed: string) => {
      // A number is held and written as `withDecimalPoint` gives it, and passes through
      // `shownNumber` for display alone.
      const text = isNumber ? withDecimalPoint(keyed) : keyed;
      setTyped(text);
      pending.change(text);
    },
    // Leaving the field writes at once what would otherwise wait for the rest of the 300 ms.
    onBlur: () => void pending.flush(),
  };
}

/**
 * A placeholder may be null here, which `TextInput` doesn't take in its types; it is passed on as
 * undefined.
 */
interface AnswerFieldProps extends Omit<TextInputProps, 'placeholder'> {
  id: string;
  placeholder?: string | null;
}

/**
 * The order of the props matters: those after `input` win over the caller's, so `numberOfLines` is
 * 5 or 1 whatever is passed. The caller's `style` comes last and can override the field's own.
 */
export const AnswerField = ({
  id,
  placeholder,
  multiline,
  editable = true,
  style,
  ...input
}: AnswerFieldProps) => (
  <TextInput
    {...testProps(id)}
    {...input}
    editable={editable}
    multiline={multiline}
    numberOfLines={multiline ? 5 : 1}
    placeholder={placeholder ?? undefined}
    placeholderTextColor={globalStyles.colorGray600}
    style={[styles.field, multiline && styles.lines, !editable && styles.fixed, style]}
  />
);

interface FormInputScanButtonProps {
  buttonText?: string;
  onPress: () => void;
  /** Takes no press. */
  readOnly?: boolean;
}

/**
 * The handler is called without the press event, so a caller's optional parameter can't receive it
 * by accident. `fieldRow` stands further down, which works because it is read when the button is
 * drawn, not when the module loads.
 */
export const FormInputScanButton = ({
  buttonText = translator('scenes.forms.questions.forminputview.scan'),
  onPress,
  readOnly = false,
}: FormInputScanButtonProps) => (
  <Button
    text={buttonText}
    iconName={Images.QRCODE_SCAN}
    disabled={readOnly}
    style={fieldRow.button}
    onPress={readOnly ? undefined : preventDoubleTap(() => onPress())}
  />
);

/** For a row of a field and its buttons. */
export const fieldRow = StyleSheet.create({
  // With large letters, the buttons stand in a line of their own.
  row: { gap: 8, flexWrap: 'wrap' },
  field: { flex: 1, minWidth: 80 },
  button: { borderWidth: 1, borderColor: globalStyles.colorGray300 },
});

/** For a question that is one row, with its answer at the right. The room for the finger reaches into the frame's. */
export const valueRow = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, marginVertical: -8, paddingVertical: 4 },
  label: { flexGrow: 1, flexShrink: 1 },
});

/**
 * `lines` and `fixed` are applied after `field` and replace parts of it: a field of several lines
 * is at least 100 high instead of `TOUCH_SIZE`, with its text starting at the top.
 */
const styles = StyleSheet.create({
  field: {
    ...globalSS.fs3,
    ...globalSS.color_label_primary,
    minHeight: TOUCH_SIZE,
    paddingHorizontal: 10,
    paddingVertical: 8,
    borderWidth: 1,
    borderRadius: 6,
    borderColor: globalStyles.colorGray400,
    backgroundColor: globalStyles.colorWhite,
  },
  lines: { minHeight: 100, textAlignVertical: 'top' },
  fixed: { borderColor: globalStyles.colorGray200, backgroundColor: globalStyles.colorGray100 },
});
