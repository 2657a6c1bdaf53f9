/*
 * Moves a fake clock from 23:59:30 local time past two midnights; the second one is noticed only
 * if the hook has set its timer anew.
 */
import { act, renderHook } from '@testing-library/react-native';

import { useToday } from './useToday';

test('the day changes at each midnight while the app is in front', () => {
  jest.useFakeTimers({ now: new Date(2024, 4, 6, 23, 59, 30) });
  const { result } = renderHook(useToday);
  expect(result.current).toBe('2024-05-06');
  act(() => jest.advanceTimersByTime(31_000));
  expect(result.current).toBe('2024-05-07');
  act(() => jest.advanceTimersByTime(24 * 60 * 60_000));
  expect(result.current).toBe('2024-05-08');
  jest.useRealTimers();
});
