/*
 * Checks that the dialog opens once and still calls the newest handler, by drawing it twice with
 * different handlers and then answering in the phone's place.
 */
import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import { render } from '@testing-library/react-native';

import { DateTimeDialog } from './DateTimeDialog';

test('a screen that is drawn anew leaves its open dialog alone, and gets the answer', () => {
  const [before, now] = [jest.fn(), jest.fn()];
  const opened = new Date(2024, 2, 5, 14, 30);
  const view = render(<DateTimeDialog value={opened} mode="date" onAnswer={before} />);
  view.rerender(<DateTimeDialog value={opened} mode="date" onAnswer={now} />);
  expect(DateTimePickerAndroid.open).toHaveBeenCalledTimes(1);

  // These handlers were made at the first drawing, when the answer still went to the first mock.
  const [dialog] = jest.mocked(DateTimePickerAndroid.open).mock.lastCall!;
  dialog.onValueChange?.({ nativeEvent: { timestamp: 0, utcOffset: 0 } }, new Date(2024, 2, 7));
  // The picked day arrives at midnight, and the answer keeps the 14:30 of the opened value.
  expect(now).toHaveBeenCalledWith(new Date(2024, 2, 7, 14, 30));
  expect(before).not.toHaveBeenCalled();
});
