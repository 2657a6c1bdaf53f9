/*
 * Checks when the number from useChanges goes up, with a clock that the test moves by hand.
 */
import { act, renderHook } from '@testing-library/react-native';

import { Database } from '@/KorvaneLib/Database/Database';
import { tables } from '@/KorvaneLib/Database/registry';
import { withDatabase } from '@/testing/withDatabase';
import { useChanges } from './useChanges';

withDatabase();
afterEach(() => jest.useRealTimers());

test('an edit counts at once, a download once it pauses, another table never', async () => {
  // These two stay real, so that awaited work resting on them can finish while the clock stands
  // still.
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick'] });
  const { result } = renderHook(() => useChanges('WorkOrders', 'Employee'));
  await act(() => tables.Jobs.saveEntityLocally({ jobID: 'job' }));
  expect(result.current).toBe(0);
  await act(() => tables.Employee.saveEntityLocally({ employeeID: 'me' }));
  expect(result.current).toBe(1);

  // The second download comes 200 ms after the first, within the pause of 300, and restarts the
  // wait. Another 200 ms later the number is still 1, and both downloads together add just one.
  for (const { modelObject } of [tables.WorkOrders, tables.Employee]) {
    await act(() => Database.handleModalObjectSaveComplete(modelObject!));
    act(() => void jest.advanceTimersByTime(200));
  }
  expect(result.current).toBe(1);
  act(() => void jest.advanceTimersByTime(1000));
  expect(result.current).toBe(2);
});
