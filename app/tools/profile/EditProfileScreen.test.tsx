/*
 * Checks how an address typed by the user and one arriving in the store get along in the open
 * form.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { setCurrentUser } from '@/app/store/currentUser';
import { store } from '@/app/store/store';
import { connectionStateSubject } from '@/KorvaneLib/server/connection';
import { EditProfileScreen } from './EditProfileScreen';

test('an address that the office changes meanwhile is no change of this person', async () => {
  // Replaces the user in the store with a verified one, as a refresh would during editing.
  const arrives = (email: string) =>
    act(() => store.dispatch(setCurrentUser({ userID: 'u1', email, emailVerifiedOn: '2026-01-01' })));
  connectionStateSubject.next(true);
  arrives('old@sample.test');
  render(
    <Provider store={store}>
      <EditProfileScreen onClose={() => {}} />
    </Provider>,
  );
  // Nothing is typed yet, so the field follows the store and there is nothing to save.
  arrives('new@sample.test');
  const field = screen.getByDisplayValue('new@sample.test');
  expect(screen.getByText('Email verified')).toBeTruthy();
  expect(screen.getByTestId('Save')).toBeDisabled();

  fireEvent.changeText(field, 'own@sample.test');
  await screen.findByText('Email not verified');
  // From the first typed letter on the field keeps its own text, whatever arrives.
  arrives('newer@sample.test');
  expect(screen.getByDisplayValue('own@sample.test')).toBeTruthy();
  expect(screen.getByTestId('Save')).toBeEnabled();
});
