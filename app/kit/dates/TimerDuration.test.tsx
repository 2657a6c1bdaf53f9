/*
 * Drives `TimerDuration` through the native Android picker: each row of the table is a series of
 * picks on one mounted component, fed to the mocked dialog one after another. `Editor` plays the
 * parent, storing what `updateTime` sends and passing it back as props, since the component
 * remembers a pushed end between picks.
 */
import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import dayjs from 'dayjs';
import { useState } from 'react';

import { TimerDuration } from './TimerDuration';
import type { TimeSpan } from './timeSpan';

const at = (time: string) => dayjs(`2024-05-14T${time}`);

test.each([
  [['Start 20:30', 'Start 08:30'], '08:30 15:07'],
  [['Start 20:30', 'Start 21:45', 'Start 08:30'], '08:30 15:07'],
  [['Start 20:30', 'Start 19:00'], '19:00 20:00'],
  // This end somebody has picked.
  [['Start 20:30', 'End 22:00', 'Start 08:30'], '08:30 22:00'],
])('the end that a later start has pushed away comes back: %j', (picks, expected) => {
  // Reassigned on each render of `Editor`, so the final check reads the span that the parent
  // holds.
  let shown: TimeSpan = { start: at('07:30'), end: at('15:07') };
  function Editor() {
    const [span, setSpan] = useState(shown);
    shown = span;
    return <TimerDuration startMmt={span.start} endMmt={span.end} updateTime={setSpan} />;
  }
  render(<Editor />);
  for (const [side, time] of picks.map((pick) => pick.split(' '))) {
    fireEvent.press(screen.getByTestId(`${side} Time`));
    // The latest call belongs to the field just pressed.
    const [dialog] = jest.mocked(DateTimePickerAndroid.open).mock.lastCall!;
    act(() => dialog.onValueChange?.({ nativeEvent: { timestamp: 0, utcOffset: 0 } }, at(time!).toDate()));
  }
  expect([shown.start, shown.end].map((time) => time.format('HH:mm')).join(' ')).toBe(expected);
});
