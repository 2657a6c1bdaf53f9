/*
 * Checks that closing the window while a picture is still being fetched doesn't lose the picture.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Modal } from 'react-native';

import { type PickedPicture, pickPictures } from '@/platform/pickers/pickPictures';
import { EMPTY_PART } from './partDraft';
import { PhotoSection } from './partSections';

jest.mock('@/platform/pickers/pickPictures', () => ({ pickPictures: jest.fn() }));

test('a photo stays with the new part when the person leaves by the back key, even before it is ready', async () => {
  let pick!: (pictures: PickedPicture[]) => void;
  // Leaves the picker's promise open, so that the test decides when the picture arrives.
  jest.mocked(pickPictures).mockReturnValueOnce(new Promise((resolve) => (pick = resolve)));
  const change = jest.fn();
  render(<PhotoSection draft={EMPTY_PART} change={change} />);
  fireEvent.press(screen.getByTestId('Add Photo'));
  fireEvent.press(await screen.findByText('Choose From Library'));
  await waitFor(() => expect(pickPictures).toHaveBeenCalled());
  // React Native calls this handler of a Modal for the hardware back button on Android. It fires
  // before the picture is there.
  fireEvent(screen.UNSAFE_getAllByType(Modal)[0]!, 'requestClose');
  await act(async () =>
    pick([{ uri: 'file:///belt.png', type: 'image/png', base64: 'pixels' } as PickedPicture]),
  );
  // Compares the whole list of calls, so a second change or a further field in the photo would
  // fail as well.
  await waitFor(() =>
    expect(change.mock.calls).toEqual([[{ photo: { uri: 'file:///belt.png', photoData: 'pixels' } }]]),
  );
});
