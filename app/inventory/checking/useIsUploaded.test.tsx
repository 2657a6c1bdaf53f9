/*
 * Follows one new row through the three answers of the hook: null during the upload, false once
 * that ends with the row still queued, true when the queue is empty.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { setIsPostInProgress } from '@/app/store/globalBannerStateReducer';
import { store } from '@/app/store/store';
import { tables } from '@/KorvaneLib/Database/registry';
import { sql } from '@/platform/database/sql';
import { withDatabase } from '@/testing/withDatabase';
import { useIsUploaded } from './useIsUploaded';

withDatabase();

test('nobody waits for a check-out that the upload has left behind', async () => {
  const { AssociatedProducts, POST } = tables;
  const row = await AssociatedProducts.getNewRecord();
  await AssociatedProducts.saveEntity(row);
  // Made once, outside the render callback, because the hook's read depends on the identity of
  // this array.
  const ids = [row.associatedProductID!];
  const { result } = renderHook(() => useIsUploaded(ids), {
    wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
  });
  act(() => store.dispatch(setIsPostInProgress('now')));
  await act(() => new Promise(setImmediate));
  expect(result.current).toBeNull();
  act(() => store.dispatch(setIsPostInProgress(null)));
  await waitFor(() => expect(result.current).toBe(false));

  await POST.db.native.deleteEntitiesByQuery('POST', sql`DELETE FROM POST`);
  // The rows were deleted through `db.native`; publishing makes the hook read the queue again.
  act(() => POST.publish());
  await waitFor(() => expect(result.current).toBe(true));
});
