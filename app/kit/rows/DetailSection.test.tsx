/*
 * Checks which text a detail row shows at its right, when it is marked as required, and what a
 * press passes on. Elements are found by test names built from the title, such as "Region Value".
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import type { ComponentProps } from 'react';

import { DetailSection } from './DetailSection';

type Props = Partial<ComponentProps<typeof DetailSection>>;

// Columns: case name, props, expected text, and whether the mark shows. An empty name falls
// through to the hint, while an empty placeholder counts as given.
test.each<[string, Props, string, boolean]>([
  ['its value', { value: { name: 'North' }, isReq: true }, 'North', false],
  ['what to do when it is required', { value: { name: '' }, isReq: true }, '(Select)', true],
  ['that it may stay empty', {}, '(Optional)', false],
  ['a placeholder, even an empty one', { placeholderValue: '', isReq: true }, '', true],
  ['nothing', { showDefaultValue: false }, '', false],
])('a row shows %s', (_, props, text, isMarked) => {
  render(<DetailSection title="Region" {...props} />);
  expect(screen.getByTestId('Region Value').props.children).toBe(text);
  expect(screen.queryByText('REQ') !== null).toBe(isMarked);
});

test('a row tells its title when it is pressed, unless it is disabled', () => {
  const onPress = jest.fn();
  const { rerender } = render(<DetailSection title="Region" onPress={onPress} />);
  fireEvent.press(screen.getByTestId('Region Tab'));
  rerender(<DetailSection title="Region" onPress={onPress} disabled />);
  fireEvent.press(screen.getByTestId('Region Tab'));
  // Two presses, one call: the second came while the row was disabled.
  expect(onPress.mock.calls).toEqual([['Region']]);
});
