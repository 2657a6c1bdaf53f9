import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { currentAlert } from '@/platform/alerts';
import { CustomTextInput } from './CustomTextInput';
import { DetailInputSection2 } from './DetailInputSection2';
import { SearchBar } from './SearchBar';

beforeEach(() => jest.useFakeTimers());

const type = (id: string, text: string) => fireEvent.changeText(screen.getByTestId(id), text);
const pause = () => act(() => void jest.advanceTimersByTime(400));

test('a number keeps its form while it is typed, and takes its normal one when the field is left', () => {
  const reported: unknown[] = [];
  const committed: unknown[] = [];
  let clear!: () => void;
  function Row() {
    const [value, setValue] = useState<string | number | null>(null);
    clear = () => setValue(null);
    return (
      <DetailInputSection2
        title="Oil"
        valueTypeLabel="Liters"
        value={value}
        onValueChangedEvent={(next) => {
          reported.push(next);
          setValue(next);
        }}
        focusLostEvent={() => committed.push(value)}
      />
    );
  }
  render(<Row />);
  const field = screen.getByTestId('Liters');
  fireEvent(field, 'focus');
  type('Liters', '2.');
  pause();
  expect(field.props.value).toBe('2.');
  type('Liters', '2.50');
  pause();
  expect(field.props.value).toBe('2.50');
  type('Liters', '2.70');
  fireEvent(field, 'blur');
  expect(field.props.value).toBe('2.7');
  expect(reported).toEqual([2, 2.5, 2.7]);
  // Whoever saves when the field is left has the last number already.
  expect(committed.at(-1)).toBe(2.7);

  fireEvent(field, 'focus');
  type('Liters', '3.');
  pause();
  act(clear);
  expect(field.props.value).toBe('');
});

test('a search is reported once the person pauses, and at once when it is cleared', () => {
  const reported: string[] = [];
  render(<SearchBar onTextChanged={(text) => reported.push(text)} />);
  type('searchbar', 'pu');
  type('searchbar', 'pump');
  pause();
  fireEvent.press(screen.getByTestId('clearsearchbar'));
  pause();
  expect(reported).toEqual(['pump', '']);
});

test('a text that is too long is cut, between characters, and the person told', () => {
  const change = jest.fn();
  render(<CustomTextInput title="Name" maximumLength={4} onChangeText={change} />);
  type('Name', 'abc😀');
  expect(change).toHaveBeenCalledWith('abc', 'Name');
  expect(currentAlert()?.message).toBe('Maximum length is 4');
});
