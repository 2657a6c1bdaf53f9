/*
 * Follows one comment section from its stored comments through a sent comment to one that can't be
 * saved. The table's read is replaced by three fixed rows and the screen's callback by a mock. The
 * steps share one rendered section and build on each other, so their order matters.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { tables } from '@/KorvaneLib/Database/registry';
import type { AssignmentCommentView } from '@/KorvaneLib/Database/tables/jobs/AssignmentCommentsTable';
import { AssignmentCommentSection } from './AssignmentCommentSection';

const stored = ['Third', 'Second', 'First'].map(
  (comment) =>
    ({
      assignmentCommentID: comment,
      comment,
      createdOn: '2024-03-05T14:05:00+00:00',
      employeeFirstName: 'Ana',
      employeeLastName: 'Núñez',
    }) as AssignmentCommentView,
);

test('a new comment stands first at once, and its row goes to the screen unsaved', async () => {
  jest.spyOn(tables.AssignmentComments, 'getAssignmentCommentViews').mockResolvedValue(stored);
  const added = jest.fn();
  render(
    <AssignmentCommentSection
      assignmentID="item"
      currentEmployee={{ employeeID: 'me', firstName: 'Tom', lastName: 'Baker' }}
      assignmentCommentAdded={added}
    />,
  );
  await screen.findByText('Third');
  expect(screen.queryByTestId('CommentsShowMoreButton')).not.toBeOnTheScreen();

  // The async `act` lets the promises that the press starts settle, so the checks after it see the
  // finished state.
  const send = () => act(async () => void fireEvent.press(screen.getByTestId('SendButton')));
  await send();
  fireEvent.changeText(screen.getByTestId('CommentTextInput'), ' Fourth');
  await send();
  await send();
  // Three presses, one call: the first met an empty field, and the third a field that the second
  // had emptied.
  expect(added).toHaveBeenCalledTimes(1);
  expect(added.mock.calls[0][0]).toMatchObject({
    assignmentID: 'item',
    employeeID: 'me',
    comment: ' Fourth',
    deleted: 0,
  });
  expect(screen.getByText('Tom Baker')).toBeTruthy();

  // Fails the next call only: the comment has to leave the list and its text return to the field.
  added.mockRejectedValueOnce(new Error('disk full'));
  fireEvent.changeText(screen.getByTestId('CommentTextInput'), 'Fifth');
  await send();
  expect(screen.queryByText('Fifth')).not.toBeOnTheScreen();
  expect(screen.getByTestId('CommentTextInput').props.value).toBe('Fifth');

  // Only the three newest stand on the card, all of them in the list behind it.
  expect(screen.queryByText('First')).not.toBeOnTheScreen();
  // Four comments are left by now: Fourth, Third and Second on the card, First behind the button.
  fireEvent.press(screen.getByTestId('CommentsShowMoreButton'));
  expect(screen.getByText('First')).toBeTruthy();
});
