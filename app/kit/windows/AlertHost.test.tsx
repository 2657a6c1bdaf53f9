/*
 * Checks through `AlertHost` in which order alerts appear, what the back key does to them, and
 * that they stay above windows opened later. Alerts are asked for through the app's own functions,
 * as any screen would.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Modal } from 'react-native';

import { showAlertWithMultipleActions, showAutoDismissAlert } from '@/app/constants/alerts';
import { refuseNumber } from '@/app/kit/inputs/refuseNumber';
import { AlertHost } from './AlertHost';
import { RenderModalView } from './RenderModalView';

/**
 * The last modal in the tree counts as the topmost window. With no modal drawn the query throws,
 * so a test can't go back from nothing.
 */
const back = () => fireEvent(screen.UNSAFE_getAllByType(Modal).at(-1)!, 'requestClose');

test('alerts come one after another, and a question waits for its answer', () => {
  const answers: string[] = [];
  // Asked for before the host is drawn: the alert has to be kept until something shows it.
  showAlertWithMultipleActions('Delete?', null, [
    { text: 'Cancel', onPress: () => answers.push('cancel') },
    { text: 'Delete', onPress: () => answers.push('delete') },
  ]);
  render(<AlertHost />);
  act(() => showAutoDismissAlert('Deleted'));
  expect(screen.queryByText('Deleted')).not.toBeOnTheScreen();
  // Back must leave the question standing, as the next line still finds its button.
  back();
  const button = screen.getByText('Delete');
  fireEvent.press(button);
  expect(answers).toEqual(['delete']);
  expect(screen.getByText('Deleted')).toBeTruthy();
  back();
  expect(screen.toJSON()).toBeNull();
});

test('the back key closes an alert at once that tells of a refused number', () => {
  render(<AlertHost />);
  act(() => refuseNumber('12.5'));
  back();
  expect(screen.toJSON()).toBeNull();
});

test('a window that opens under an alert does not cover it', () => {
  const app = (isOpen: boolean) => (
    <>
      <AlertHost />
      {isOpen ? <RenderModalView /> : null}
    </>
  );
  const { rerender } = render(app(false));
  act(() => showAutoDismissAlert('Not saved'));
  const before = screen.getByText('Not saved');
  rerender(app(true));
  // The phone puts the newest window on top, so the alert must have come up again.
  expect(screen.getByText('Not saved')).not.toBe(before);
});
