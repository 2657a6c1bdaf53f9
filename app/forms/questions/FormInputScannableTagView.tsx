/*
 * Takes one code by typing or by scanning. Typed text goes straight into the form's answer, while
 * a scanned code passes through `takeCode`, which may turn it down and so lead to another scan.
 * The error line is worked out from the stored answer on each render, so it goes away as soon as
 * the answer fits.
 */
import { textOf } from '@/app/forms/engine/answers';
import { isInputInvalid } from '@/app/forms/engine/validateForm';
import { Row } from '@/app/kit/layouts/boxes';
import { SaveModal } from '@/app/kit/windows/SaveModal';
import { translator } from '@/app/strings/translator';
import {
  AnswerField,
  ErrorLine,
  fieldRow,
  FormInputScanButton,
  QuestionLabel,
  useTypedAnswer,
} from './controls';
import type { QuestionProps } from './QuestionProps';
import { useOneScan, useScannedAnswer } from './scanning';

/** One code. A scanned one that doesn't fit the pattern is refused; a typed one is taken, and marked. */
export function FormInputScannableTagView({
  form,
  component,
  label,
  formItem,
  required,
  readOnly,
}: QuestionProps) {
  const field = useTypedAnswer(textOf(formItem.value), (value) => form.updateItem(component, { value }));
  // `takeCode` gets no second argument below, as the code alone is the whole answer. The
  // continuous scan passes its joined list there.
  const [takeCode, isLookingUp] = useScannedAnswer(form, component);
  // The result is awaited before `isAccepted` is read; only a refusal opens the next scan.
  const scanner = useOneScan(component, async (code, scanAgain) => {
    if (!(await takeCode(code)).isAccepted) scanAgain();
  });
  return (
    <>
      <QuestionLabel label={label} required={required} />
      {isInputInvalid(component, formItem.value) ? (
        <ErrorLine text={translator('scenes.forms.questions.forminputview.doesnotmatchregex')} />
      ) : null}
      <Row style={fieldRow.row}>
        <AnswerField
          {...field}
          id={`${label}-TextInput`}
          editable={!readOnly}
          placeholder={component.placeholder}
          style={fieldRow.field}
        />
        <FormInputScanButton readOnly={readOnly} onPress={scanner.open} />
      </Row>
      {scanner.windows}
      <SaveModal saving={isLookingUp} />
    </>
  );
}
