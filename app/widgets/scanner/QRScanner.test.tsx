import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Modal } from 'react-native';

import { answerAlert, currentAlert } from '@/platform/alerts';
import type { CodeCameraProps } from '@/platform/codeReader/CodeCamera';
import { readTag } from '@/platform/nfc';
import { QRScanner } from './QRScanner';

/**
 * Replaced on every render of the camera, so read it afresh after each act: older props carry the
 * handlers of an older arming.
 */
let camera: CodeCameraProps | null = null;
jest.mock('@/platform/codeReader/CodeCamera', () => ({
  CodeCamera: (props: CodeCameraProps) => {
    camera = props;
    return null;
  },
}));
jest.mock('@/platform/nfc', () => ({
  isTagReaderSupported: async () => true,
  // Waits for ever by default, which keeps the tag screen open until a test supplies a tag.
  isTagReaderEnabled: async () => true,
  readTag: jest.fn(() => new Promise(() => undefined)),
  cancelReadingTag: async () => undefined,
}));

const reads: string[] = [];
/**
 * The default 0 asks for no new arming; rerendering with 1 does.
 */
const scanner = (armedAt = 0) => (
  <QRScanner
    createPresenceAction={false}
    reactivateScanTimestamp={armedAt}
    onScanSuccess={({ data }) => reads.push(data)}
  />
);
beforeEach(() => reads.splice(0));

test('one code for each arming, as it stands in the picture; a blank one is told', () => {
  const { rerender } = render(scanner());
  act(() => {
    // Both reads fall before a redraw, so the second is stopped by the scanner's ref and not by
    // isArmed.
    camera!.onRead({ data: ' AB 1 ' });
    camera!.onRead({ data: ' AB 1 ' });
  });
  expect(reads.splice(0)).toEqual([' AB 1 ']);
  expect(camera!.isArmed).toBe(false);

  rerender(scanner(1));
  act(() => camera!.onRead({ data: '  ' }));
  expect(reads).toEqual([]);
  const alert = currentAlert()!;
  expect(alert.message).toBe('Scanned item contains no data.');
  // Closing the alert arms the scanner again, which lets AB 2 through without a new timestamp.
  act(() => answerAlert(alert, alert.buttons[0]!));
  act(() => camera!.onRead({ data: 'AB 2' }));
  expect(reads).toEqual(['AB 2']);
});

test('without a camera the code is typed, and loses the blanks of a keyboard', () => {
  render(scanner());
  act(() => camera!.onProblem('denied'));
  expect(screen.getByText('Access to the camera has been denied.')).toBeTruthy();
  fireEvent.changeText(screen.getByTestId('Type the code instead'), ' AB 3 ');
  fireEvent.press(screen.getByTestId('OK'));
  expect(reads).toEqual(['AB 3']);
});

test('the back key leaves the tag reader, which waits for a tag again the next time', async () => {
  render(scanner());
  fireEvent.press(screen.getByTestId('Switch to NFC'));
  expect(screen.getByText('Ready to Scan')).toBeTruthy();
  // The back key only asks the tag screen to close; its own cancelling then removes it.
  fireEvent(screen.UNSAFE_getByType(Modal), 'requestClose');
  expect(screen.queryByText('Ready to Scan')).not.toBeOnTheScreen();

  jest.mocked(readTag).mockResolvedValueOnce('AB 4');
  fireEvent.press(screen.getByTestId('Switch to NFC'));
  await waitFor(() => expect(reads).toEqual(['AB 4']));
  // The code beside the tag, on the same label.
  act(() => camera!.onRead({ data: 'AB 4' }));
  expect(reads).toEqual(['AB 4']);
  expect([currentAlert(), screen.queryByText('Ready to Scan')]).toEqual([null, null]);
});
