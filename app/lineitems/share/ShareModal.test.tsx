import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { updateShareObj } from '@/app/store/shareStatus';
import { store } from '@/app/store/store';
import Korvane from '@/KorvaneLib/server/Korvane';
import { withDatabase } from '@/testing/withDatabase';
import { ShareModal } from './ShareModal';

withDatabase();

test('a document whose sharing was cancelled goes to nobody', async () => {
  const sharePDF = jest.spyOn(Korvane, 'sharePDF').mockReturnValue(new Promise(() => undefined));
  render(
    <Provider store={store}>
      <ShareModal
        isSingleFormShare
        inspectionsList={[{ formSubmissionID: 'f', name: 'Inspection' } as never]}
        onInspectionListClose={jest.fn()}
      />
    </Provider>,
  );
  act(() => {
    const { shareStatus } = store.getState();
    store.dispatch(updateShareObj({ ...shareStatus, selectedEmployees: [{ id: 'e', name: 'Ann' }] }));
  });
  fireEvent.press(screen.getByTestId('optionsButton'));
  fireEvent.press(await screen.findByTestId('internally'));
  fireEvent.press(screen.getByTestId('ShareButton'));
  await waitFor(() => expect(sharePDF).toHaveBeenCalled());
  const signal = sharePDF.mock.calls[0]![4]!;
  expect(signal.aborted).toBe(false);
  fireEvent.press(await screen.findByTestId('CANCEL'));
  expect(signal.aborted).toBe(true);
});
