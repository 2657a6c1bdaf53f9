/*
 * Draws a text field whose keyboard, extra button and error line depend on the component's input
 * type. Typing, the sign button and a scanned VIN all end in the `onChangeText` of
 * `useTypedAnswer`, so they reach the form by one path. The scanner window is mounted only while a
 * VIN is being scanned.
 */
import { useState } from 'react';
import { StyleSheet, type KeyboardTypeOptions } from 'react-native';

import { FormComponentType } from '@/app/constants/formQuestions';
import { Images } from '@/app/constants/images';
import { textOf } from '@/app/forms/engine/answers';
import { InputFormComponentType } from '@/app/forms/engine/template';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { Row } from '@/app/kit/layouts/boxes';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { textsOf, translator } from '@/app/strings/translator';
import {
  AnswerField,
  ErrorLine,
  fieldRow,
  FormInputScanButton,
  QuestionLabel,
  useTypedAnswer,
} from './controls';
import type { QuestionProps } from './QuestionProps';
import { ScannerWindow, vinIn } from './scanning';

const text = textsOf('scenes.forms.questions.forminputview');

const { EMAIL, NUMBER, VIN } = InputFormComponentType;

/**
 * Null, undefined and types without a keyboard of their own, VIN among them, get the default one.
 */
function keyboardOf(inputType: string | null | undefined): KeyboardTypeOptions {
  if (inputType === EMAIL) return 'email-address';
  return inputType === NUMBER ? 'decimal-pad' : 'default';
}

/** Free text, an e-mail address, a number or a VIN. What doesn't fit is taken as typed, and marked. */
export function FormInputView({
  form,
  component,
  label,
  formItem,
  required,
  readOnly,
  validationError,
}: QuestionProps) {
  const multiline = component.type === FormComponentType.TEXTAREA;
  // A text area drops its input type, even if the template gives one. It therefore gets no sign
  // button, no scan button and no e-mail or number error.
  const inputType = multiline ? null : component.inputType;
  const field = useTypedAnswer(
    textOf(formItem.value),
    (value) => form.updateItem(component, { value }),
    inputType === NUMBER,
  );
  const [isScanning, setIsScanning] = useState(false);

  // Offered because a decimal pad may have no minus key. "5" becomes "-5", and the next tap makes
  // it "5" again. An empty field stays empty, since a lone minus would be no number.
  const toggleSign = () => {
    const { value, onChangeText } = field;
    if (value !== '') onChangeText(value.startsWith('-') ? value.slice(1) : `-${value}`);
  };
  // The window closes after the first read, whatever was read. If `vinIn` finds nothing in the
  // code, the earlier answer stays as it was.
  const scanned = (code: string) => {
    setIsScanning(false);
    const vin = vinIn(code);
    if (vin) field.onChangeText(vin);
  };

  // The error lines wait for `validationError`, so a half-typed address or number isn't marked
  // before a check has failed. Other input types show no error line of their own here.
  return (
    <>
      <QuestionLabel label={label} required={required} />
      <Row style={fieldRow.row}>
        {inputType === NUMBER ? (
          <Pressable
            aria-label={translator('spoken.changesign')}
            disabled={readOnly}
            onPress={preventDoubleTap(toggleSign)}
            style={styles.sign}
          >
            <Icon
              name={Images.PLUS_MINUS_VARIANT}
              size={28}
              color={readOnly ? globalStyles.colorDisabled : globalStyles.colorAction}
            />
          </Pressable>
        ) : null}
        <AnswerField
          {...field}
          id={`${label}-TextInput`}
          editable={!readOnly}
          multiline={multiline}
          placeholder={component.placeholder}
          keyboardType={keyboardOf(inputType)}
          autoCapitalize={inputType === EMAIL ? 'none' : undefined}
          style={fieldRow.field}
        />
        {inputType === VIN ? (
          <FormInputScanButton readOnly={readOnly} onPress={() => setIsScanning(true)} />
        ) : null}
      </Row>
      {validationError && inputType === EMAIL ? (
        <ErrorLine id="invalidEmail" text={text('invalidemail')} />
      ) : null}
      {validationError && inputType === NUMBER ? (
        <ErrorLine id="invalidNumber" text={text('invalidnumber')} />
      ) : null}
      {isScanning ? (
        <ScannerWindow
          onScanSuccess={({ data }) => scanned(data)}
          onScanCancel={() => setIsScanning(false)}
        />
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  sign: { borderWidth: 1, borderRadius: 6, borderColor: globalStyles.colorGray400 },
});
