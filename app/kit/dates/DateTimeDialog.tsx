import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import { useEffect, useEffectEvent } from 'react';

import { pickedDateTime, type PickerMode } from './pickedDateTime';

export interface DateTimeDialogProps {
  value: Date;
  mode: PickerMode;
  minimumDate?: Date;
  maximumDate?: Date;
  /** The time stands for hours and minutes, and has no morning or afternoon. */
  isDuration?: boolean;
  /** Null when the dialog was left without an answer. */
  onAnswer: (date: Date | null) => void;
}

/** The phone's dialog for a date or a time, open for as long as it is drawn. */
export function DateTimeDialog({
  value,
  mode,
  isDuration = false,
  onAnswer,
  ...limits
}: DateTimeDialogProps) {
  const answer = useEffectEvent(onAnswer);
  const open = useEffectEvent(() =>
    DateTimePickerAndroid.open({
      ...limits,
      value,
      mode,
      is24Hour: isDuration,
      display: isDuration ? 'spinner' : 'default',
      onValueChange: (_event, date) => answer(pickedDateTime(value, date, mode)),
      onDismiss: () => answer(null),
    }),
  );
  // Once: opened again with each drawing of the screen beneath, it would forget what is being picked.
  useEffect(() => {
    open();
    return () => void DateTimePickerAndroid.dismiss(mode);
  }, [mode]);
  return null;
}
