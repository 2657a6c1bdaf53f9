/*
 * Checks that useDataRequest follows a table's subject, at once or after a pause of 200 ms.
 */
import { act, renderHook } from '@testing-library/react-native';

import { types } from '@/KorvaneLib/Database/types';
import { useDataRequest } from './useDataRequest';

test('gives a new list whenever the table has changed, after the pause that was asked for', () => {
  jest.useFakeTimers();
  const { subject } = types.Jobs;
  const change = (name: string) => act(() => subject.next([{ name }]));
  // Sent before a hook is mounted: the subject hands its latest value to whoever subscribes later.
  change('stored before');
  const now = renderHook(() => useDataRequest('Jobs'));
  const later = renderHook(() => useDataRequest('Jobs', 200));
  const first = later.result.current;
  expect(first).toEqual([{ name: 'stored before' }]);
  change('one');
  change('two');
  expect(now.result.current).toEqual([{ name: 'two' }]);
  // The very same array, so nothing has reached this hook during the pause.
  expect(later.result.current).toBe(first);
  act(() => void jest.advanceTimersByTime(200));
  expect(later.result.current).toEqual([{ name: 'two' }]);
  now.unmount();
  later.unmount();
  // Both hooks must have unsubscribed on unmounting.
  expect(subject.observed).toBe(false);
});
