/*
 * Keeps one mounted hook running over two midnights to show when a chosen range of days gives way.
 * The store is read directly, so the test sees what the filter reducer holds.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { DueDateValue } from '@/app/constants/filterValues';
import { store } from '@/app/store/store';
import { keepFilters } from '@/app/widgets/filters/keepFilters';
import { currentSessionSubject, type Session } from '@/KorvaneLib/Database/currentSession';
import { useStoredFilters } from './useStoredFilters';

afterEach(() => jest.useRealTimers());

test('chosen days that are over hide no work, in an app that is never closed either', async () => {
  // A time without a zone is local, so each step of 24 hours lands around noon of the next day,
  // well away from midnight.
  jest.useFakeTimers({ now: new Date('2027-05-10T12:00:00') });
  currentSessionSubject.next({ userID: 'ann', shardID: '1' } as Session);
  const dueDate = { value: DueDateValue.CUSTOM, start: '2027-05-10', end: '2027-05-11' };
  keepFilters({ dueDate });
  const shown = () => store.getState().workOrderFiltersReducer.dueDate;
  renderHook(useStoredFilters, { wrapper: ({ children }) => <Provider store={store}>{children}</Provider> });
  await waitFor(() => expect(shown()).toEqual(dueDate));

  const day = 24 * 60 * 60 * 1000;
  await act(() => jest.advanceTimersByTimeAsync(day));
  expect(shown()).toEqual(dueDate);
  // The first step reached 11 May, the range's last day, which still counts; this one reaches 12
  // May.
  await act(() => jest.advanceTimersByTimeAsync(day));
  expect(shown()).toEqual({ value: DueDateValue.TODAY, start: '2027-05-12', end: '2027-05-12' });
});
