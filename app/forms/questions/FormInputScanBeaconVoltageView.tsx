/*
 * Turns a beacon's code into a voltage and stores it as text in the form's answer. A scanned code
 * and one typed in the first field both go to `useOneScan`, whose handler asks the server for the
 * beacon's ID and then listens for that beacon. The second field writes to the same answer without
 * any lookup. `asked` ties the running lookup to the cancel button.
 */
import { useRef, useState } from 'react';

import { textOf } from '@/app/forms/engine/answers';
import { Button } from '@/app/kit/controls/Button';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { attempt } from '@/app/kit/hooks/useAction';
import { Row } from '@/app/kit/layouts/boxes';
import { SaveModal } from '@/app/kit/windows/SaveModal';
import { textsOf } from '@/app/strings/translator';
import { BeaconScanner } from '@/app/widgets/scanner/BeaconScanner';
import Korvane from '@/KorvaneLib/server/Korvane';
import { AnswerField, fieldRow, FormInputScanButton, QuestionLabel, useTypedAnswer } from './controls';
import type { QuestionProps } from './QuestionProps';
import { useOneScan } from './scanning';

const text = textsOf('scenes.forms.questions.forminputview');

/** The voltage of a beacon's battery: heard from the beacon whose code is scanned or typed, or typed itself. */
export function FormInputScanBeaconVoltageView({
  form,
  component,
  label,
  formItem,
  required,
  readOnly,
}: QuestionProps) {
  // The last argument is the one that FormInputView sets for number questions.
  const field = useTypedAnswer(
    textOf(formItem.value),
    (value) => form.updateItem(component, { value }),
    true,
  );
  // The code is kept only here and isn't written to the form, so it is gone once the question
  // unmounts.
  const [beaconCode, setBeaconCode] = useState('');
  const [isListening, setIsListening] = useState(false);
  // Marks the lookup that still counts. It is a ref because the handler has to see the current
  // value after its awaits, not the one from its own render.
  const asked = useRef<object>(null);

  const scanner = useOneScan(component, async (code) => {
    // A new empty object equals no other one, so each lookup can tell itself from later ones and
    // from the null that `cancel` leaves.
    const lookup = (asked.current = {});
    setBeaconCode(code);
    setIsListening(true);
    await attempt('FormInputScanBeaconVoltageView.listen', async () => {
      const { formSubmissionID, formTemplateID } = form.submission;
      // Without the server, the printed code may be what the beacon sends.
      const sent = await Korvane.getBeaconID(code, formSubmissionID, formTemplateID ?? '').catch(() => null);
      // The server may answer long after the person has given up.
      if (asked.current !== lookup) return;
      // `||` falls back to the code both when the request failed, which gives null, and when the
      // server answered with an empty string.
      const voltage = await BeaconScanner.scan(sent || code);
      // Given up, or without a radio: what was answered before stays.
      if (voltage !== null) form.updateItem(component, { value: String(voltage) });
    });
    // A lookup that has been replaced or cancelled must not hide the window of the one that came
    // after it.
    if (asked.current === lookup) setIsListening(false);
  });
  // The mark is cleared so that a late server answer returns before any listening starts.
  // Listening that has already begun is ended by `stopScan`.
  const cancel = () => {
    asked.current = null;
    setIsListening(false);
    BeaconScanner.stopScan(true);
  };

  return (
    <>
      <QuestionLabel label={label} required={required} />
      <Row style={fieldRow.row}>
        <AnswerField
          id={`${label}-TextInput`}
          value={beaconCode}
          onChangeText={setBeaconCode}
          editable={!readOnly}
          placeholder={text('beaconid')}
          autoCapitalize="none"
          style={fieldRow.field}
        />
        {beaconCode === '' || readOnly ? null : (
          <Button
            text={text('lookup')}
            showCardStyle={false}
            onPress={preventDoubleTap(() => scanner.take(beaconCode))}
          />
        )}
        <FormInputScanButton readOnly={readOnly} onPress={scanner.open} />
      </Row>
      <AnswerField
        {...field}
        id={`${label}-TextInput`}
        editable={!readOnly}
        keyboardType="numeric"
        placeholder={component.placeholder}
      />
      {scanner.windows}
      <SaveModal saving={isListening} cancelPressed={cancel} />
    </>
  );
}
