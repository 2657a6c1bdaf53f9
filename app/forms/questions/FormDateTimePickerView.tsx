/*
 * Answers a question with a date or a time, kept in the form as formatted text. Pressing the row
 * sets `start`, which opens the dialog; its answer closes the dialog and, if there is a date,
 * updates the form.
 */
import dayjs from 'dayjs';
import { useState } from 'react';
import { Text, View } from 'react-native';

import { patternOf, readDateTime, textOf } from '@/app/forms/engine/answers';
import { InputType } from '@/app/forms/engine/template';
import { Pressable } from '@/app/kit/controls/Pressable';
import { DateTimeDialog } from '@/app/kit/dates/DateTimeDialog';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import { QuestionLabel, valueRow } from './controls';
import type { QuestionProps } from './QuestionProps';

export function FormDateTimePickerView({
  form,
  component,
  label,
  formItem,
  required,
  readOnly,
}: QuestionProps) {
  // Any input type other than time is treated as a date. Reading and writing the text must use the
  // same mode, because it selects the pattern.
  const mode = component.inputType === InputType.TIME ? InputType.TIME : InputType.DATE;
  const value = textOf(formItem.value);
  // Null means closed. Otherwise it is the moment the dialog opens with: the stored answer, or now
  // if that can't be read.
  const [start, setStart] = useState<Date | null>(null);
  // A null answer closes the dialog and keeps the earlier value.
  const answered = (date: Date | null) => {
    setStart(null);
    if (date) form.updateItem(component, { value: dayjs(date).format(patternOf(mode)) });
  };
  return (
    <>
      <Pressable
        aria-label={label}
        accessibilityValue={{ text: value }}
        disabled={readOnly}
        onPress={() => setStart((readDateTime(value, mode) ?? dayjs()).toDate())}
        style={valueRow.row}
      >
        <View style={valueRow.label}>
          <QuestionLabel label={label} required={required && value === ''} />
        </View>
        <Text
          {...testProps(`${label}-DateTimePicker`)}
          style={[globalSS.fs3, readOnly ? globalSS.color_Gray700 : globalSS.color_action]}
        >
          {value ||
            (readOnly ? '' : translator(mode === InputType.TIME ? 'global.selecttime' : 'global.selectdate'))}
        </Text>
      </Pressable>
      {start ? <DateTimeDialog value={start} mode={mode} onAnswer={answered} /> : null}
    </>
  );
}
