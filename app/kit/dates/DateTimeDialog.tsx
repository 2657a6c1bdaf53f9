import DateTimePicker from '@react-native-community/datetimepicker';

import { pickedDateTime, type PickerMode } from './pickedDateTime';

export interface DateTimeDialogProps {
  value: Date;
  mode: PickerMode;
  minimumDate?: Date;
  maximumDate?: Date;
  /** Null when the dialog was left without an answer. */
  onAnswer: (date: Date | null) => void;
}

/** The phone's dialog for a date or a time, open for as long as it is drawn. */
export const DateTimeDialog = ({ value, mode, onAnswer, ...limits }: DateTimeDialogProps) => (
  <DateTimePicker
    {...limits}
    value={value}
    mode={mode}
    is24Hour={false}
    onValueChange={(_event, date) => onAnswer(pickedDateTime(value, date, mode))}
    onDismiss={() => onAnswer(null)}
  />
);
