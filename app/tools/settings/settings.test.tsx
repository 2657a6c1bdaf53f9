/*
 * Tests the question before a reset and the switch for chart data, with a test database and a
 * mocked download module. In the second test a download stays open until the test resolves its
 * promise, which lets it flip the switch in between. The steps of that test build on one another,
 * so their order matters.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { Provider } from 'react-redux';

import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { store } from '@/app/store/store';
import { currentSessionSubject, type Session } from '@/KorvaneLib/Database/currentSession';
import { tables } from '@/KorvaneLib/Database/registry';
import { connectionStateSubject } from '@/KorvaneLib/server/connection';
import { startDownload, type DownloadResult } from '@/KorvaneLib/server/downloads';
import Korvane from '@/KorvaneLib/server/Korvane';
import { currentAlert } from '@/platform/alerts';
import { keyValueStore } from '@/platform/keyValueStore';
import { withDatabase } from '@/testing/withDatabase';
import { AdvancedSettingsScreen } from './AdvancedSettingsScreen';
import { ChartDataRow } from './ChartDataRow';

jest.mock('@/app/widgets/hooks/useSessionStatus', () => ({
  useSessionStatus: () => [{ connected: true, authState: 'AUTHENTICATED' }],
}));

// No real download starts; the second test gives startDownload its behaviour.
jest.mock('@/KorvaneLib/server/downloads');

withDatabase();
// Presses that follow each other at once must all count here.
doubleTap.interval = 0;

const show = (view: ReactElement) => render(<Provider store={store}>{view}</Provider>);

test('the question before a reset names the changes that would be lost', async () => {
  // This one asset is the single change that the message has to count.
  await tables.Asset.saveEntity(await tables.Asset.getNewRecord());
  show(<AdvancedSettingsScreen />);
  fireEvent.press(screen.getByTestId('Reset Data'));
  await waitFor(() => expect(currentAlert()?.message).toMatch(/deleted: 1/));
});

test('chart data count as here only after a whole download that is still wanted', async () => {
  // The resolvers of the downloads that are still open.
  const downloads: ((result: DownloadResult) => void)[] = [];
  jest.mocked(startDownload).mockImplementation(() => new Promise((resolve) => downloads.push(resolve)));
  const isHere = () => keyValueStore.get(Korvane.getChartsDataAsyncStorageKey('_hasChartsData'));
  // The test id carries the shown state, so finding the opposite one proves that the switch has
  // flipped.
  const toggle = async (from: boolean) => {
    fireEvent.press(await screen.findByTestId(`PM Charting Data Toggle Switch ${from}`));
    await screen.findByTestId(`PM Charting Data Toggle Switch ${!from}`);
  };
  // First come the programs, then what they have given to the assets.
  const end = async (ok: boolean) => {
    // A failure ends the run at its first download, so there is no second one to wait for. Popping
    // empties the list for the next wait.
    for (let left = ok ? 2 : 1; left > 0; left -= 1) {
      await waitFor(() => expect(downloads).toHaveLength(1));
      downloads.pop()!({ ok, failed: [] });
    }
  };
  connectionStateSubject.next(true);
  currentSessionSubject.next({ userID: 'u1' } as Session);
  show(<ChartDataRow />);

  await toggle(false);
  // With waitFor, "false" would pass at the first look, before a late "true" could arrive.
  const staysMissing = async () => {
    // The store in memory has answered all by then.
    await new Promise(setImmediate);
    expect(await isHere()).toBe('false');
  };
  await end(false);
  await staysMissing();
  await toggle(true);
  await toggle(false);
  // Switched off with the download still open: both parts then end well, yet the data must not
  // count.
  await toggle(true);
  await end(true);
  await staysMissing();
  await toggle(false);
  await end(true);
  await waitFor(async () => expect(await isHere()).toBe('true'));
});
