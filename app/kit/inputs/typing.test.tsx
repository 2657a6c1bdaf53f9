/*
 * Tests the typing fields through what their owners hear and what the fields show. Fields are
 * found by test id, which is their unit, title or label. Most tests type with `type` and let fake
 * time run with `pause`, since a text is reported when no key comes for a moment, or earlier when
 * the field is left. Alerts are read and answered through the platform's alert functions, so one
 * that a test leaves open stays in shared state.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { useState } from 'react';

import { Button } from '@/app/kit/controls/Button';
import { useAction } from '@/app/kit/hooks/useAction';
import { region } from '@/app/strings/decimalMark';
import { ColumnType } from '@/KorvaneLib/Database/columns';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { CustomTextInput } from './CustomTextInput';
import { DetailInputSection2 } from './DetailInputSection2';
import { QuantityField } from './QuantityField';
import { SearchBar } from './SearchBar';
import { WholeNumberRow } from './WholeNumberRow';

beforeEach(() => jest.useFakeTimers());

const type = (id: string, text: string) => fireEvent.changeText(screen.getByTestId(id), text);
/**
 * As long as `PAUSE` in `useSearchText`: a longer wait there needs a longer one here.
 */
const pause = () => act(() => void jest.advanceTimersByTime(400));

test('a number keeps its form while it is typed, and takes its normal one when the field is left', () => {
  const reported: unknown[] = [];
  const committed: unknown[] = [];
  // Set at each render, so that the test can change the value from outside the field.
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
  // No pause follows, so leaving the field has to report 2.7 by itself.
  type('Liters', '2.70');
  fireEvent(field, 'blur');
  expect(field.props.value).toBe('2.7');
  expect(reported).toEqual([2, 2.5, 2.7]);
  // Whoever saves when the field is left has the last number already.
  expect(committed.at(-1)).toBe(2.7);

  // The field still has the focus when its owner empties it: a change that isn't the field's own
  // report wins over the typed "3.".
  fireEvent(field, 'focus');
  type('Liters', '3.');
  pause();
  act(clear);
  expect(field.props.value).toBe('');
});

// Each row has the mark, the texts typed over "3", what is shown at the end and what `onTyped`
// heard. A lone point is heard as ''. A refused "-" empties the field, being a single character,
// while "3-" is ignored and not heard.
test.each([
  ['.', ['.', '.5'], '.5', ['', '.5']],
  [',', [',', ',5'], ',5', ['', '.5']],
  ['.', ['.', '..', '.a'], '.', ['']],
  ['.', ['3-', '4-'], '3', []],
  ['.', ['-', '4'], '4', ['', '4']],
])('where decimals follow a "%s", a quantity takes %j as %s', (decimalMark, keys, shown, heard) => {
  region.decimalMark = decimalMark;
  const onTyped = jest.fn();
  render(<QuantityField unit="Each" quantity="3" onTyped={onTyped} />);
  for (const text of keys) type('Each', text);
  // Put back before the expectations, so that a failed one can't leave the comma to later tests.
  // The shown text is already rendered.
  region.decimalMark = '.';
  expect(screen.getByTestId('Each').props.value).toBe(shown);
  expect(onTyped.mock.calls.flat()).toEqual(heard);
});

test('a save is not done with the former number when the typed one is refused', async () => {
  // The next test gets its fake timers back from `beforeEach`.
  jest.useRealTimers();
  const save = jest.fn();
  function Editor() {
    const [press] = useAction('Editor.save', save);
    return (
      <>
        <WholeNumberRow title="Days" value={30} onChange={() => undefined} />
        <Button text="Save" onPress={press} />
      </>
    );
  }
  render(<Editor />);
  type('Days', '12.5');
  await act(async () => {
    // Neither a blur nor a pause comes before this, so the touch itself has to make the field hand
    // on "12.5" and raise the alert.
    fireEvent(screen.getByTestId('Save'), 'pressIn', { nativeEvent: {} });
    fireEvent.press(screen.getByTestId('Save'));
  });
  act(() => answerAlert(currentAlert()!, null));
  // Lets waiting promises run, so that a save that was merely late would be noticed.
  await act(async () => {});
  expect(save).not.toHaveBeenCalled();

  // Once the alert is answered, a new press saves; the refused one isn't made up for.
  fireEvent.press(screen.getByTestId('Save'));
  await waitFor(() => expect(save).toHaveBeenCalled());
});

test.each([
  (onChange: (next: unknown) => void) => (
    <DetailInputSection2
      title="Made in"
      valueTypeLabel="Year"
      valueType={ColumnType.INTEGER}
      value={7}
      onValueChangedEvent={onChange}
    />
  ),
  (onChange: (next: unknown) => void) => <WholeNumberRow title="Year" value={7} onChange={onChange} />,
])('a field for whole numbers refuses a fraction, and its digits are never joined', (field) => {
  const stored: unknown[] = [];
  render(field((next) => stored.push(next)));
  // Typed without a pause, so "12" isn't stored on the way to "12.5". Were just the point refused,
  // the next digit would make it 125.
  for (const text of ['12', '12.', '12.5']) type('Year', text);
  pause();
  expect(currentAlert()?.message).toContain('12.5');
  act(() => answerAlert(currentAlert()!, null));
  // The field goes back to the stored 7, not to the 12 before the point.
  expect(screen.getByTestId('Year').props.value).toBe('7');
  type('Year', '12');
  pause();
  expect(stored).toEqual([12]);
});

test('a typed quantity stays until somebody else changes the stored one, or it could not be stored', async () => {
  const onCommitted = jest.fn().mockReturnValue(true);
  const field = (quantity: string) => (
    <QuantityField unit="Each" quantity={quantity} onCommitted={onCommitted} />
  );
  render(field('3'));
  const shown = () => screen.getByTestId('Each').props.value;
  // The async `act` also waits for the answer of `onCommitted`, which may be a promise.
  const leave = () => act(async () => void fireEvent(screen.getByTestId('Each'), 'blur'));

  type('Each', '2.50');
  screen.rerender(field('7'));
  expect(shown()).toBe('2.50');
  await leave();
  // The stored number comes back as 2.5, equal to what was typed, so the field keeps its "2.50".
  // The 10 after it is another number and replaces the text.
  screen.rerender(field('2.5'));
  expect(shown()).toBe('2.50');
  screen.rerender(field('10'));
  expect(shown()).toBe('10');

  // An answer of false drops the typed 4, and the stored 10 shows again.
  onCommitted.mockResolvedValue(false);
  type('Each', '4');
  await leave();
  expect(shown()).toBe('10');
});

test('a search is reported once the person pauses, and at once when it is cleared', () => {
  const reported: string[] = [];
  render(<SearchBar onTextChanged={(text) => reported.push(text)} />);
  type('searchbar', 'pu');
  type('searchbar', 'pump');
  pause();
  fireEvent.press(screen.getByTestId('clearsearchbar'));
  // A second pause shows that clearing left no timer to report again.
  pause();
  expect(reported).toEqual(['pump', '']);
});

test('a text that is too long is cut, between characters, and the person told', () => {
  const change = jest.fn();
  render(<CustomTextInput title="Name" maximumLength={4} onChangeText={change} />);
  // The emoji takes two UTF-16 units, so the text has length 5. A cut at 4 would split it, so it
  // goes as a whole.
  type('Name', 'abc😀');
  expect(change).toHaveBeenCalledWith('abc', 'Name');
  expect(currentAlert()?.message).toBe('Maximum length is 4');
});
