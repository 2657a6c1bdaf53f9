/*
 * Takes one document through the internal route twice: the first attempt is cancelled before it
 * goes out, the second goes out. The server call is replaced, and the callback it receives is
 * called by hand, so the test decides when the documents leave.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { updateShareObj } from '@/app/store/shareStatus';
import { store } from '@/app/store/store';
import Korvane from '@/KorvaneLib/server/Korvane';
import { withDatabase } from '@/testing/withDatabase';
import { ShareModal } from './ShareModal';

withDatabase();

test('a document whose sharing was cancelled goes to nobody', async () => {
  // A promise that never settles keeps the request open, so the progress window stays until a
  // button is pressed.
  const sharePDF = jest.spyOn(Korvane, 'sharePDF').mockReturnValue(new Promise(() => undefined));
  const close = jest.fn();
  render(
    <Provider store={store}>
      <ShareModal
        isSingleFormShare
        inspectionsList={[{ formSubmissionID: 'f', name: 'Inspection' } as never]}
        onInspectionListClose={close}
      />
    </Provider>,
  );
  // Puts a recipient straight into the store instead of using the picker. Without one, the share
  // button would only bring up a warning.
  act(() => {
    const { shareStatus } = store.getState();
    store.dispatch(updateShareObj({ ...shareStatus, selectedEmployees: [{ id: 'e', name: 'Ann' }] }));
  });
  fireEvent.press(screen.getByTestId('optionsButton'));
  fireEvent.press(await screen.findByTestId('internally'));
  fireEvent.press(screen.getByTestId('ShareButton'));
  await waitFor(() => expect(sharePDF).toHaveBeenCalled());
  // Looks up the latest call each time it runs, so the same helper serves both attempts. Index 4
  // is the `goesOut` argument.
  const goesOut = () => act(sharePDF.mock.calls.at(-1)![4]!);
  fireEvent.press(await screen.findByTestId('CANCEL'));
  expect(goesOut).toThrow('called off');

  // Once the office has it, nobody is told otherwise.
  doubleTap.interval = 0;
  fireEvent.press(screen.getByTestId('ShareButton'));
  await waitFor(() => expect(sharePDF).toHaveBeenCalledTimes(2));
  goesOut();
  expect(screen.queryByTestId('CANCEL')).not.toBeOnTheScreen();
  fireEvent.press(screen.getByTestId('Done'));
  expect(close).toHaveBeenCalledWith(true);
});
