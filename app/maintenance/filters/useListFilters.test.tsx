/*
 * Runs the filter hook against the app's store, first for a list that opens with filters of its
 * own, then for one without. The steps build on each other: the reset in between brings the common
 * filters back to neutral before the second list writes to them.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';

import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { store } from '@/app/store/store';
import { getWorkOrderFiltersInitialState, type WorkOrderFilters } from '@/app/store/workOrderFiltersReducer';
import { currentSessionSubject, type Session } from '@/KorvaneLib/Database/currentSession';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';
import { useListFilters } from './useListFilters';

const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;
/**
 * The result object stays the same while its current field follows each render, so it has to be
 * read anew after every act.
 */
const open = (initial?: WorkOrderFilters) => renderHook(() => useListFilters(initial), { wrapper }).result;
const common = () => store.getState().workOrderFiltersReducer;
const stored = (key: string) => StorageManager.getUserItem(key);
currentSessionSubject.next({ userID: 'ann', shardID: '1' } as Session);
const people = [{ id: 'ann' }];

test('a list with filters of its own shares only what counts for the whole tab', async () => {
  const neutral = getWorkOrderFiltersInitialState();
  const list = open({ ...neutral, completed: true });
  const window = { value: 'x', start: '2026-03-01', end: '2026-03-02' };
  // Of these three fields only showOverDue holds for the whole tab; the people and the completion
  // window must stay in the list's own copy.
  act(() => list.current.change({ assignees: people, showOverDue: false, completedOnDate: window }));
  expect(list.current.filters).toMatchObject({ assignees: people, showOverDue: false, completed: true });
  expect(common()).toMatchObject({
    assignees: [],
    showOverDue: false,
    completedOnDate: neutral.completedOnDate,
  });
  expect(await stored(AsyncStorageKeys.WO_SHOW_OVER_DUE_FILTER)).toBe('false');
  expect(await stored(AsyncStorageKeys.WO_COMPLETED_ON_FILTER)).toBeNull();

  // The reset reaches both places. The list's own copy also loses the completed flag it was opened
  // with.
  act(() => list.current.reset());
  expect([list.current.filters, common()]).toEqual([neutral, neutral]);
  expect(await stored(AsyncStorageKeys.WO_SHOW_OVER_DUE_FILTER)).toBe('true');

  // Opened without filters, the hook has no copy to protect, so even the assignees go to the
  // common store.
  const commonList = open();
  act(() => commonList.current.change({ assignees: people }));
  expect(common().assignees).toEqual(people);
});
