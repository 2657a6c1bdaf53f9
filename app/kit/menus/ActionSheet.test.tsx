/*
 * Drives the sheet with fake timers to check which index it reports, when, and how often, and
 * compares the computed height with a sum of parts. Presses and the back key only start the way
 * out; the report comes once the timers have been moved on.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Modal } from 'react-native';

import { ActionSheet } from './ActionSheet';
import { actionSheetStyles, contentHeight, hairlineWidth } from './actionSheetStyles';

beforeEach(() => jest.useFakeTimers());

/**
 * 300 ms outlast both the 250 ms of the way in and the 200 ms of the way out, so one call finishes
 * either.
 */
const slide = () => act(() => void jest.advanceTimersByTime(300));
const back = () => fireEvent(screen.UNSAFE_getByType(Modal), 'requestClose');

test('tells the first choice, once, and only when the sheet has gone', () => {
  const onPress = jest.fn();
  render(<ActionSheet options={['New', 'Cancel', 'Recent']} cancelButtonIndex={1} onPress={onPress} />);
  slide();
  // The cancel button is drawn last although it is second in `options`.
  expect(screen.getAllByRole('button').map(({ props }) => props.testID)).toEqual(['New', 'Recent', 'Cancel']);
  fireEvent.press(screen.getByTestId('Recent'));
  // The sheet is already leaving with the first choice, so this second one is dropped.
  back();
  expect(onPress).not.toHaveBeenCalled();
  slide();
  // 2 is the place of 'Recent' in `options`, not its place on the screen, which is 1.
  expect(onPress.mock.calls).toEqual([[2]]);
});

test('the back key chooses the way out, where there is one', () => {
  const onPress = jest.fn();
  const { rerender } = render(<ActionSheet options={['Low', 'High']} onPress={onPress} />);
  back();
  slide();
  expect(onPress).not.toHaveBeenCalled();
  // The same sheet goes on: the back key without a way out must not have used up its one choice.
  rerender(<ActionSheet options={['Low', 'High', 'Cancel']} cancelButtonIndex={2} onPress={onPress} />);
  back();
  slide();
  expect(onPress.mock.calls).toEqual([[2]]);
});

test('is as high as its parts', () => {
  const options = ['New', 'Recent', 'Cancel'];
  const height = contentHeight(actionSheetStyles, { title: 'Add a form', options, cancelButtonIndex: 2 });
  expect(height).toBeCloseTo(40 + 56 + 2 * (50 + hairlineWidth));
});
