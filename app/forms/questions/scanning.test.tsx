/*
 * Fires the modal's `requestClose`, which Android sends for the back key, and expects one `onEnd`
 * without waiting for the timer.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Modal } from 'react-native';

import { ScanToast } from './scanning';

test('the back key ends the notice about a code', () => {
  const end = jest.fn();
  render(<ScanToast message="Scanned" scannedText="A1" duration={1000} onEnd={end} />);
  fireEvent(screen.UNSAFE_getByType(Modal), 'requestClose');
  expect(end).toHaveBeenCalledTimes(1);
});
