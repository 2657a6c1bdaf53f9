/*
 * Runs the share screen and the selection list in one stack over a test database, from picking an
 * employee to the call that would reach the server. The picks travel back through the list's
 * callback into the share screen, so the final assertion covers both screens together.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { AppRoute } from '@/app/constants/routes';
import { createStack } from '@/app/kit/navigation/createStack';
import { noHeader } from '@/app/kit/navigation/stackOptions';
import { StackWindow } from '@/app/kit/navigation/StackWindow';
import { store } from '@/app/store/store';
import { tables } from '@/KorvaneLib/Database/registry';
import Korvane from '@/KorvaneLib/server/Korvane';
import { withDatabase } from '@/testing/withDatabase';
import { FormsSelectionList } from './FormsSelectionList';
import { ShareInternally } from './ShareInternally';

withDatabase();

test('a form goes to the active employees that were picked', async () => {
  await tables.Employee.saveData([
    { employeeID: 'ann', firstName: 'Ann', lastName: 'Lee', active: 1 },
    { employeeID: 'bo', firstName: 'Bo', lastName: 'Gone', active: 0 },
  ]);
  // Without an argument the mock returns undefined. Awaiting that succeeds at once, so the share
  // action goes on to leave the screen.
  const sharePDF = jest.spyOn(Korvane, 'sharePDF').mockImplementation();
  const onClose = jest.fn();
  const { Navigator, Screen } = createStack();
  render(
    <Provider store={store}>
      <StackWindow onClose={onClose}>
        <Navigator>
          <Screen
            name={AppRoute.SHARE_INTERNALLY}
            component={ShareInternally}
            initialParams={{ formSubmissionID: 'form' }}
          />
          <Screen name={AppRoute.SELECTION_LIST} component={FormsSelectionList} options={noHeader} />
        </Navigator>
      </StackWindow>
    </Provider>,
  );
  fireEvent.press(screen.getByText('Employees'));
  fireEvent.press(await screen.findByText('Ann Lee'));
  // Bo's absence proves something only because the line before has waited for Ann: by then the
  // rows have been read and drawn.
  expect(screen.queryByText('Bo Gone')).not.toBeOnTheScreen();
  fireEvent.press(screen.getByLabelText('Back'));
  fireEvent.press(await screen.findByTestId('header-share'));
  await waitFor(() => expect(onClose).toHaveBeenCalled());
  // The last list holds role ids and is empty, since no role was picked.
  expect(sharePDF).toHaveBeenCalledWith(
    [{ type: 3, order: 0, pdfObject: 'form' }],
    [{ display: 'Ann Lee', employeeID: 'ann' }],
    [],
  );
});
