/*
 * Shows a date or time as pressable text and opens the dialog for it. The dialog exists while a
 * date is held in state, and its answer goes to the parent as a Dayjs. The shown text comes from
 * the parent's value, so it changes when the parent passes the new one.
 */
import dayjs, { type Dayjs } from 'dayjs';
import { useState } from 'react';

import { InputTypes } from '@/app/constants/inputs';
import { Pressable } from '@/app/kit/controls/Pressable';
import { testProps } from '@/app/kit/tokens/testProps';
import { DateTimeDialog } from './DateTimeDialog';
import { type DateInputType, dateText, DetailSectionDate } from './DetailSectionDate';
import { dateOf } from './pickedDateTime';

export interface DetailSectionDateTimePickerProps {
  dateOrTime?: Dayjs | null;
  inputType?: DateInputType;
  /**
   * Not called when the dialog is left without an answer.
   */
  onValueChangedEvent?: (dateOrTime: Dayjs) => void;
  minDate?: dayjs.ConfigType;
  maxDate?: dayjs.ConfigType;
  disabled?: boolean;
  error?: boolean;
  accessibilityLabel?: string;
}

/** A date or a time that opens a dialog to pick another one. */
export function DetailSectionDateTimePicker({
  dateOrTime,
  inputType = InputTypes.DATE,
  onValueChangedEvent,
  minDate,
  maxDate,
  disabled = false,
  error,
  accessibilityLabel,
}: DetailSectionDateTimePickerProps) {
  // Null means closed. The value is taken at the press, or the present moment if there is none,
  // and stays the same object while the dialog is open, even if the parent's value changes
  // meanwhile.
  const [opened, setOpened] = useState<Date | null>(null);
  return (
    <>
      <Pressable
        {...testProps(accessibilityLabel)}
        accessibilityValue={{ text: dateText(dateOrTime, inputType) }}
        disabled={disabled}
        onPress={() => setOpened((dateOrTime ?? dayjs()).toDate())}
      >
        <DetailSectionDate dateOrTime={dateOrTime} inputType={inputType} disabled={disabled} error={error} />
      </Pressable>
      {opened ? (
        <DateTimeDialog
          value={opened}
          mode={inputType === InputTypes.TIME ? 'time' : 'date'}
          minimumDate={dateOf(minDate)}
          maximumDate={dateOf(maxDate)}
          onAnswer={(date) => {
            // Closes after an answer and after a dismissal alike, since the dialog stays for as
            // long as it is drawn.
            setOpened(null);
            if (date) onValueChangedEvent?.(dayjs(date));
          }}
        />
      ) : null}
    </>
  );
}
